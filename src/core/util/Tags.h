#pragma once
#include <string>
#include <vector>

/// The kinds of objects that the game keeps track of.
enum class TagsEnum {
  ALL,
  FOOD,
  DOG,
  DRAGGABLE,
  EGG,
  PIPE,
  CAPSULE,
  ASSOCIATION_NODE,
  TOY,
  COMMAND_BEACON,
  PLANT,
  ACCESSORY,
  COCOON,
  CLICKABLE_OBJECT,
  SLEEPABLE,
  EGG_ZONE,
  PUDDLE,
  POOP,
  FOOD_DISPENSOR,
  PHYSICS_PLANT,
  DOG_DEN,
  HOLE,
  DIRT_CLUMP,
  DOG_CORE,
  SEED_PACKET,
  TV,
  FAN,
  DOG_STACK,
  DOG_MEMORIAL,
  BOPPER,
  DEN_UPGRADE,
  MUSIC_PLAYER
};

/// The tags that objects of each kind bear. A dog, for one, is recognised by `object->tag == Tags::DOG`.
struct Tags {
  static constexpr const char* ALL = "all";
  static constexpr const char* FOOD = "food";
  static constexpr const char* DOG = "dog";
  static constexpr const char* DRAGGABLE = "draggable";
  static constexpr const char* EGG = "egg";
  static constexpr const char* PIPE = "Pipe";
  static constexpr const char* CAPSULE = "capsule";
  static constexpr const char* TOY = "toy";
  static constexpr const char* PLANT = "plant";
  static constexpr const char* COCOON = "cocoon";
  static constexpr const char* CLICKABLE_OBJECT = "ClickableObject";
  static constexpr const char* PUDDLE = "puddle";
  static constexpr const char* POOP = "poop";
  static constexpr const char* FOOD_DISPENSOR = "FoodDispensor";
  static constexpr const char* PHYSICS_PLANT = "PhysicsPlant";
  static constexpr const char* DOG_DEN = "DogDen";
  static constexpr const char* HOLE = "Hole";
  static constexpr const char* DIRT_CLUMP = "DirtClump";
  static constexpr const char* DOG_CORE = "DogCore";
  static constexpr const char* SEED_PACKET = "SeedPacket";
  static constexpr const char* DEN_UPGRADE = "DenUpgrade";
  static constexpr const char* TV = "TV";
  static constexpr const char* FAN = "Fan";
  static constexpr const char* DOG_STACK = "DogStack";
  static constexpr const char* DOG_MEMORIAL = "DogMemorial";
  static constexpr const char* BOPPER = "Bopper";
  static constexpr const char* MUSIC_PLAYER = "MusicPlayer";

  /// Empty for the few kinds that have no tag.
  static std::string GetTagFromTagsEnum(TagsEnum enumVal);
  /// ALL for a tag of no kind.
  static TagsEnum GetTagsEnumFromTag(const std::string& tagVal);

  /// The tags of objects that liquids run over and coat.
  static const std::vector<std::string>& GetLiquidSpreadableObjects();
};
