#include "dog/mind/fixations/FixationKinds.h"

#include "dog/actions/digging/DenFixations.h"
#include "dog/mind/fixations/Fixations.h"

template <class Fixation>
static constexpr FixationKind KindOf(FixationType type, bool isForGhosts = true) {
  const auto Make = [](DogAI& ai, [[maybe_unused]] Ref<Object> target) -> std::shared_ptr<FixationBase> {
    if constexpr (std::is_constructible_v<Fixation, DogAI&>) return std::make_shared<Fixation>(ai);
    else return std::make_shared<Fixation>(ai, target);
  };
  return {type, &Fixation::ScoreAndAddFixations, Make, isForGhosts};
}

static constexpr FixationKind allKinds[] = {
    KindOf<FixationDog>(FixationType::DOG),
    KindOf<FixationRoom>(FixationType::ROOM),
    KindOf<FixationObject>(FixationType::OBJECT),
    KindOf<FixationHappy>(FixationType::HAPPINESS),
    KindOf<FixationHoardObjects>(FixationType::HOARD_OBJECTS),
    KindOf<FixationBuildDen>(FixationType::BUILD_DEN, false),
    KindOf<FixationExpandDen>(FixationType::EXPAND_DEN, false),
    KindOf<FixationDefault>(FixationType::DEFAULT),
};
const std::span<const FixationKind> fixationKinds = allKinds;
