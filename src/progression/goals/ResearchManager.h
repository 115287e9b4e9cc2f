#pragma once
#include <map>

#include "core/registry/Global.h"
#include "engine/scene/Component.h"

enum class CustomizationType;
struct Researchable;
struct RoomCustomizationObject;
struct SaveableResearchStatus;

/// Which room objects the player may place, and which ones capsules can still hold: the natural pool.
class ResearchManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::RESEARCH_MANAGER;

  /// The name of the room object's file. Empty, with an error, for research that unlocks anything else.
  static std::string GetIDForResearchable(const Researchable* item);
  const Researchable* GetResearchableForID(const std::string& ID) const;

  void UnlockSpecificResearch(const Researchable* newResearch);
  /// One of the pool; none when that is empty.
  const Researchable* UnlockRandomResearch();
  /// Whether anything is left in the pool.
  bool DoesUnlockedResearchExist() const { return !remainingNaturalResearchIDs.empty(); }
  void DebugUnlockAllResearch();

  /// In the order in which they were unlocked.
  std::vector<const RoomCustomizationObject*> GetUnlockedRoomCustomizationObjectsOfType(CustomizationType type) const;

  SaveableResearchStatus GetSaveableResearch() const;
  /// Fills the pool, which is empty before. With no record the player has what every game begins with.
  void LoadSavedResearch(const SaveableResearchStatus* savedResearch);

  void Created() override;

 private:
  void Complete(const std::string& ID);

  std::map<std::string, const Researchable*> allResearchables;  // by id
  std::vector<std::string> completedResearchIDs;                // also saved ones that mean nothing in this version
  std::vector<std::string> remainingNaturalResearchIDs;
};
