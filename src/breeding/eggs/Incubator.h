#pragma once
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/sound/PlayingSound.h"
#include "home/rooms/SavedWhenPlaced.h"
#include "persistence/records/DogRecords.h"
#include "player/hand/ClickableObject.h"

class HatchSign;
class Wriggle;

/// The machine that turns one egg at a time into a new dog. A click opens its window, or hatches the egg that is ready.
class Incubator : public ClickableObject, public SavedWhenPlaced {
 public:
  /// The egg is the machine's until its dog exists, so that neither a saved game nor a refused hatch loses it.
  enum class State { Empty, Incubating, Ready, Hatching };

  /// The default egg comes from nowhere, and goes nowhere when the machine is removed.
  void PlaceEggInIncubator(const SaveableDogEgg& egg, bool isDefaultEgg);
  bool IsCurrentlyIncubatingEgg() const { return state != State::Empty; }

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;
  void OnRemovedFromRoom(bool fromRoomDestruction) override;

  void EachFrame() override;
  void Disabled() override;
  void Enabled() override { Enter(state); }

 protected:
  void OnClickInternal() override;

 private:
  void Enter(State newState);
  void ShowSign(bool isShown);
  float Progress() const;

  void TryToHatch();
  Routine DogSpawnRoutine();
  void OnNewDogCreated(Ref<Object> dog);
  Routine OnNewDogCreatedRoutine(Ref<Object> dog);
  void LockBackground(bool locks);

  Ref<Wriggle> incubatedEgg;
  Ref<Object> warmth, spawnTransform, signTransform;
  Ref<MeshRenderer> mainRenderer;
  std::shared_ptr<Material> unlitMat, litMat;
  Template incubationGUI, signBlueprint, dogSpawnParticles, confettiParticles, worldMessageBlueprint;
  Vector3 messageOffset{0, 1.5f, 0};
  std::string incubatorDingSound = "incubator_ding", incubatorHatchSound = "incubator_hatch";
  std::string incubatorRunningSound = "incubator_running", incubatorSmokePuffSound = "incubator_smokePuff";
  float requiredIncubationTime = 30, requiredIncubationTimeTutorial = 5;  // seconds
  State state = State::Empty;
  float totalIncubationTime = 0;
  FIELDS_AND(ClickableObject, incubatedEgg, warmth, spawnTransform, signTransform, mainRenderer, unlitMat, litMat,
             incubationGUI, signBlueprint, dogSpawnParticles, confettiParticles, worldMessageBlueprint, messageOffset,
             incubatorDingSound, incubatorHatchSound, incubatorRunningSound, incubatorSmokePuffSound,
             requiredIncubationTime, requiredIncubationTimeTutorial, state, totalIncubationTime)

  SaveableDogEgg currentlyIncubatedEgg;
  bool incubatedEggIsDefault = false, locksBackground = false;
  Ref<HatchSign> sign;
  PlayingSound runningSound;
};
