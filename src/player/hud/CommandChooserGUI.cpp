/*
 * Flips the hand between grabbing and petting on a click or either Shift key. The mode itself
 * lives in DogPettingController; EachFrame reads it back and lets the knob follow, so a change
 * made elsewhere shows here too.
 */
#include "player/hud/CommandChooserGUI.h"

#include "engine/input/Input.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"
#include "player/petting/DogPettingController.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(CommandChooserGUI)

void CommandChooserGUI::SwapCommands() {
  const auto petting = GlobalIfAny<DogPettingController>();
  const auto hand = GlobalIfAny<ObjectGrabber>();
  if (!petting || !hand || hand->carryingObject || !Global<GUIManagerPens>()->GUIInteractiveStatus) return;
  petting->SetPettingMode(!petting->InPettingMode());
}

void CommandChooserGUI::EachFrame() {
  const Input& input = object->world.Get<Input>();
  if (input.WasCommanded(Key::LeftShift) || input.WasCommanded(Key::RightShift)) SwapCommands();
  const auto petting = GlobalIfAny<DogPettingController>();
  const bool pets = petting && petting->InPettingMode();
  // showsPet starts empty, which differs from both true and false, so the first frame sets the
  // icon and tip as well.
  if (std::exchange(showsPet, pets) != pets) {
    knob->SetIcon(pets ? petIcon : grabIcon);
    knob->tip = pets ? petTip : grabTip;
  }
  const Vector3 goal = (pets ? petSide : grabSide)->LocalPose().position, now = knob->object->LocalPose().position;
  // The exponential makes the glide independent of the frame rate: at 1/60 s about 72% of the
  // distance remains after a frame.
  knob->object->SetLocalPosition(Mix(goal, now, std::exp(-20 * object->world.clock.realFrame)));
}
