#pragma once
#include "engine/scene/Object.h"
#include "persistence/records/ValueRecords.h"

/// The record of an object and all below it. One that is held by a tween is recorded as it will be when that is done.
SerializableScenePiece SaveScenePiece(const Object& object);

/// Puts the object, and the children that it finds by name, into the recorded state.
void LoadScenePiece(const SerializableScenePiece& record, Object& object);

/// Position and rotation in the world and the scale under its own parent, all as they will be when no tween holds it.
Pose RestPoseOf(const Object& object);
