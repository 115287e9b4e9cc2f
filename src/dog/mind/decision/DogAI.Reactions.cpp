// The player's commands, and how a dog takes what is done to it.
#include "dog/mind/decision/DogAI.h"
#include "core/objects/ObjectID.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/pipes/Pipe.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "presentation/terms/Terms.h"

// --- commands

static std::string NameForPlayer(Object& target) {
  if (target.tag == Tags::DOG) {
    const SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromDog(&target);
    return record ? record->dogName : "";
  }
  if (const Ref<ObjectID> id = target.Get<ObjectID>())
    return id->item ? TextOfTerm(id->item->itemNameLocalized.c_str()) : "";
  const Ref<PlacedObjectID> placed = target.Get<PlacedObjectID>();
  const auto inventory = GlobalIfAny<InventoryManager>();
  const auto* entry =
      placed && inventory ? inventory->GetCustomizationObjectForPath(placed->GetResourceString()) : nullptr;
  return entry ? entry->GetName() : "";
}

bool DogAI::TryRunIndicatorBehavior(IndicatorAction action, Ref<Object> target,
                                    std::optional<Vector3> associatedPosition) {
  const bool listens = !brainRef->DoesDogRequireDeath() && (!currentBehavior || currentBehavior->userCancelable);
  const bool obeys =
      listens && TryRunBehavior(GetBehaviorForIndicatorAction(action), target, true, true, associatedPosition);
  const auto indicator = object->Get<DogIndicatorController>();
  if (!indicator) return obeys;
  if (obeys) {
    const std::string text = GetSuccessTextForAction(action, target && target->tag == Tags::DOG);
    indicator->OnCommandObeyed(target ? FillPlaceholder(text, NameForPlayer(*target)) : text, associatedPosition);
  } else {
    indicator->OnCommandIgnored("");
  }
  return obeys;
}

/// Tells the player what it does instead of what it was told to. What has no name, like choking, speaks for itself.
void DogAI::ExcuseItself() {
  const auto indicator = object->Get<DogIndicatorController>();
  const std::string deed = currentBehavior ? TextOfTerm(currentBehavior->localizedName.c_str()) : "";
  if (!indicator || deed.empty()) return;
  indicator->OnCommandIgnored(FillPlaceholder(TextOfTerm("BehaviorsAndCommands/CMND_FAIL_FOR"), deed));
}

void DogAI::UpdateNeed(Need need, float amount, bool modifyViaPersonality) {
  if (need == Need::Random) need = realNeeds[object->world.random.Whole(0, std::size(realNeeds))];
  if (modifyViaPersonality && brainRef->personality.Is(EnergyPersonalityType::GOOF)) amount *= goofEnergyMod;
  if (modifyViaPersonality && brainRef->personality.Is(EnergyPersonalityType::LAYABOUT)) amount *= layaboutEnergyMod;
  brainRef->UpdateNeed(need, amount);
}

// --- What upsets another dog makes a mean one angry.

void DogAI::OnGrabbedByPlayer() {
  const DogPersonality& personality = brainRef->personality;
  if (personality.Is(PettablePersonalityType::DISLIKES_PETTING)) Upset(hatesPickupAnger, hatesPickupStress);
  else if (personality.Is(SocialPersonalityType::SOCIAL)) brainRef->UpdateBoredom(lovesPickupBoredom);
}

void DogAI::OnGrowledAtByDog(Ref<Object> growlingDog) {
  Upset(growlAnger, growlStress);
  if (brainRef->personality.Is(NicenessPersonalityType::MEAN))
    TryAddNewDistraction(std::make_shared<DistractionGrowl>(*this, 1, growlingDog), false);
  DropWithChance(0.5f);
}

void DogAI::OnComplainedAtByDog(Ref<Object> complainerDog) {
  if (brainRef->personality.Is(NicenessPersonalityType::MEAN)) {
    brainRef->UpdateAnger(growlAnger);
    TryAddNewDistraction(std::make_shared<DistractionGrowl>(*this, 0.5f, complainerDog), false);
  }
  if (brainRef->personality.Is(MischiefPersonalityType::MISCHEVIOUS))
    TryAddNewDistraction(std::make_shared<DistractionComplain>(*this, 1, complainerDog), false);
  DropWithChance(0.25f);
}

void DogAI::OnBittenByDog(Ref<Object> biteDog) {
  Upset(bittenAnger, bittenStress);
  ForceInterruptBehavior(biteDog);
  object->Get<DogNoises>()->OnDogHurt();
}

void DogAI::OnStrongCollision(Ref<Object> collidingObject) {
  if (!brainRef || !collidingObject || collidingObject == object) return;
  if (!collidingObject->Root().Get<Pipe>()) {
    if (brainRef->GetFeelingTowardsTarget(collidingObject) == Opinion::DISLIKE)
      brainRef->UpdateAnger(angerOnStrongCollision);
    else brainRef->UpdateStress(stressOnStrongCollision);
  }
  if (!collidingObject->Get<Pipe>() && !collidingObject->Get<RoomBase>()) object->Get<DogNoises>()->OnDogBumped();
}

void DogAI::Upset(float anger, float stress) {
  if (brainRef->personality.Is(NicenessPersonalityType::MEAN)) brainRef->UpdateAnger(anger);
  else brainRef->UpdateStress(stress);
}

/// A polite dog always gives up what it holds, a mischievous one never.
void DogAI::DropWithChance(float chanceOfStandardDog) {
  const DogPersonality& personality = brainRef->personality;
  if (personality.Is(MischiefPersonalityType::POLITE) ||
      (personality.Is(MischiefPersonalityType::STANDARD) && object->world.random.Chance(chanceOfStandardDog)))
    object->Get<MouthController>()->DropObject();
}
