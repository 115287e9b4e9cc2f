/*
 * Runs the show on a stage of its own: PeekRoutine puts in the room's light and camera, then takes
 * the rise of the machine, the camera's jumps, the two parents and the smash one after another.
 * The parents must have arrived before it starts, for ShowDogRoutine only turns on the renderers
 * that were hidden on arrival. Removed undoes what reaches beyond the room: the dogs and the light
 * of the world.
 */
#include "breeding/show/PeekRoom.h"

#include "breeding/show/DogBreedingMachine.h"
#include "engine/cameras/CameraShake.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"

COMPONENT(PeekRoom)

// The music of the show is written to these times.
Routine PeekRoom::PeekRoutine(Routine runeReplay) {
  SetStage();
  // About 25.6 s pass from here to SmashRoutine. The sound is started once, so changing a wait
  // shifts all that follows against it.
  object->world.Get<Sound>().Play(cutsceneAudio);
  co_await Seconds(3.25f);
  co_await RiseRoutine();
  co_await Seconds(3);
  co_await SnapRoutine();
  co_await ShowDogRoutine(left);
  co_await Seconds(2);
  co_await ShowDogRoutine(right);
  co_await Seconds(1.5f);

  breedingMachineRef->StartGearMovement();
  // Raised by the offset that SmashRoutine lowers it by, so the egg ends where it stood.
  eggRef->SetLocalPosition(eggRef->LocalPose().position + breedingMachineRef->GetStartingEggOffset());
  eggRef->Activate();
  for (float passed = 0; passed < 1; passed += FrameSeconds()) {
    spotlightRef->Activate(object->world.random.Chance(0.5f));
    co_await NextFrame();
  }
  // The flicker may have ended on dark.
  spotlightRef->Activate();
  co_await breedingMachineRef->SmashRoutine(eggRef, std::move(runeReplay));
  co_await Seconds(1);
}

void PeekRoom::SetStage() {
  Drawing& drawing = object->world.Get<Drawing>();
  // Kept for Removed, which puts it back.
  outerLight = std::exchange(drawing.light, light);
  drawing.MainCamera()->object->Get<CameraDirector>()->blend = 0;  // or it would fly here from the pen
  CutTo(startingCameraPos, startingCameraRot);
  peekCam->object->Activate();
}

void PeekRoom::CutTo(Vector3 position, Vector3 angles) {
  peekCam->object->SetLocalPose({position, Quaternion::FromAngles(angles)});
}

Routine PeekRoom::RiseRoutine() {
  static constexpr float riseSeconds = 5, tiltStart = 1, tiltSeconds = 3.75f;
  machineInDustParticles->Play();
  object->world.Get<Sound>().Play(rumbleSound);
  co_await Seconds(1.5f);

  breedingMachineRef->SetVibrate(true);
  fallingDirtParticlesHead->Play();
  fallingDirtParticlesShoulders->Play();
  for (float passed = 0; passed < riseSeconds; passed += FrameSeconds()) {
    breedingMachineRef->SetRisen(passed / riseSeconds);
    // Nothing until 1 s, half way at 2.875 s and done at 4.75 s, just before the machine stands.
    const float tilt = std::clamp((passed - tiltStart) / tiltSeconds, 0.f, 1.f);
    CutTo(startingCameraPos, Mix(startingCameraRot, machineInCameraRot, tilt));
    co_await NextFrame();
  }
  // The loop ends short of a full share, so the last bit is set here.
  breedingMachineRef->SetRisen(1);
  CutTo(startingCameraPos, machineInCameraRot);
  machineInDustParticles->Stop();
  fallingDirtParticlesHead->Stop();
  fallingDirtParticlesShoulders->Stop();
  floorColliderRef->Enable();  // the parents had to pass through it
  co_await Seconds(0.15f);
  breedingMachineRef->SetVibrate(false);
}

/// From far away into the machine's face in three jumps, then back to see all of it.
Routine PeekRoom::SnapRoutine() {
  peekCam->amplitude = 1;
  CutTo(snapPos_01, snapRot_01);
  co_await Seconds(3);
  CutTo(snapPos_02, snapRot_02);
  co_await Seconds(0.1f);
  CutTo(snapPos_03, snapRot_03);
  co_await Seconds(0.1f);
  CutTo(snapPosFinal, snapRotFinal);
  co_await Seconds(3);
  CutTo(fullMachinePos, fullMachineRot);
  co_await Seconds(1.5f);
}

// Without a dog the list is empty, but the puff and its sound still come.
Routine PeekRoom::ShowDogRoutine(Parent parent) {
  Make(dogSpawnParticles, parent.hand->Position());
  object->world.Get<Sound>().Play(dogSpawnSound);
  co_await Seconds(0.25f);
  for (const Ref<Renderer>& renderer : parent.hiddenRenderers)
    if (renderer) renderer->Enable();
}

void PeekRoom::OnRoutineStoppedEarly() {
  for (const std::string& sound : {cutsceneAudio, rumbleSound}) object->world.Get<Sound>().Stop(sound, 0.3f);
}

void PeekRoom::Removed() {
  for (const Ref<Object>& dog : {left.body, right.body})
    if (dog) dog->Remove();
  // outerLight is set only once SetStage has run; a room removed earlier has changed no light.
  if (outerLight && object->world.CurrentEnding() == Ending::None) object->world.Get<Drawing>().light = *outerLight;
}
