/*
 * Draws a random story and find for a destination from the lists in the component's fields. A
 * destination that is not listed, or has no stories, keeps the default text.
 */
#include "progression/developer/adventures/AdventureManager.h"

#include "core/util/ListUtil.h"

COMPONENT(AdventureManager)

AdventureResults AdventureManager::GetAdventureResults(AdventureDestinationType destination) {
  AdventureResults results{"No flavor text for this destination"};
  const auto place = std::ranges::find(destinations, destination, &Destination::type);
  if (place == destinations.end()) return results;
  Random& random = object->world.random;
  if (!place->stories.empty()) results.flavorText = ListUtil::GetRandomElement(place->stories, random);
  // Without finds the list stays empty, which the window shows as coming back with nothing.
  if (!place->finds.empty()) results.unlockedObjects = {ListUtil::GetRandomElement(place->finds, random)};
  return results;
}
