#pragma once
#include <memory>

#include "engine/scene/Template.h"
#include "home/rooms/SavedWhenPlaced.h"

class RoomBase;
struct InventoryItem;
struct SaveableTaggedObjectNoDepth;

enum class HoleStage { INVISIBLE, EMPTY, FILLED };

/// A hole in the floor, perhaps with something buried in it. What is buried is kept as its record.
class Hole : public Component, public SavedWhenPlaced {
 public:
  void SetStage(HoleStage newStage);
  HoleStage GetCurrentHoleStage() const { return currentStage; }
  bool IsEmpty() const { return currentStage == HoleStage::EMPTY; }
  bool IsFilled() const { return currentStage == HoleStage::FILLED; }

  // --- what dogs do

  /// Throws up the dirt of a new hole, and perhaps a find.
  void CreateClumps();
  /// A seed packet is planted. What cannot be recorded stays where it is.
  void BuryObject(Ref<Object> obj);
  void DigUp();

  // --- what the player does

  /// What is buried in it pops out.
  void FillIn();
  void OpenSeedGUI();
  /// The plant takes the place of the hole.
  void PlantSeed(const InventoryItem& seedRef);
  CALLS(CreateClumps, DigUp, FillIn)

  /// It will be removed because the scene is left, so nothing may come out of it.
  void MarkForTravel() { markedForDestroyFromTravel = true; }

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;
  bool IsWorthSaving() const override { return currentStage != HoleStage::INVISIBLE; }
  void OnRemovedFromRoom(bool fromRoomDestruction) override;

  void Created() override { SetStage(currentStage); }
  void Removed() override;

 private:
  const InventoryItem* DrawFind() const;
  void Throw(const InventoryItem& item);
  void ReleaseContainedObject(bool destroyAfter);
  Ref<RoomBase> Room() const;
  Vector3 Centre() const;

  HoleStage currentStage = HoleStage::INVISIBLE;
  Ref<Object> holeInvisible, holeEmpty, holeFilled;
  const InventoryItem *dirtClump = nullptr, *capsule = nullptr;
  Template objectDugUpParticles, objectBuriedParticles;
  int clumpMin = 1, clumpMax = 5;  // things thrown up; never as many as the latter
  float dirtScaleMultRangeLow = -0.3f, dirtScaleMultRangeHigh = 0.25f;
  float objectSpawnChance = 0.6f;  // that the first of them is a find,
  float researchChance = 0.35f;    // that the find is a capsule,
  float seedChance = 0.7f;         // or else no toy,
  float denUpgradeChance = 0.2f;   // and then no seed either
  float clumpForce = 50;
  std::string dirtCreateSound = "dirt_spawn", buryObjectSound = "create_hole", digUpObjectSound = "create_hole";
  FIELDS(currentStage, holeInvisible, holeEmpty, holeFilled, dirtClump, capsule, objectDugUpParticles,
         objectBuriedParticles, clumpMin, clumpMax, dirtScaleMultRangeLow, dirtScaleMultRangeHigh, objectSpawnChance,
         researchChance, seedChance, denUpgradeChance, clumpForce, dirtCreateSound, buryObjectSound, digUpObjectSound)

  std::shared_ptr<const SaveableTaggedObjectNoDepth> containedObject;
  bool markedForDestroyFromTravel = false;
};
