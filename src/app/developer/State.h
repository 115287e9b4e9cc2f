#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/scene/World.h"

// The state of a running game, read and changed from outside.

/// An object by a path that may begin anywhere and leave steps out: "Ball", "Kitchen/Leg#2". A step is a name, a tag,
/// or what a label shows: "text:Bring out", "term:GUI/GUI_LOADING". "#2" passes two that fit.
Ref<Object> FindAnywhere(const World& world, const std::string& path);
/// All active ones that fit.
std::vector<Ref<Object>> FindAll(const World& world, const std::string& path);
/// All of it, from the top.
std::string PathOf(const Object& object);

/// A described field as text: "Meal.bites" of a component, "Meal.flavours.0" of a list, or one of the object's own,
/// such as "active" or "position.y", which is its place in the world. Nothing when there is no such field.
std::optional<std::string> ReadField(const Object& object, const std::string& field);
/// A field of a component, from a text as data would have it. False when there is no such field.
bool WriteField(Object& object, const std::string& field, const std::string& value);
/// One of the CALLS of a component: "Door.Close". False when there is no such call.
bool MakeCall(Object& object, const std::string& call, const std::string& text);

/// What is no object's field: "$tutorial", "$goal.PET_DOG". Nothing for an unknown name.
std::optional<std::string> ReadStatic(World& world, const std::string& name);

/// A number that is the same for two worlds whose objects are at the same places with the same described fields.
uint64_t StateHash(const World& world);

/// All memory that the program has asked for and not given back.
double HeapMegabytes();
