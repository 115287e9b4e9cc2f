#pragma once
#include "core/registry/Global.h"
#include "progression/goals/Researchable.h"

enum class AdventureDestinationType {
  PET_STORE,
  SUBURBS,
  COUNTRY,
  HAUNTED_HOUSE,
  DEEP_JUNGLE,
  SECRET_LAB,
  BIG_CITY,
  MUSEUM
};

struct AdventureResults {
  std::string flavorText;
  std::vector<const Researchable*> unlockedObjects;  // they are shown, not given
};

/// What dogs bring back from outings, and when the next one may leave. Nothing of it is saved.
class AdventureManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::ADVENTURE_MANAGER;

  bool CanAdventure() const { return currentAdventureCooldown <= 0; }
  void OnAdventureFinished() { currentAdventureCooldown = adventureCooldown; }
  /// A story, and one find where the place has any.
  AdventureResults GetAdventureResults(AdventureDestinationType destination);

  void EachFrame() override { currentAdventureCooldown = std::max(currentAdventureCooldown - FrameSeconds(), 0.f); }

 private:
  struct Destination {
    AdventureDestinationType type{};
    std::vector<std::string> stories;
    std::vector<const Researchable*> finds;
    FIELDS(type, stories, finds)
  };

  float adventureCooldown = 180, currentAdventureCooldown = 0;  // seconds
  std::vector<Destination> destinations;
  FIELDS(adventureCooldown, currentAdventureCooldown, destinations)
};
