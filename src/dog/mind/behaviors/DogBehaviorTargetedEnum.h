#pragma once

/// The templates that act on an object. By these names an object says what it is good for.
enum class DogBehaviorTargetedEnum {
  NONE,
  BiteObject,
  Complain,
  Growl,
  GrabObject,
  PlayBow,
  ShakeObject,
  ThrowObject,
  WatchTV,
  BuryObjectInHole,
  Den_CollectDirt,
  Den_FinalizeConstruction,
  Den_RemoveDirt,
  DigUpObjectInHole,
  DispenseFood,
  DispenseFoodMischief,
  EatDirt,
  EatFood_Standard,
  EatPoop,
  NurseFromAdult,
  HoardObjects,
  EatFood_Ghost,
  LevitateObject,
  WalkToLocation
};
