#include "dog/registry/memorials/DogMemorialGUIController.h"

#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/portraits/DogStage.h"
#include "engine/canvas/InputField.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(DogMemorialGUIController)

void DogMemorialGUIController::Created() {
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { CloseGUI(); });
  doneButton->OnClick([this] { CloseGUI(); });
}

void DogMemorialGUIController::SetInfo(Ref<DogMemorial> memorial) {
  memorialRef = memorial;
  object->Get<KitPiece>()->text = memorial->dog.dogName;
  epitaphInputField->SetSilently(memorial->epitaph);
  stage->SetView({.zoom = DogMemorial::usualZoomOrtho / memorial->zoomOrtho, .angle = memorial->dogRot.Angles().y});
  stage->Show(memorial->dog);
}

void DogMemorialGUIController::OnEndEditEpitaph() {
  if (memorialRef) memorialRef->epitaph = epitaphInputField->Text();
}

void DogMemorialGUIController::CloseGUI() {
  OnEndEditEpitaph();  // a pop-up may have come in the middle of a word
  if (memorialRef) {
    const DogStage::View view = stage->GetView();
    memorialRef->zoomOrtho = DogMemorial::usualZoomOrtho / view.zoom;
    memorialRef->dogRot = Quaternion::About({0, 1, 0}, view.angle);
  }
  object->Get<ModalScreen>()->Close();
}
