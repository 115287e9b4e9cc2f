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
  const Vector3 turn = memorial->dogRot.Angles();
  stage->SetView({.zoom = DogMemorial::usualZoomOrtho / memorial->zoomOrtho,
                  .angle = turn.y,
                  .tilt = std::remainder(turn.z, 360.f)});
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
    memorialRef->dogRot = Quaternion::FromAngles({0, view.angle, view.tilt});
  }
  object->Get<ModalScreen>()->Close();
}
