/*
 * Runs the petting mode as a small state machine: off, seeking a target, petting one. Seek casts
 * under the pointer and hands a pressed hit to Grab; Pet then turns pointer travel into strokes
 * until Leave ends it. A dog's reactions go to PettedDog, a cocoon's to Cocoon, and both share the
 * particles and sounds. Frames decide what is stroked, while physics steps only drive the kicking.
 * The grabber stays disabled from switching on until switching off.
 */
#include "player/petting/DogPettingController.h"

#include "breeding/cocoon/Cocoon.h"
#include "core/util/Tags.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/canvas/Pointer.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "player/controls/MobileCtr.h"
#include "player/cursor/CursorController.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(DogPettingController)

static bool IsHudFree() {
  const auto hud = GlobalIfAny<GUIManagerPens>();
  return hud && hud->GUIInteractiveStatus;
}

void DogPettingController::SetPettingMode(bool isOn) {
  // A locked HUD refuses only switching on; switching off must work at any time, so that the
  // grabber gets its lock back.
  if (isOn == InPettingMode() || (isOn && !IsHudFree())) return;
  if (isOn) {
    Global<ObjectGrabber>()->DisableGrabber(LockReason::DOG_PETTING);
  } else {
    // This has to come before the mode is set below: Leave does nothing unless a target is held,
    // and it ends by setting SEEKING_TARGET.
    Leave();
    Highlight(nullptr);
    Global<ObjectGrabber>()->EnableGrabber(LockReason::DOG_PETTING);
  }
  currentMode = isOn ? PetMode::SEEKING_TARGET : PetMode::STANDARD;
  if (const auto flags = MobileCtr::Instance()) flags->isTouchDogMode = isOn;
  MobileCtr::TakePointerFromCamera();
  Log::Info(isOn ? "进入抚摸" : "退出抚摸");
  object->world.Get<Sound>().Play(isOn ? "petModeEnter" : "grabModeEnter");
}

bool DogPettingController::IsPettingDog(Ref<Object> obj) const {
  // Roots are compared, so obj may be any part of the dog. For a cocoon the answer is false, since
  // petted is empty then.
  return petted && obj && currentPettableDog == &obj->Root() && petted->HasNoticed();
}

void DogPettingController::SetPetFinishedCallback(Callback callback) {
  // The new callback is stored before the displaced one runs, so whoever set the old one still
  // hears an end and finds the new one in place.
  const Callback before = std::exchange(currentPettingFinishedCallback, std::move(callback));
  if (!before) return;
  Log::Error("Double-setting petting callback.");
  before();
}

void DogPettingController::EachFrame() {
  if (!InPettingMode()) return;
  // A locked HUD drops the target but keeps the mode, so seeking resumes once the HUD is free.
  if (!IsHudFree()) {
    Leave();
    return Highlight(nullptr);
  }
  // Two separate ifs: a Grab inside Seek lets Pet run in the same frame. Seek may also switch the
  // mode off, hence the second check before the cursor is set.
  if (currentMode == PetMode::SEEKING_TARGET) Seek();
  if (currentMode == PetMode::PETTING_TARGET) Pet();
  const auto cursor = GlobalIfAny<CursorController>();
  if (!cursor || !InPettingMode() || object->world.Get<Pointer>().IsOverInterface()) return;
  cursor->SetCursor(HasPettingTarget() ? CursorController::CursorType::PETTING
                                       : CursorController::CursorType::PETTABLE);
}

void DogPettingController::EachStep() {
  if (petted && currentPettableDog) petted->Kick(StepSeconds());
}

std::optional<Hit> DogPettingController::CastAtPettable() const {
  const std::optional<Hit> hit = Global<ObjectGrabber>()->CastUnderPointer();
  if (!hit) return {};
  const Object& root = hit->object->Root();
  const auto brain = root.tag == Tags::DOG ? root.Get<DoggyBrain>() : nullptr;
  // Dogs need a living brain; cocoons pass on their tag alone.
  return (brain && !brain->IsDead()) || root.tag == Tags::COCOON ? hit : std::nullopt;
}

void DogPettingController::Seek() {
  const Input& input = object->world.Get<Input>();
  const auto flags = MobileCtr::Instance();
  const bool isDown = input.IsDown(Key::MouseLeft);
  // A lifted finger points at nothing, unlike a mouse, so no highlight may stay behind.
  if ((flags && flags->IsPointerForCamera()) || (input.IsPointerFinger() && !isDown)) return Highlight(nullptr);
  const std::optional<Hit> hit = CastAtPettable();
  Highlight(hit ? &hit->object->Root() : nullptr);
  // The button only has to be down, not newly pressed, so a held pointer that slides onto a dog
  // grabs it.
  if (hit && isDown) {
    Grab(*hit);
  } else if (input.WasPressed(Key::MouseLeft) && !object->world.Get<Pointer>().IsOverInterface()) {
    SetPettingMode(false);
    Global<ObjectGrabber>()->RequestFrameWait();
  }
}

