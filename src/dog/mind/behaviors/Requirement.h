#pragma once

/// What a behaviour can ask of a dog's body or of the world.
enum class Requirement {
  ALL_LEGS_GROUNDED,
  NO_LEGS_GROUNDED,  // one leg in the air is enough
  ACTOR_ROTATION_VALID,
  ACTOR_ROTATION_INVALID,
  NEED_REQUIREMENT,  // never holds
  ANY_LEG_GROUNDED,
  CAN_BARF,
  NO_EDIBLE_OBJECTS_EXIST,
  GAME_MODE_HOME,
  CASUAL_POOP,
  EMERGENCY_POOP,
  HAS_COMPLETED_DEN,
  HAS_WINGS
};
