#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

/// What sets a dog's nature apart, as a row of icons that explain themselves to the pointer.
class DogTraitRow : public Component {
 public:
  /// None clears it. The same again changes nothing.
  void UpdateTraits(const std::optional<SaveableDogPersonality>& personality);

 private:
  Template traitBlueprint;
  size_t mostTraits = 6;
  float step = 72;                    // from one icon to the next
  float anchor = 0.5f;                // where its object is along the row: 0 at the left end, 1 at the right one
  float traitScaleTimeOffset = 0.1f;  // seconds between their entrances
  FIELDS(traitBlueprint, step, anchor, traitScaleTimeOffset)

  std::vector<size_t> shown;  // places in the table of traits
  std::string shownLanguage;
};
