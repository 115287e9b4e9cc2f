#include "player/ring/IndicatorAction.h"

#include "engine/base/Names.h"
#include "presentation/terms/Terms.h"

namespace {
using Terms = ScriptTerms::BehaviorsAndCommands;

struct ActionTexts {
  IndicatorAction action;
  const char* button;
  const char* success = nullptr;
  const char* successWithDog = nullptr;  // where that differs
};

constexpr ActionTexts actionTexts[] = {
    {IndicatorAction::PUT_AWAY, Terms::ACTN_PUTAWAY},
    {IndicatorAction::COLLECT, Terms::ACTN_COLLECT},
    {IndicatorAction::CLEAN_UP, Terms::ACTN_CLEAN},
    {IndicatorAction::DESTROY, Terms::ACTN_DESTROY},
    {IndicatorAction::DOG_GRAB, Terms::ACTN_GRAB, Terms::ACTN_GRAB_OBJ_SUCCESS, Terms::ACTN_GRAB_DOG_SUCCESS},
    {IndicatorAction::DOG_SELF_DROP, Terms::ACTN_DROP},
    {IndicatorAction::DOG_EAT, Terms::ACTN_EAT, Terms::ACTN_EAT_OBJ_SUCCESS},
    {IndicatorAction::DOG_THROW, Terms::ACTN_THROW, Terms::ACTN_THROW_OBJ_SUCCESS, Terms::ACTN_THROW_DOG_SUCCESS},
    {IndicatorAction::STORE, Terms::ACTN_STORE},
    {IndicatorAction::DOG_WALK_HERE, Terms::ACTN_COME, Terms::ACTN_COME_SUCCESS},
    {IndicatorAction::DOG_SELF_SIT, Terms::ACTN_SIT, Terms::ACTN_SIT_SUCCESS},
    {IndicatorAction::DOG_EAT_POOP, Terms::ACTN_EAT, Terms::ACTN_EAT_OBJ_SUCCESS},
    {IndicatorAction::DOG_EAT_DIRT, Terms::ACTN_EAT, Terms::ACTN_EAT_OBJ_SUCCESS},
    {IndicatorAction::DEN_LOOK_INSIDE, Terms::ACTN_LOOKINSIDE},
    {IndicatorAction::CAPSULE_OPEN, Terms::ACTN_OPENCAPSULE},
    {IndicatorAction::PAGE_ADVANCE, Terms::ACTN_MORE},
    {IndicatorAction::DOG_SELF_SPEAK, Terms::ACTN_SPEAK, Terms::ACTN_SPEAK_SUCCESS},
    {IndicatorAction::SCOLD, Terms::ACTN_SCOLD},
    {IndicatorAction::PRAISE, Terms::ACTN_PRAISE},
    {IndicatorAction::MEMORIALIZE, Terms::ACTN_MEMORIALIZE},
    {IndicatorAction::FILL_IN, Terms::ACTN_CLEAR},
    {IndicatorAction::DOG_BURY_OBJECT, Terms::ACTN_BURYOBJECT, Terms::ACTN_BURYOBJECT_OBJ_SUCCESS},
    {IndicatorAction::DOG_DIG_UP, Terms::ACTN_DIGUP, Terms::ACTN_DIGUP_OBJ_SUCCESS},
    {IndicatorAction::DEN_EXPEL, Terms::ACTN_EXPELDOGS},
    {IndicatorAction::PLANT_SEED, Terms::ACTN_PLANTSEED},
    {IndicatorAction::TV_TURN_ON, Terms::ACTN_TURNON},
    {IndicatorAction::TV_TURN_OFF, Terms::ACTN_TURNOFF},
    {IndicatorAction::DOG_TV_WATCH, Terms::ACTN_WATCHTV, Terms::ACTN_WATCHTV_SUCCESS},
    {IndicatorAction::FAN_TURN_ON, Terms::ACTN_TURNON},
    {IndicatorAction::FAN_TURN_OFF, Terms::ACTN_TURNOFF},
    {IndicatorAction::STACK_SPIN, Terms::ACTN_SPIN},
    {IndicatorAction::VIEW_MEMORIAL, Terms::ACTN_VIEW},
    {IndicatorAction::REMOVE_CORE, Terms::ACTN_REMOVECORE},
    {IndicatorAction::PUPATE_DOG, Terms::ACTN_PUPATE},
    {IndicatorAction::BANISH_GHOST, Terms::ACTN_BANISH},
    {IndicatorAction::DOG_GHOST_EAT, Terms::ACTN_EAT, Terms::ACTN_EAT_OBJ_SUCCESS},
    {IndicatorAction::DOG_SELF_LEVITATE, Terms::ACTN_LEVITATE, Terms::ACTN_LEVITATE_SELF_SUCCESS},
    {IndicatorAction::DOG_OBJECT_LEVITATE, Terms::ACTN_LEVITATE, Terms::ACTN_LEVITATE_OBJ_SUCCESS,
     Terms::ACTN_LEVITATE_DOG_SUCCESS},
    {IndicatorAction::SUMMON_GHOST, Terms::ACTN_CALLFORTH},
    {IndicatorAction::DOG_DIG_HERE, Terms::ACTN_DIG, Terms::ACTN_DIG_SUCCESS},
    {IndicatorAction::EXPEL_FROM_DEN, Terms::ACTN_EXPEL},
    {IndicatorAction::DOG_BITE, Terms::ACTN_BITE, Terms::ACTN_BITE_OBJ_SUCCESS, Terms::ACTN_BITE_DOG_SUCCESS},
    {IndicatorAction::DOG_SELF_ROLLOVER, Terms::ACTN_ROLLOVER, Terms::ACTN_ROLLOVER_SUCCESS},
    {IndicatorAction::CRACK_CORE, Terms::ACTN_CRACKOPEN},
    {IndicatorAction::DOG_SELF_PLAY_DEAD, Terms::ACTN_PLAYDEAD, Terms::ACTN_PLAYDEAD_SUCCESS},
    {IndicatorAction::DOG_SLEEP_HERE, Terms::ACTN_SLEEP, Terms::ACTN_SLEEP_SUCCESS},
    {IndicatorAction::DOG_SELF_SLEEP, Terms::ACTN_SLEEP, Terms::ACTN_SLEEP_SUCCESS},
    {IndicatorAction::UPGRADE_DEN, Terms::ACTN_DENUPGRADE},
    {IndicatorAction::DOG_SELF_FLY, Terms::ACTN_FLY, Terms::ACTN_FLY_SUCCESS},
    {IndicatorAction::MUSIC_TURN_ON, Terms::ACTN_TURNON},
    {IndicatorAction::MUSIC_TURN_OFF, Terms::ACTN_TURNOFF},
    {IndicatorAction::DEN_EXPEL_OBJECTS, Terms::ACTN_EXPELITEMS},
};

std::string TextOrError(IndicatorAction action, auto termOf) {
  if (action == IndicatorAction::PAGE_BACK) return "[ERROR :3c]";  // its button shows an arrow
  for (const ActionTexts& texts : actionTexts)
    if (texts.action == action && termOf(texts)) return TextOfTerm(termOf(texts));
  return "ERROR";
}
}  // namespace

bool IsDogAction(IndicatorAction action) {
  return NameOf(action).starts_with("DOG");
}

bool IsDogSelfAction(IndicatorAction action) {
  return NameOf(action).starts_with("DOG_SELF");
}

std::string GetTextForAction(IndicatorAction action) {
  return TextOrError(action, [](const ActionTexts& texts) { return texts.button; });
}

std::string GetSuccessTextForAction(IndicatorAction action, bool targetIsDog) {
  return TextOrError(action, [&](const ActionTexts& texts) {
    return targetIsDog && texts.successWithDog ? texts.successWithDog : texts.success;
  });
}
