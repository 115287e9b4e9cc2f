#pragma once
#include "persistence/records/DogRecords.h"

class Object;

/// Writes into the record what the parts of a living dog know: looks, mind, gut, poop and eggs.
void TakeLiveState(Object& dog, SaveableDog& record, bool withGenome);

/// Gives it back to a dog whose looks are yet to be built.
void GiveBackLiveState(Object& dog, const SaveableDog& record);
