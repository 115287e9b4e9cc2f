#pragma once
#include "gut_garden/garden/PlantStage.h"
#include "home/pipes/ConnectorLabel.h"
#include "home/rooms/WallDirection.h"
#include "persistence/records/DogRecords.h"

// --- what single components of world objects keep

struct SaveablePill {
  std::string newGene;  // the genome it carries; none when empty
  FIELDS(newGene)
};

struct SaveableEatable {
  int bitesLeft = 0;
  FIELDS(bitesLeft)
};

struct SaveablePlant {
  float life = 0, maxLife = 0;
  float currentGrowTimer = 0;
  int currentSproutStage = 0;
  PlantStage currentPlantStage = PlantStage::SEED;
  FIELDS(life, maxLife, currentGrowTimer, currentSproutStage, currentPlantStage)
};

struct SaveableCocoon {
  std::optional<SerializableVector3> anchorPos;        // where its string is tied, when it hangs
  std::optional<SerializableVector3> attachmentPoint;  // never filled
  bool attachedToDog = false, attachedToWorldObject = false;
  uint64_t attachedObjectID = 0;      // of that dog or object
  std::string attachedTransformName;  // the part of it that the string is tied to
  bool hasString = false;
  float hatchTimerCurrent = 0;
  bool isAscending = false;
  float ascensionDist = 0;
  float ascensionWaitTimer = 0;
  float ascensionLinearLimit = 0;  // of the string's joint; -1 while it rises without one
  bool goopMixed = false;          // petted for its full time
  uint64_t associatedDogID = 0;    // the dog inside
  FIELDS(anchorPos, attachmentPoint, attachedToDog, attachedToWorldObject, attachedObjectID, attachedTransformName,
         hasString, hatchTimerCurrent, isAscending, ascensionDist, ascensionWaitTimer, ascensionLinearLimit, goopMixed,
         associatedDogID)
};

struct SaveableBranch {
  int foliageIndex = 0;  // the chosen cluster of leaves
  SerializableVector3 currentFoliageScale = Vector3{1, 1, 1};
  int trunkBoneIndex = 0;  // the bone it grows from
  SerializableVector3 localBranchScale;
  // One entry a segment: how far it grows and turns in the end, and has by now.
  std::vector<float> finalBranchGrowth;
  std::vector<SerializableVector3> finalBranchRotation;
  std::vector<float> currentBranchGrowth;
  std::vector<SerializableVector3> currentBranchRotation;
  // One entry a bone.
  std::vector<SerializableVector3> currentBranchPositions;
  std::vector<SerializableQuaternion> currentBranchRotations;
  FIELDS(foliageIndex, currentFoliageScale, trunkBoneIndex, localBranchScale, finalBranchGrowth, finalBranchRotation,
         currentBranchGrowth, currentBranchRotation, currentBranchPositions, currentBranchRotations)
};

/// A growing tree. The lists mean what they mean for a branch.
struct SaveableTree {
  float totalGrowthTime = 0;
  float currentTrunkScale = 0;
  SerializableVector3 awakeScale;  // the tree's scale when it first woke
  int foliageIndex = 0;
  SerializableVector3 currentFoliageScale = Vector3{1, 1, 1};
  std::vector<float> finalTrunkGrowth;
  std::vector<SerializableVector3> finalTrunkRotation;
  std::vector<float> currentTrunkGrowth;
  std::vector<SerializableVector3> currentTrunkRotation;
  std::vector<SerializableVector3> currentTrunkPositions;
  std::vector<SerializableQuaternion> currentTrunkRotations;
  std::vector<SaveableBranch> branches;
  bool doneGrowing = false;
  FIELDS(totalGrowthTime, currentTrunkScale, awakeScale, foliageIndex, currentFoliageScale, finalTrunkGrowth,
         finalTrunkRotation, currentTrunkGrowth, currentTrunkRotation, currentTrunkPositions, currentTrunkRotations,
         branches, doneGrowing)
};

// --- free objects

