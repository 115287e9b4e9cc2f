#pragma once
#include <span>

#include "dog/mind/fixations/FixationBase.h"

/// How a kind of fixation is offered, and made when it has been drawn.
struct FixationKind {
  FixationType type;
  void (*scoreAndAddFixations)(DogAI& ai, FixationOffers& offers);
  std::shared_ptr<FixationBase> (*make)(DogAI& ai, Ref<Object> target);
  bool isForGhosts;
};

extern const std::span<const FixationKind> fixationKinds;
