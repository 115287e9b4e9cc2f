#include "progression/tutorial/TutorialGuide.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "engine/resources/Languages.h"
#include "home/construction/ConstructionManager.h"
#include "player/hud/GUIManagerPens.h"
#include "progression/tutorial/TutorialPopup.h"

COMPONENT(TutorialGuide)

void TutorialGuide::Created() {
  dispenser.SetMachine(objects.foodDispensorResearchable, &GUIManagerPens::SetFoodDispenserArrowVis);
  incubator.SetMachine(objects.incubatorResearchable, &GUIManagerPens::SetIncubatorArrowVis);
}

// --- pop-ups

void TutorialGuide::Say(std::vector<std::string> messages, Callback done, bool stomp) {
  if (!currentPopup) {
    currentPopup = object->world.Make(objects.tutorialTipPopup)->Get<TutorialPopup>();
    currentPopup->SetStomp(stomp);
  }
  currentPopup->SetMessageText(messages.front());
  messages.erase(messages.begin());
  if (messages.empty()) currentPopup->SetCallback(std::move(done));
  else currentPopup->SetCallback([=, this] { Say(messages, done); });
}

Routine TutorialGuide::SayAndWait(std::vector<std::string> messages) {
  Say(std::move(messages), [this] { DestroyCurrentPopUp(); });
  while (currentPopup) co_await NextFrame();
}

void TutorialGuide::DestroyCurrentPopUp() {
  if (const Ref<TutorialPopup> popup = std::exchange(currentPopup, nullptr)) popup->RequestDestroy();
}

// --- the room and the dog

Ref<Object> TutorialGuide::FindOrMakeRoom() const {
  const auto construction = Global<ConstructionManager>();
  if (construction->GetAllRooms().empty())
    construction->FocusRoom(construction->CreateNewRoomAtPos(objects.spareRoom, objects.spareRoomPosition), false);
  return construction->GetAllRooms().front();
}

Ref<DoggyBrain> TutorialGuide::Brain() const {
  const Ref<Object> dog = dogID ? Global<DogRegistration>()->GetDogFromID(*dogID) : nullptr;
  return dog ? dog->Get<DoggyBrain>() : nullptr;
}

/// The tutorial is about the first dog that is in the world.
Routine TutorialGuide::FindOrMakeDog() {
  static constexpr float secondsBetweenTries = 5;
  const Ref<DogRegistration> dogs = Global<DogRegistration>();
  for (double nextTry = 0; dogs->GetAllInWorldOwnedDogs(false).empty();) {
    if (!dogs->HasOutstandingDogRequests() && object->world.clock.now >= nextTry) {
      MakeDog();
      nextTry = object->world.clock.now + secondsBetweenTries;
    }
    co_await NextFrame();
  }
  dogID = dogs->GetIDFromDog(dogs->GetAllInWorldOwnedDogs(false).front());
}

/// One that the player has stored comes back; else he gets a new one.
void TutorialGuide::MakeDog() {
  const Vector3 middle = FindOrMakeRoom()->Get<BoundingBoxComponent>()->GetBoxCenter();
  const auto puff = Make(objects.dogSpawnParticles, middle)->Get<ObjectSpawnParticles>();

  for (const SaveableDog& stored : Global<DogRegistration>()->GetAllOwnedDogs())
    if (!stored.inWorld && !stored.inCocoon) return puff->SetContainedDog(stored);
  DogRequest first{.customDogAge = DogAge::YOUNG_ADULT, .traitsAllowed = false};
  if (Languages::Current() == "english") first.dogProfile = objects.initialDogProfile;
  puff->SetSpawnNewDog(std::move(first));
}
