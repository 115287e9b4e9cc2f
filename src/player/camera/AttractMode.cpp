#include "player/camera/AttractMode.h"

#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/Scene.h"
#include "home/construction/ConstructionManager.h"
#include "persistence/settings/GameSettings.h"
#include "player/camera/FocusPlaces.h"
#include "player/camera/PenFocus.h"

COMPONENT(AttractMode)

static Ref<Object> AnyOf(const std::vector<Ref<Object>>& things, Random& random) {
  return things.empty() ? nullptr : things[random.Whole(0, int(things.size()))];
}

void AttractMode::EachFrame() {
  PenFocus& focus = *object->Get<PenFocus>();
  if (!GameSettings::IsPassiveModeEnabled()) {
    focus.autoSpin = false;
    return;
  }
  const auto construction = GlobalIfAny<ConstructionManager>();
  if (!construction || !construction->IsInStandardMode() || !focus.IsInputAllowed()) return;
  currentCamSwitchTimer -= object->world.clock.realFrame;
  if (currentCamSwitchTimer > 0) return;
  Random& random = object->world.random;
  currentCamSwitchTimer = random.Between(camSwitchMin, camSwitchMax);
  if (random.Chance(0.25f)) FollowRandomDog(focus);
  else FocusRandomRoom(focus);
}

void AttractMode::FollowRandomDog(PenFocus& focus) {
  Random& random = object->world.random;
  std::vector<Ref<Object>> dogs = Global<DogRegistration>()->GetAllInWorldOwnedDogs();
  std::erase_if(dogs, [&](const Ref<Object>& dog) { return focus.IsCameraFollowingObject(dog); });
  const Ref<Object> dog = AnyOf(dogs, random);
  if (!dog) return;
  focus.RequestFollowCam(FocusPlaces::FollowPointOf(dog));
  FocusPlaces::Select(dog);
  if (focus.FollowCamActive()) focus.SetOrbitalRadius(random.Between(minFollowRadius, maxFollowRadius));
}

void AttractMode::FocusRandomRoom(PenFocus& focus) {
  Random& random = object->world.random;
  std::vector<Ref<Object>> rooms = Global<ConstructionManager>()->GetAllRoomsWithDogs();
  std::erase(rooms, focus.GetFocusedRoom());
  const Ref<Object> room = AnyOf(rooms, random);
  if (!room) return;
  focus.SetLastFocusedRoom(room);
  focus.autoSpin = random.Chance(0.5f);
  if (random.Chance(0.5f)) focus.SetOrbitalRadius(random.Between(minRoomRadius, maxRoomRadius));
}
