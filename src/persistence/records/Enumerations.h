#pragma once

// The enumerations that save files hold. A file stores the numbers, so members keep theirs for ever and new ones go to
// the end. The names appear in data files.

// --- dogs

enum class GeneticVersion { ALL = -1, ZERO, ONE, TWO };

enum class DogAge { NONE, PUPPY, CHILD, TEEN, YOUNG_ADULT, ADULT, ANCIENT };

enum class DeathReason { NONE, OLD_AGE, HUNGER };

/// What one dog thinks of another.
enum class Opinion { LIKE, NEUTRAL, DISLIKE };

enum class FoodPersonalityType { FOOD_OBSESSED, STANDARD, FOOD_AVERSE };
enum class SocialPersonalityType { SOCIAL, STANDARD, ALOOF };
enum class EnergyPersonalityType { GOOF, STANDARD, LAYABOUT };
enum class MischiefPersonalityType { POLITE, STANDARD, MISCHEVIOUS };
enum class NicenessPersonalityType { NICE, STANDARD, MEAN };
enum class PettablePersonalityType { LIKES_PETTING, DISLIKES_PETTING };
enum class LoudnessPersonalityType { STANDARD, LOUD, QUIET };

/// The player's labels in the dog storage. The last three are only used to filter.
enum class DogLabelType { NONE, STAR, CIRCLE, SQUARE, COCOON, SQUISHED_OVAL, DIAMOND, TRIANGLE, MEMORIAL, CORE };

enum class CoreQuality { LOW, STANDARD, HIGH };

/// What a species of gut flora does to the genome of a dog that grows up with it.
enum class GutFloraMutationEffect {
  LONG_LEGS,
  SHORT_LEGS,
  THICK_BODY,
  THIN_BODY,
  LONG_BODY,
  SHORT_BODY,
  BIG,
  SMALL,
  DROOPY_FACE,
  BROWN_BODY,
  HAM_COLORED_BODY,
  ORANGE_SKIN,
  YELLOW_PATTERN,
  RANDOM_MUTATIONS,
  DEFAULT_COLORS,
  BROWN_EVERYTHING,
  LEG_COUNT,
  YELLOW_SKIN,
  LONG_SNOUT,
  SHORT_SNOUT,
  LONG_EARS,
  SHORT_EARS,
  BIG_NOSE,
  TINY_NOSE,
  INVERTED_SNOUT,
  WIDE_STANCE,
  NARROW_STANCE,
  THICK_LEGS,
  SKINNY_LEGS,
  GLOSSY_SHEEN,
  METALLIC_SHEEN,
  MATTE_FINISH,
  INTENSE_PATTERN,
  FLAT_BODY,
  TALL_BODY,
  GREEN_SKIN,
  BLACK_PATTERN,
  YELLOW_BODY,
  BIG_TAIL,
  TINY_TAIL,
  PURPLE_BODY,
  ORANGE_NOSE_EARS,
  WHITE_BODY,
  WHITE_LEGS,
  BLACK_BODY,
  DESATURATED_COLORS,
  BIG_WINGS,
  TINY_WINGS,
  BIG_HEAD,
  TINY_HEAD,
  WHITE_PATTERN,
  PINK_LEGS,
  BLUE_LEGS,
  BLUE_NOSE_EARS,
  WIDE_BODY,
  NARROW_BODY,
  GREEN_BODY,
  LIGHT_GREEN_LEGS,
  DARK_GREEN_PATTERN,
  BIG_HORNS,
  TINY_HORNS
};

// --- the home

/// The side of a room that a wall stands on.
enum class WallDirection { LEFT, RIGHT, UP, DOWN, FRONT, BACK };

/// The place in a wall where a pipe can be connected.
enum class ConnectorLabel { CENTER, MINUS_X, PLUS_X, PLUS_Y, NONE, MINUS_X2, PLUS_X2 };

/// How far a plant has grown. Save files know it as a part of the class PlantController.
enum class PlantStage { SEED, MOUND, SPROUT, FINAL };

// --- the game

enum class GameMode { HOME, BREEDING, TITLE };

enum class TutorialState {
  WELCOME_CONVO,
  NEW_DOG_CONVO,
  DOG_STORAGE_CONVO,
  DOG_STORAGE_OPEN_WAIT,
  DOG_STORAGE_CLOSE_WAIT,
  DOG_HATCH_CONVO,
  DISPENSER_BUILD_PROMPT,
  FEED_DOG_PROMPT,
  MUTATION_CONVO,
  MUTATION_PROMPT,
  MUTATION_WAIT,
  MUTATION_FINISHED_CONVO,
  INCUBATOR_BUILD_PROMPT,
  INCUBATOR_USE_PROMPT,
  FINAL_UNLOCKS,
  FINISHED
};

enum class GoalStatus { INCOMPLETE, UNCLAIMED, CLAIMED };

/// What goals count.
enum class GoalCondition {
  NONE,
  COMPLETE_TUTORIAL,
  COLLECT_EGG,
  DIG_HOLE,
  BURY_OBJECT,
  EAT_DIRT,
  BREED_DOGS,
  WITNESS_DEATH,
  CREATE_MEMORIAL,
  UNSTABLE_CROSSBREED,
  MASSIVE_LITTER,
  TINY_LITTER,
  CONSTRUCT_DEN,
  FULLY_EXPANDED_DEN_ROOM,
  STARVATION_DEATH,
  PLANT_SEED,
  HATCH_DOG_MISSING_FRONT_LEFT_LEG,
  HATCH_DOG_NO_LEGS,
  HATCH_EGG,
  EAT_POOP,
  PET_DOG,
  PET_UNPETTABLE_DOG,
  OPEN_CAPSULE,
  BARF,
  CLEAN_PUDDLE,
  CLEAN_POOP,
  MAX_POSITIVE_REINFORCEMENT,
  MAX_NEGATIVE_REINFORCEMENT,
  MAX_DOGS_IN_PEN,
  HOURS_PLAYED,
  FLORA_DISCOVERED,
  ALL_FLORA_DISCOVERED,
  FLORA_GUIDE_COMPLETE,
  DOG_RAISED_FROM_PUP_TO_ADULT,
  DOG_RAISED_FROM_PUP_TO_ADULT_NO_LEGS,
  MORE_THAN_4_LEGS,
  LARGE_DOG,
  SMALL_DOG,
  FLAT_DOG,
  TALL_DOG,
  LONG_BODY,
  SHORT_BODY,
  TAIL,
  MULTIPLE_TAILS,
  MULTIPLE_HEADS,
  LONG_LEGS,
  SPACE_ROOM,
  GHOST_SPAWN,
  COCOON_MUTATION_UP,
  IMPORT_DOG,
  SMALL_HEAD,
  BIG_HEAD,
  WINGS,
  ONE_WING,
  WIDE_DOG,
  ANCIENT_DOG,
  CRACK_CORE,
  DEN_UPGRADE,
  ECTOPLASM
};

// --- pictures

/// How the pixels of a saved picture are laid out.
enum class TextureFormat { ARGB32 = 5 };
