#include "dog/registry/memorials/DogCore.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/memorials/CrackedDogCore.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "gut_garden/liquids/Liquid.h"
#include "home/DogHome.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/InventoryItem.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"

COMPONENT(DogCore)

void DogCore::SetDog(const SaveableDog& record) {
  const SaveableDoggyBrain brain = record.brain.value_or(SaveableDoggyBrain{});
  dog = {.dogName = record.dogName,
         .dogGene = record.dogGene,
         .dogAge = brain.dogAge,
         .thumbSet = record.thumbSet,
         .dogProfile = record.dogProfile,
         .dogPersonality = brain.personality,
         .dogDeathReason = brain.deathReason,
         .labelType = record.labelType};
}

CoreQuality DogCore::GetCoreQuality() const {
  if (dog.dogAge < DogAge::ADULT) return CoreQuality::LOW;
  return dog.dogDeathReason == DeathReason::HUNGER ? CoreQuality::STANDARD : CoreQuality::HIGH;
}

void DogCore::Crack() {
  const Vector3 place = object->GetBelow<Body>()->object->Position();
  const Vector3 centre = object->Get<BoundingBoxComponent>()->GetBoxCenter();
  const Ref<Object> cracked = Global<DogHome>()->TrySpawnItem(crackedCoreObject, place, std::nullopt, false);
  if (!cracked) return Log::Error("Not able to spawn cracked core! Oops!");
  cracked->Get<CrackedDogCore>()->quality = GetCoreQuality();
  Make(coreCrackParticles, centre);
  object->world.Get<Sound>().PlayAt(dogCoreCrackSound, centre);
  Liquid::Spill(LiquidType::CORE_GOOP, centre, false);
  DogRegistration::SafeDestroy(object);
  GoalsController::ReportGoalEvent(GoalCondition::CRACK_CORE, 1);
}

void DogCore::Memorialize() {
  const Ref<Object> memorial = PlaceMemorial();
  if (!memorial) return DisplayMemorialError();
  memorial->Get<DogMemorial>()->SetDogInfo(*this);
  Make(memorialParticles, memorial->Position());
  DogRegistration::SafeDestroy(object);
  GoalsController::ReportGoalEvent(GoalCondition::CREATE_MEMORIAL, 1);
}

Ref<Object> DogCore::PlaceMemorial() const {
  BoundingBoxComponent& box = *object->Get<BoundingBoxComponent>();
  const Ref<RoomBase> room = box.GetCurrentRoom(true);
  if (!room) return nullptr;
  const Cell cell =
      ObjectPlacementManager::GetGridProperties(*room).GetAnchorForMiddle(box.GetBoxCenter(), *dogMemorialObject);
  if (!ObjectPlacementManager::CanReserveSpaceForObject(*room, *dogMemorialObject, cell, 0)) return nullptr;
  const auto placed = ObjectPlacementManager::PlaceObjectManually(*room, *dogMemorialObject, cell, 0, false);
  return placed ? placed->objectRef : nullptr;
}

void DogCore::DisplayMemorialError() {
  const Vector3 above = object->Get<BoundingBoxComponent>()->GetBoxCenter() + messageOffset;
  WorldMessage& message = *Make(worldMessageBlueprint, above)->Get<WorldMessage>();
  message.SetDisplayMessage(TextOfTerm("GUI/GUI_MESSAGE_AREABLOCKED"));
  message.SetDisplayColor(messageColor);
  message.SetFadeTime(2);  // it is a whole sentence
}
