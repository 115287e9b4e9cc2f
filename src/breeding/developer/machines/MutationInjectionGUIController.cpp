#include "breeding/developer/machines/MutationInjectionGUIController.h"

#include "dog/registry/portraits/DogStage.h"
#include "engine/canvas/CanvasArea.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/developer/ItemBoxes.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(MutationInjectionGUIController)

void MutationInjectionGUIController::SetAssociatedDog(const SaveableDog& dog) {
  dogNameText->text = dog.dogName;
  stage->Show(dog);
}

void MutationInjectionGUIController::EachFrame() {
  activeDogDisplayObject->SetPosition({injections->GetSelectedObject() ? besideInjection : alone, 0});
}

void MutationInjectionGUIController::OnInjectButtonPressed() {
  const InventoryItem* injection = injections->GetSelectedObject();
  if (!injection) return;
  injectionAppliedImage->texture = Texture::Load(injection->icon);
  applying.Stop();
  applying = Run(ShowApplied());
  Global<InventoryManager>()->playerInventory.RemoveObjectFromInventory(injection, 1);
  injections->Refresh();
}

Routine MutationInjectionGUIController::ShowApplied() {
  injectionAppliedImage->object->Deactivate();  // it darts in each time that it comes
  injectionAppliedImage->object->Activate();
  co_await Seconds(1.2f);
  injectionAppliedImage->object->Deactivate();
}
