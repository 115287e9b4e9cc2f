/*
 * Fills the card that appears after a claim. Announce picks headline, name and further text by
 * reward type, and Show puts them into the labels next to a picture chosen by the caller. Closing
 * needs no one else, since the card listens to its own screen.
 */
#include "progression/goals/screens/GoalRewardCard.h"

#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalObject.h"

COMPONENT(GoalRewardCard)

namespace {

struct Announcement {
  std::string headline, name, more = {};
};

std::string NameOfThing(const auto* thing) {
  // One template for items, foods and room objects; a missing one shows up as "Error!" rather than
  // being dereferenced.
  return thing ? thing->GetName() : "Error!";
}

Announcement Announce(const GoalObject& goal) {
  using Texts = ScriptLocalization::GUI;
  switch (goal.rewardType) {
    case GoalRewardType::INVENTORY_ITEM:
    case GoalRewardType::DOG_EGG:
      return {Texts::GUI_GOALS_ITEMREC(),
              NameOfThing(goal.itemReward) + (goal.rewardCount > 1 ? " x" + std::to_string(goal.rewardCount) : ""),
              goal.itemReward ? goal.itemReward->GetDescription() : ""};
    case GoalRewardType::RESEARCHABLE: {
      // A missing research becomes a blank one, whose two pointers are null, so it falls through
      // to the "Error!" name below.
      const Researchable research = goal.researchReward ? *goal.researchReward : Researchable();
      if (const auto* entry = research.roomCustomizationObjectUnlock)
        return {Texts::GUI_GOALS_OBJUNLOCKED(), entry->GetName(), entry->GetDescription()};
      return {Texts::GUI_GOALS_OBJUNLOCKED(), NameOfThing(research.inventoryItemUnlock)};
    }
    case GoalRewardType::DOG:
      return {Texts::GUI_GOALS_NEWDOG(), FillPlaceholder(Texts::GUI_GOALS_DOGWAITING(), goal.GetDogRewardName()),
              TextOfTerm("GUI/GUI_GOALS_INSTORAGE")};
    case GoalRewardType::FOOD_TYPE:
      return {Texts::GUI_GOALS_NEWFOOD(), NameOfThing(goal.foodUnlockReward),
              FillPlaceholder(Texts::GUI_GOALS_FORUSE(), NameOfThing(goal.requiredItem))};
    case GoalRewardType::ROOM:
      return {Texts::GUI_GOALS_ADDPEN(), Texts::GUI_GOALS_WOW(), TextOfTerm("GUI/GUI_GOALS_BUILDIT")};
    case GoalRewardType::GAMEPLAY: break;
  }
  // Reached by GAMEPLAY, which has texts of its own and no name, so the middle label stays blank.
  return {TextOfTerm(goal.gameplayUnlockText.c_str()), "", TextOfTerm(goal.gameplayUnlockDescription.c_str())};
}

}  // namespace

void GoalRewardCard::Created() {
  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });
}

void GoalRewardCard::Show(const GoalObject& goal, const std::string& rewardSprite) {
  const Announcement texts = Announce(goal);
  object->Get<KitPiece>()->text = texts.headline;
  unlockIconHolder->SetIcon(rewardSprite);
  unlockNameText->text = texts.name;
  unlockSecondaryText->text = texts.more;
}