/// An object that lies buried or in a chest: what it is, but not where.
struct SaveableTaggedObjectNoDepth {
  uint64_t objID = 0;
  std::string itemPath;   // of the catalogue item that it is made from
  std::string savedName;  // the object's name
  std::optional<SerializableVector3> objectScale;
  std::optional<SaveablePill> pill;
  std::optional<SaveableDogEgg> egg;  // never filled
  std::optional<SaveablePlant> plant;
  std::optional<SaveableDogCore> core;
  std::optional<SaveableCocoon> cocoon;
  std::optional<SaveableEatable> eatable;
  std::optional<SaveableCrackedCore> crackedCore;
  FIELDS(objID, itemPath, savedName, objectScale, pill, egg, plant, core, cocoon, eatable, crackedCore)
};

/// An object in the world. It has a scene piece in place of the object scale.
struct SaveableTaggedObject : SaveableTaggedObjectNoDepth {
  std::optional<SerializableScenePiece> scenePiece;
  FIELDS_AND(SaveableTaggedObjectNoDepth, scenePiece)
};

struct SaveableTaggedObjects {
  std::vector<SaveableTaggedObject> objects;  // all but dogs and cocoons
  std::vector<SaveableTaggedObject> cocoons;
  FIELDS(objects, cocoons)
};

// --- the home

/// An object on a grid of a room. Its one saving component keeps what it likes in the members from eggA on, and reads
/// the lists back in the order in which it filled them.
struct SaveablePlacedObject {
  uint64_t UID = 0;
  int rotationValue = 0;  // steps
  float scaleValue = 1;
  SerializableVector2Int gridPos;
  std::string resourceString;  // the catalogue path
  std::optional<SaveableDogEgg> eggA;
  std::optional<SaveableDogGene> geneA;
  std::optional<SaveableThumbSet> thumbSetA;
  std::optional<SaveableDogProfile> profileA;
  std::optional<SaveableDogPersonality> personalityA;
  std::optional<SaveableTaggedObjectNoDepth> taggedObjectA;
  std::optional<SaveableTree> treeRef;
  std::vector<int> intList;
  std::deque<bool> boolList;
  std::vector<float> floatList;
  std::vector<uint64_t> ulongList;
  std::vector<std::string> stringList;
  FIELDS(UID, rotationValue, scaleValue, gridPos, resourceString, eggA, geneA, thumbSetA, profileA, personalityA,
         taggedObjectA, treeRef, intList, boolList, floatList, ulongList, stringList)
};

struct SavedBuildObject {
  uint64_t UID = 0;
  SerializableVector3 position;
  std::optional<SerializableQuaternion> rotation;  // never filled
  std::string resourceString;                      // the catalogue path
  FIELDS(UID, position, rotation, resourceString)
};

struct SavedRoom : SavedBuildObject {
  std::string carpetPath, wallpaperPath;  // empty for the room's own look
  int numberOfDensToBuild = 0;
  std::vector<SaveablePlacedObject> placedPlants, placedPuddles, placedObjects;
  FIELDS_AND(SavedBuildObject, carpetPath, wallpaperPath, numberOfDensToBuild, placedPlants, placedPuddles,
             placedObjects)
};

struct SavedPipe : SavedBuildObject {
  uint64_t roomIDEnd = 0, roomIDStart = 0;
  WallDirection endingWall = WallDirection::LEFT, startingWall = WallDirection::LEFT;
  ConnectorLabel endingLabel = ConnectorLabel::CENTER, startingLabel = ConnectorLabel::CENTER;
  std::vector<SerializableVector3> pipePath;  // the cells it runs through, from the start room on
  FIELDS_AND(SavedBuildObject, roomIDEnd, roomIDStart, endingWall, startingWall, endingLabel, startingLabel, pipePath)
};

/// The rooms and pipes of one scene, and the next ids.
struct SaveableDogHome {
  bool freshHome = true;   // never captured from a living home
  uint64_t IDCounter = 0;  // for rooms and pipes
  uint64_t lastFocusedRoomUID = 0;
  uint64_t placedPlantsIDCounter = 0, placedPuddlesIDCounter = 0, placedObjectsIDCounter = 0;
  std::vector<SavedRoom> rooms;
  std::vector<SavedPipe> pipes;
  int allowedPens = 1;
  FIELDS(freshHome, IDCounter, lastFocusedRoomUID, placedPlantsIDCounter, placedPuddlesIDCounter,
         placedObjectsIDCounter, rooms, pipes, allowedPens)
};
