#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/scene/World.h"

// The state of a running game, read from outside.

/// An object by its path, which may begin anywhere: "Ball" or "Kitchen/Table/Leg#2".
Ref<Object> FindAnywhere(const World& world, const std::string& path);

/// A described field as text: "Meal.bites" of a component, "Meal.flavours.0" of a list, or one of the object's own,
/// such as "active" or "position.y", which is its place in the world. Nothing when there is no such field.
std::optional<std::string> ReadField(const Object& object, const std::string& field);

/// Where an object shows in the window, from 0, 0 in its lower left corner to 1, 1; nothing when no camera sees it.
std::optional<Vector2> PlaceOnScreen(World& world, const Object& object);

/// A number that is the same for two worlds whose objects are at the same places with the same described fields.
uint64_t StateHash(const World& world);
