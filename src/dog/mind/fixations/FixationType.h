#pragma once

/// The kinds of fixations, and the groups of behaviour templates that fixations and distractions choose from.
enum class FixationType {
  NONE,
  // both
  OBJECT,
  DOG,
  HAPPINESS,
  ROOM,
  DEFAULT,
  BUILD_DEN,
  HOARD_OBJECTS,
  EXPAND_DEN,
  // only groups
  BARF,
  CHOKE_ON_FOOD,
  SLEEP_IMMEDIATELY,
  POOP,
  LAY_EGGS,
  LAY_CAPSULE,
  GET_AWAY_FROM_DOGS,
  GET_CLOSER_TO_DOGS,
  BARK,
  BARK_RANDOMLY,
  BARK_RAPIDLY,
  COMPLAIN,
  GROWL,
  DEATH_KNELL,
  HOWL,
  DIG_HOLE,
  GATHER_DIRT,
  FINALIZE_DEN,
  REMOVE_DIRT_FROM_DEN,
  LOCATION_TRANSFORM
};
