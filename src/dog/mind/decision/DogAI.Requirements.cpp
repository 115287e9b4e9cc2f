// What behaviours want to know about the dog's body and its surroundings.
#include "dog/mind/decision/DogAI.h"
#include "core/objects/ObjectID.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/digestion/DogPoopController.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/behaviors/Requirement.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "home/dens/DogDenManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/GameMode.h"

bool DogAI::RequirementFilled(Requirement requirement) const {
  LegController& legs = *object->Get<LegController>();
  const DogPoopController& bowels = *object->Get<DogPoopController>();
  switch (requirement) {
    case Requirement::ALL_LEGS_GROUNDED: return legs.AllLegsGrounded();
    case Requirement::NO_LEGS_GROUNDED: return !legs.AllLegsGrounded();
    case Requirement::ACTOR_ROTATION_VALID: return IsValidRotation();
    case Requirement::ACTOR_ROTATION_INVALID: return !IsValidRotation();
    case Requirement::NEED_REQUIREMENT: return false;
    case Requirement::ANY_LEG_GROUNDED: return legs.AnyLegGrounded();
    case Requirement::CAN_BARF: return brainRef->CanBarf();
    case Requirement::NO_EDIBLE_OBJECTS_EXIST: {
      const ObjectRegistration& registry = *ObjectRegistration::registryRef;
      return !registry.DoObjectsExistForTag(TagsEnum::FOOD) && !registry.DoObjectsExistForTag(TagsEnum::POOP);
    }
    case Requirement::GAME_MODE_HOME: return gameMode == GameMode::HOME;
    case Requirement::CASUAL_POOP: return bowels.NeedsToPoop() && !bowels.NeedsToPoopImmediately();
    case Requirement::EMERGENCY_POOP: return bowels.NeedsToPoopImmediately();
    case Requirement::HAS_COMPLETED_DEN: return DogDenManager::CanDogAccessAnyCompletedDen(GetDogID()).has_value();
    case Requirement::HAS_WINGS: return object->Get<DogLooks>()->chosenWingType != WingType::NO_WINGS;
  }
  Log::Error("Invalid requirement: " + NameOf(requirement));
  return false;
}

bool DogAI::IsValidRotation() const {
  return object->Get<LegController>()->IsValidRotation();
}

Ref<RoomBase> DogAI::GetCurrentRoom() const {
  const Ref<BoundingBoxComponent> box = behaviorScripts.empty() ? nullptr : object->Get<BoundingBoxComponent>();
  return box ? box->GetCurrentRoom(false) : nullptr;
}

uint64_t DogAI::GetDogID() const {
  return object->Get<ObjectID>()->GetUID();
}