void DogPettingController::Highlight(Ref<Object> target) {
  static constexpr float fadeSeconds = 0.25f;
  // Without this the fade would start again each frame while the pointer rests on one dog.
  if (target == currentHighlightedDog) return;
  if (currentHighlightedDog) currentHighlightedDog->Get<Outline>()->Hide(fadeSeconds);
  currentHighlightedDog = target;
  if (target) target->GetOrAdd<Outline>()->Show(highlightColor, fadeSeconds);
}

void DogPettingController::Grab(const Hit& hit) {
  currentMode = PetMode::PETTING_TARGET;
  currentPettableDog = &hit.object->Root();
  // Pet runs in this same frame, so both positions start at the pointer and the first travel is
  // zero.
  previousInputPosition = lastStrokePosition = object->world.Get<Input>().Pointer();
  currentCycleTimer = 0;
  currentPettableParticles = Make(pettableParticleBlueprint, hit.point)->Get<Particles>();
  currentPettableParticles->isEmitting = false;
  sounds.Start(currentPettableParticles->object);
  currentPettableCocoon = currentPettableDog->Get<Cocoon>();
  if (currentPettableCocoon) currentPettableCocoon->ShowPettingGUI();
  else if (currentPettableDog->tag == Tags::DOG) petted.emplace(*currentPettableDog, tuning);
}

void DogPettingController::Pet() {
  const Input& input = object->world.Get<Input>();
  if (!input.IsDown(Key::MouseLeft) || !currentPettableDog) return Leave();
  std::optional<Hit> hit = CastAtPettable();
  // Another dog that gets under the pointer counts as a miss; the grabbed one stays the target
  // until the button is up.
  if (hit && currentPettableDog != &hit->object->Root()) hit.reset();
  const Vector3 eye = object->world.Get<Drawing>().MainCamera()->object->Position();
  const Vector2 pointer = input.Pointer();
  sounds.Follow(pointer - std::exchange(previousInputPosition, pointer),
                (currentPettableParticles->object->Position() - eye).Length(), hit.has_value());

  // Travel adds up over frames, so that a slow stroke counts at any frame rate.
  const Vector2 travel = pointer - lastStrokePosition;
  // The longer axis decides. With minPetMov at 5, moves of 3 and 3 pixels along x make a stroke in
  // the second frame, but a travel of (4, 4) does not.
  const bool isStroke = hit && std::max(std::abs(travel.x), std::abs(travel.y)) >= minPetMov;
  if (isStroke) lastStrokePosition = pointer;
  // A stroke refills the timer and other frames drain it, so the dog counts as stroked for
  // cycleTimeout after the last one, even if the pointer has slipped off it.
  currentCycleTimer = isStroke ? cycleTimeout : currentCycleTimer - FrameSeconds();
  const bool isStroking = currentCycleTimer > 0;
  currentPettableParticles->isEmitting = isStroking && hit;
  if (hit) currentPettableParticles->object->SetPosition(hit->point);

  // A cocoon gains time only in frames that complete a stroke, not while the timer runs out.
  if (currentPettableCocoon && isStroke) currentPettableCocoon->UpdatePettingTimer(FrameSeconds());
  if (petted && isStroking) petted->Stroke(hit, eye, FrameSeconds());
  else if (petted) petted->Rest();
}

void DogPettingController::Leave() {
  if (!HasPettingTarget()) return;
  currentMode = PetMode::SEEKING_TARGET;
  // Release touches the dog's parts, so a dog that has vanished is dropped without it.
  if (petted && currentPettableDog) petted->Release();
  petted.reset();
  if (currentPettableCocoon) currentPettableCocoon->HidePettingGUI();
  currentPettableCocoon = nullptr;
  currentPettableDog = nullptr;
  sounds.Stop();
  if (currentPettableParticles) {  // those that are in the air may fade
    currentPettableParticles->isEmitting = currentPettableParticles->loops = false;
    currentPettableParticles->removesObject = true;
  }
  // This comes last, when the state is cleared, and the callback is taken out first, so that it
  // runs once and may set a successor.
  if (const Callback finished = std::exchange(currentPettingFinishedCallback, nullptr)) finished();
}
