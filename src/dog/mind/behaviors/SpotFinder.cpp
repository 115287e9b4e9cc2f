#include "dog/mind/behaviors/SpotFinder.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "core/util/ListUtil.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "home/construction/ConstructionManager.h"
#include "home/construction/RoomPathfinder.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenInterior.h"
#include "home/dens/DogDenManager.h"
#include "home/rooms/RoomBase.h"

/// Takes one out of both lists, the heavier the likelier.
template <class T>
static T TakeByWeight(std::vector<T>& choices, std::vector<float>& weights, Random& random) {
  int index = 0;
  const T taken = ListUtil::GetWeightedRandom(choices, weights, random, &index);
  choices.erase(choices.begin() + index);
  weights.erase(weights.begin() + index);
  return taken;
}

SpotFinder::SpotFinder(DogAI& ai, const SpotWish& wish)
    : ai(ai),
      wish(wish),
      here(ai.object->Get<LegController>()->bodyFront->Position()),
      ownRoom(ai.object->Get<BoundingBoxComponent>()->GetRoomUID(false)) {}

std::optional<Spot> SpotFinder::Find() {
  if (!ownRoom) return {};
  if (wish.dens != SpotWish::Dens::Required && !AddRooms()) return Spot{here, ai.GetCurrentRoom(), true};
  if (wish.dens != SpotWish::Dens::Never && !AddDens()) return Spot{here, nullptr, true};
  if (areas.empty()) return {};
  while (!areas.empty()) {
    const Area area = TakeByWeight(areas, weights, ai.object->world.random);
    if (const auto position = area.room ? FindInRoom(*area.room) : FindInDen(*area.den))
      return Spot{*position, area.room};
  }
  return Spot{here, nullptr, true};
}

bool SpotFinder::AddRooms() {
  using enum SpotWish::Kind;
  const ConstructionManager& home = *Global<ConstructionManager>();
  for (const uint64_t id : home.GetAllRoomIDsExplicitRef()) {
    const Ref<RoomBase> room = home.GetRoomForUID(id);
    if (id == ownRoom && wish.kind != Isolated && room->GetNumberOfDogsInRoom() == 1) {
      if (wish.kind == Quiet) return false;
      continue;
    }
    const float score = wish.kind == Isolated ? room->GetIsolationScore()
                        : wish.kind == Quiet  ? 1 - room->GetDogTrafficScore()
                                              : room->GetDogTrafficScore();
    if (score > 0 || wish.kind == Busy) AddArea({.room = room}, score, id);
  }
  return true;
}

bool SpotFinder::AddDens() {
  const DogPersonality& personality = ai.Brain().personality;
  const float denScore = personality.Is(SocialPersonalityType::SOCIAL)  ? 0.1f
                         : personality.Is(SocialPersonalityType::ALOOF) ? 0.8f
                                                                        : 0.4f;
  for (const uint64_t id : DogDenManager::GetAllDens()) {
    const Ref<Object> placed = ObjectRegistration::registryRef->GetPlaceableObjectForUID(id);
    const Ref<DogDen> den = placed ? placed->Get<DogDen>() : nullptr;
    if (!den || !den->IsCompleted()) continue;
    const bool isInside = ai.object->Get<DogDenController>()->GetCurrentlyOccupiedDen() == id;
    if (isInside && wish.chamber == ExpansionType::NONE) return false;
    if ((isInside || den->CanAddOccupant()) &&
        ReachableGroundAt(placed->Get<InteractableBase>()->GetInteractionPoint()))
      AddArea({.den = id}, denScore, placed->Get<BoundingBoxComponent>()->GetRoomUID(false));
  }
  return true;
}

void SpotFinder::AddArea(const Area& area, float score, std::optional<uint64_t> roomUID) {
  static constexpr float roomWeightModifier = 0.9f;  // for each pipe on the way
  const float rooms =
      roomUID == ownRoom ? 1 : RoomPathfinder::EstimatePathDistance(ownRoom, roomUID, *Global<ConstructionManager>());
  if (rooms <= 0) return;
  areas.push_back(area);
  weights.push_back(score * std::pow(roomWeightModifier, rooms - 1));
}

std::optional<Vector3> SpotFinder::FindInRoom(RoomBase& room) const {
  std::vector<float> spotWeights;
  std::vector<Vector3> spots;
  if (wish.kind == SpotWish::Kind::Isolated) {
    spots = room.GetGroundIsolationPositions(spotWeights);
    for (size_t i = 0; i < spots.size(); ++i) spotWeights[i] /= std::max((spots[i] - here).Length(), 0.01f);
  } else {
    spots = room.GetGroundNoTrafficPoints();
    spotWeights.assign(spots.size(), 1);
  }
  while (!spots.empty())
    if (const auto ground = ReachableGroundAt(TakeByWeight(spots, spotWeights, ai.object->world.random))) return ground;
  return {};
}

std::optional<Vector3> SpotFinder::FindInDen(uint64_t denUID) const {
  const Ref<Object> interior = DenInteriorManager::GetInteriorForDenID(denUID);
  if (!interior) return {};
  return ReachableGroundAt(interior->Get<DogDenInterior>()->GetExpansionTypeTarget(wish.chamber));
}

std::optional<Vector3> SpotFinder::ReachableGroundAt(Vector3 point) const {
  NavmeshHelper& navigation = *Global<NavmeshHelper>();
  const std::optional<Vector3> ground = navigation.GetNearestPointOnNavmesh(point, true);
  return ground && !navigation.GetPath(ai.object, *ground).empty() ? ground : std::nullopt;
}
