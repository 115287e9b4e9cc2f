#pragma once
#include "engine/drawing/Light.h"
#include "engine/scene/Template.h"

class CameraShake;
class Collider;
class DogBreedingMachine;
class Particles;
class Renderer;
struct SaveableDog;

/// The stage of the closing show, far from the pen, and the script of that show. The two parents are made for it alone
/// and go with it.
class PeekRoom : public Component {
 public:
  /// Each is hung into a paw of the machine, unseen until its turn.
  void RequestParents(const SaveableDog& dogA, const SaveableDog& dogB);
  /// Also when one could not be made.
  bool HaveParentsArrived() const { return parentsAwaited == 0; }

  /// The runes are replayed before the machine's arms come down.
  Routine PeekRoutine(Routine runeReplay);
  void OnRoutineStoppedEarly();

  void Removed() override;

 private:
  struct Parent {
    Ref<Object> hand, body;
    std::vector<Ref<Renderer>> hiddenRenderers;
  };
  void RequestParent(const SaveableDog& record, Parent& parent);
  void PlacePeekDog(Parent& parent);
  static void PrepareDog(Object& dog);
  static void AttachDog(Object& dog, Object& hand, bool isFlipped);

  void SetStage();
  void CutTo(Vector3 position, Vector3 angles);
  Routine RiseRoutine();
  Routine SnapRoutine();
  Routine ShowDogRoutine(Parent parent);

  Ref<CameraShake> peekCam;
  Ref<Particles> machineInDustParticles, fallingDirtParticlesHead, fallingDirtParticlesShoulders;
  Ref<Object> eggRef, spotlightRef;
  Ref<Collider> floorColliderRef;
  Ref<DogBreedingMachine> breedingMachineRef;
  Template dogSpawnParticles;
  Light light;
  std::string cutsceneAudio = "cutscene_breeding", rumbleSound = "breedingMachine_rumble";
  std::string dogSpawnSound = "breedingCenter_poofIn";
  Vector3 startingCameraPos, startingCameraRot, machineInCameraRot;  // in the room; degrees
  Vector3 snapPos_01, snapRot_01, snapPos_02, snapRot_02, snapPos_03, snapRot_03, snapPosFinal, snapRotFinal;
  Vector3 fullMachinePos, fullMachineRot;
  FIELDS(peekCam, machineInDustParticles, fallingDirtParticlesHead, fallingDirtParticlesShoulders, eggRef, spotlightRef,
         floorColliderRef, breedingMachineRef, dogSpawnParticles, light, cutsceneAudio, rumbleSound, dogSpawnSound,
         startingCameraPos, startingCameraRot, machineInCameraRot, snapPos_01, snapRot_01, snapPos_02, snapRot_02,
         snapPos_03, snapRot_03, snapPosFinal, snapRotFinal, fullMachinePos, fullMachineRot)

  Parent left, right;
  int parentsAwaited = 0;
  std::optional<Light> outerLight;  // while the show has its own
};
