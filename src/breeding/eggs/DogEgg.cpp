/*
 * Ends an egg's stay in the home in one of two ways: collecting it moves its content to the
 * player's inventory, and breaking it leaves a puddle, a sound and shell particles. Both finish by
 * destroying the egg's object, so nothing may use the egg afterwards.
 */
#include "breeding/eggs/DogEgg.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/sound/Sound.h"
#include "gut_garden/liquids/Liquid.h"
#include "player/inventory/InventoryManager.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(DogEgg)

void DogEgg::CollectEgg() {
  if (isDud) return Log::Error("This shouldn't have been possible");
  // Without an inventory the egg stays where it is, as nothing could take its content.
  if (!Global<InventoryManager>()) return;
  const Ref<Object> message = Make(worldMessageBlueprint, object->Position() + messageOffset);
  message->Get<WorldMessage>()->SetDisplayMessage(TextOfTerm("GUI/GUI_MESSAGE_EGGCOLLECT"));
  object->world.Get<Sound>().PlayAt(eggCollectSound, object->Position());
  HandOver();
  DogRegistration::SafeDestroy(object);
}

void DogEgg::HandOver() const {
  if (isDud) return;
  Global<InventoryManager>()->playerInventory.AddEggToInventory(content, false);
  TutorialController::ReportEggCollected();
  GoalsController::ReportGoalEvent(GoalCondition::COLLECT_EGG);
}

void DogEgg::Break() {
  // Clears the flag as it reads it, so a second call before the object is gone spills nothing
  // more.
  if (!std::exchange(canBreak, false)) return;
  const auto box = object->Get<BoundingBoxComponent>();
  const Vector3 middle = box ? box->GetBoxCenter() : object->Position();
  Liquid::Spill(LiquidType::BROKEN_EGG, middle, false);
  object->world.Get<Sound>().PlayAt(eggBreakSound, middle);
  Make(eggBreakParticles, middle);
  DogRegistration::SafeDestroy(object);
}
