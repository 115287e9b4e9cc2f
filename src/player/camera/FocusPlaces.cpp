#include "player/camera/FocusPlaces.h"

#include "core/space/BoundingBoxComponent.h"
#include "core/util/Tags.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "home/DogHider.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DogDenInterior.h"
#include "home/rooms/RoomBase.h"

Ref<Object> FocusPlaces::RoomWithUID(uint64_t uid) {
  const auto construction = GlobalIfAny<ConstructionManager>();
  return construction ? construction->GetObjectForUID(uid) : nullptr;
}

Ref<Object> FocusPlaces::RoomOf(Ref<Object> part) {
  if (!part || part->Get<RoomBase>()) return part;
  const auto box = part->Root().Get<BoundingBoxComponent>();
  const std::optional<uint64_t> uid = box ? box->GetRoomUID(false) : std::nullopt;
  return uid ? RoomWithUID(*uid) : nullptr;
}

Ref<Object> FocusPlaces::CentredFocusOf(Ref<Object> place) {
  if (const auto room = place ? place->Get<RoomBase>() : nullptr) {
    room->CenterFocusTransform();
    return room->focusTransform;
  }
  const auto interior = place ? place->Get<DogDenInterior>() : nullptr;
  if (!interior || !interior->focusTransform) return nullptr;
  interior->CenterFocusTransform();
  return interior->focusTransform;
}

Ref<Object> FocusPlaces::FollowPointOf(Ref<Object> thing) {
  if (!thing) return nullptr;
  if (const auto legs = thing->Get<LegController>()) return legs->bodyFront;
  const auto body = thing->GetBelow<Body>();
  return body ? Ref<Object>(body->object) : thing;
}

Ref<Object> FocusPlaces::DenOccupiedBy(const Object& dog) {
  const auto dens = dog.Get<DogDenController>();
  return dens && dens->IsInDen() ? dens->GetCurrentlyOccupiedDenObject() : nullptr;
}

bool FocusPlaces::IsHidden(Object& dog) {
  return dog.tag == Tags::DOG && DogHider::IsDogHidden(&dog);
}

void FocusPlaces::Select(Ref<Object> dog) {
  if (const auto dogs = GlobalIfAny<DogRegistration>()) dogs->SelectDog(dog);
}
