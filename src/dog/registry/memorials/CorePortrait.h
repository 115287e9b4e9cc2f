#pragma once
#include <functional>

#include "persistence/records/DogRecords.h"

/// For a core that has no portrait: its dog is made once more, out of sight, to sit for one, which `take` gets some
/// frames later. Nothing happens when it has one, or where nothing is drawn.
void DrawMissingPortrait(const SaveableDogCore& core, std::function<void(const SaveableThumbSet&)> take);
