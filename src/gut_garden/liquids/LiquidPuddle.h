#pragma once
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"
#include "home/rooms/SavedWhenPlaced.h"

class LiquidSpreader;
class LiquidStatusGUI;

/// A puddle on a room's floor. The player dries it by holding the pointer on it; in passive mode it dries by itself.
class LiquidPuddle : public Component, public SavedWhenPlaced {
 public:
  /// In each frame in which the player holds the pointer down on it.
  void OnCleanup();

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;

  void Created() override;
  void EachFrame() override;
  void AfterFrame() override;
  void Removed() override;

 private:
  void UpdateLife();
  void RemovePuddle();
  /// The drying was in vain, unless the puddle is gone by now.
  void StopCleanLoop();

  Template liquidStatusBlueprint, puddleDestructionParticles;
  Ref<Object> liquidStatusGUITransform;
  std::vector<Ref<Object>> puddleVariations;  // one of them shows
  std::string cleanStart = "blowdry_start", cleanEnd = "blowdry_end";
  float lifetime = 1, maxLifetime = 1;  // seconds of drying
  FIELDS(liquidStatusBlueprint, puddleDestructionParticles, liquidStatusGUITransform, puddleVariations, cleanStart,
         cleanEnd, lifetime, maxLifetime)

  Ref<LiquidSpreader> spreaderRef;
  Ref<LiquidStatusGUI> createdLiquidStatus;
  std::optional<PlayingSound> startSound;  // while it is being dried
  bool cleanupThisFrame = false;
};
