#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Template.h"
#include "player/petting/PettedDog.h"
#include "player/petting/StrokeSounds.h"

class Cocoon;
class Particles;

enum class PetMode { STANDARD, SEEKING_TARGET, PETTING_TARGET };

/// The hand while it pets instead of grabbing: it finds a dog or a cocoon under the pointer, and tells strokes from
/// rest. What a dog makes of them is the affair of PettedDog.
class DogPettingController : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::DOG_PETTING_CONTROLLER;

  /// Switching on does nothing while the HUD is locked.
  void SetPettingMode(bool isOn);
  bool InPettingMode() const { return currentMode != PetMode::STANDARD; }
  bool HasPettingTarget() const { return currentMode == PetMode::PETTING_TARGET; }
  /// Long enough for the dog to have noticed.
  bool IsPettingDog(Ref<Object> obj) const;
  /// Called once, when the hand next leaves what it pets.
  void SetPetFinishedCallback(Callback callback);

  void EachFrame() override;
  void EachStep() override;

 private:
  std::optional<Hit> CastAtPettable() const;
  void Seek();
  void Highlight(Ref<Object> target);
  void Grab(const Hit& hit);
  void Pet();
  void Leave();

  Color highlightColor;
  Template pettableParticleBlueprint;
  float minPetMov = 5;     // pixels of travel that make a stroke
  float cycleTimeout = 1;  // seconds for which a stroke lasts
  PettingTuning tuning;
  PetMode currentMode = PetMode::STANDARD;
  FIELDS(highlightColor, pettableParticleBlueprint, minPetMov, cycleTimeout, tuning, currentMode)

  Ref<Object> currentPettableDog, currentHighlightedDog;  // or cocoons
  Ref<Cocoon> currentPettableCocoon;
  std::optional<PettedDog> petted;
  Ref<Particles> currentPettableParticles;
  StrokeSounds sounds;
  Vector2 previousInputPosition, lastStrokePosition;
  float currentCycleTimer = 0;
  Callback currentPettingFinishedCallback;
};
