#pragma once
#include <string>

/// What a button of an action ring does. Those that begin with DOG are commands to the selected dog; with DOG_SELF,
/// commands that need no target.
enum class IndicatorAction {
  NONE,
  PUT_AWAY,
  COLLECT,
  CLEAN_UP,
  DESTROY,
  DOG_GRAB,
  DOG_SELF_DROP,
  DOG_EAT,
  DOG_THROW,
  STORE,
  DOG_WALK_HERE,
  DOG_SELF_SIT,
  DOG_EAT_POOP,
  DOG_EAT_DIRT,
  DEN_LOOK_INSIDE,
  CAPSULE_OPEN,
  PAGE_ADVANCE,
  PAGE_BACK,
  DOG_SELF_SPEAK,
  SCOLD,
  PRAISE,
  MEMORIALIZE,
  FILL_IN,
  DOG_BURY_OBJECT,
  DOG_DIG_UP,
  DEN_EXPEL,
  PLANT_SEED,
  TV_TURN_ON,
  TV_TURN_OFF,
  DOG_TV_WATCH,
  FAN_TURN_ON,
  FAN_TURN_OFF,
  STACK_SPIN,
  VIEW_MEMORIAL,
  REMOVE_CORE,
  PUPATE_DOG,
  BANISH_GHOST,
  DOG_GHOST_EAT,
  DOG_SELF_LEVITATE,
  DOG_OBJECT_LEVITATE,
  SUMMON_GHOST,
  DOG_DIG_HERE,
  EXPEL_FROM_DEN,
  DOG_BITE,
  DOG_SELF_ROLLOVER,
  CRACK_CORE,
  DOG_SELF_PLAY_DEAD,
  DOG_SLEEP_HERE,
  DOG_SELF_SLEEP,
  UPGRADE_DEN,
  DOG_SELF_FLY,
  MUSIC_TURN_ON,
  MUSIC_TURN_OFF,
  DEN_EXPEL_OBJECTS
};

bool IsDogAction(IndicatorAction action);
bool IsDogSelfAction(IndicatorAction action);

/// What its button says.
std::string GetTextForAction(IndicatorAction action);
/// What a dog that obeys it shows. `FillPlaceholder` puts in the name of the target, where the text has one.
std::string GetSuccessTextForAction(IndicatorAction action, bool targetIsDog);
