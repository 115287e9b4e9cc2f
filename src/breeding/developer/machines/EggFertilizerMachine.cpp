#include "player/hand/ClickableObject.h"

/// Opens a window with nothing in it. Eggs are fertilized at the breeding centre only.
class EggFertilizerMachine : public ClickableObject {
  void OnClickInternal() override { object->world.Make(guiBlueprint); }

  Template guiBlueprint;
  FIELDS_AND(ClickableObject, guiBlueprint)
};

COMPONENT(EggFertilizerMachine)
