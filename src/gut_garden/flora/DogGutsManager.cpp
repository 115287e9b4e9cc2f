/*
 * Lines the guts up in a row: by default slot 2 lies at x 30 and z -1000.
 */
#include "gut_garden/flora/DogGutsManager.h"

#include "engine/scene/Scene.h"

COMPONENT(DogGutsManager)

void DogGutsManager::AddNewGut(Object& gutObject) {
  size_t free = 0;
  while (free < gutSlots.size() && gutSlots[free]) ++free;
  if (free == gutSlots.size()) gutSlots.emplace_back();
  gutSlots[free] = &gutObject;
  gutObject.SetPosition(startingPos + offset * float(free));
}
