#include "home/dens/DogDen.h"

#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "home/DogHider.h"
#include "home/dens/DenExpansion.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DenUpgradeGUIController.h"
#include "home/dens/DogDenInterior.h"
#include "home/dens/DogDenManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/ring/ObjectIndicatorManager.h"
#include "presentation/motion/WorldMessage.h"
#include "progression/goals/GoalsController.h"

COMPONENT(DogDen)

/// On a trigger around the patch of a den: dirt that comes into it counts.
class DogDenGatherTrigger : public Component {
 public:
  Ref<DogDen> denRef;
  FIELDS(denRef)

  void TriggerEntered(Collider& other) override {
    const Ref<Object> root = &other.object->Root();
    if (root && root->tag == Tags::DIRT_CLUMP) denRef->CollectDirt(*root);
  }
};
COMPONENT(DogDenGatherTrigger)

void DogDen::Created() {
  object->GetOrAdd<BoundingBoxComponent>();
  ShowUpgrade();
  ShowStage(currentStage);
  ShowDirt();
}

uint64_t DogDen::UID() const {
  return object->Get<PlacedObjectID>()->GetUID();
}

BoundingBoxComponent& DogDen::BBC() const {
  return *object->Get<BoundingBoxComponent>();
}

static void ShowOnly(int shown, std::initializer_list<Ref<Object>> looks) {
  for (const Ref<Object>& look : looks) {
    if (look) look->Activate(shown == 0);
    --shown;
  }
}

// --- stages

void DogDen::ShowStage(DenStage stage) const {
  ShowOnly(int(stage), {stageEmpty, stageCleared, stage_1});
  BBC().ForceUpdateBoundingBox();
}

void DogDen::SetStage(DenStage newStage, std::optional<int> interiorIndex) {
  currentStage = newStage;
  ShowStage(newStage);
  if (IsCompleted() && !instantiatedInteriorRef)
    if (const Ref<Object> made =
            DenInteriorManager::CreateDenInterior(denInteriorBlueprint, UID(), *this, interiorIndex))
      instantiatedInteriorRef = made->Get<DogDenInterior>();
  Global<NavmeshHelper>()->Rebuild();
}

bool DogDen::IsExpandable() const {
  return instantiatedInteriorRef && instantiatedInteriorRef->CanExpand();
}

// --- dirt

void DogDen::CollectDirt(Object& dirtClump) {
  if (dirtClumps >= requiredDirtClumps) return;
  ++dirtClumps;
  ShowDirt();
  const Vector3 place = dirtClump.GetBelow<Body>()->Position();
  Make(dirtCollectedParticles, place);
  DisplayDirtCollectedMessage(place);
  object->world.Get<Sound>().PlayAt(dirtCollectSound, place);
  dirtClump.Remove();
}

void DogDen::ShowDirt() const {
  if (!dirtHeap) return;
  dirtHeap->Activate(dirtClumps > 0);
  dirtHeap->SetLocalScale(Vector3{1, 1, 1} * std::sqrt(float(std::max(dirtClumps, 1)) / float(requiredDirtClumps)));
}

void DogDen::DisplayDirtCollectedMessage(Vector3 pos) {
  WorldMessage& message = *Make(worldMessageBlueprint, pos + messageOffset)->Get<WorldMessage>();
  message.SetFadeTime(1.5f);
  message.SetDisplayColor(dirtCollectedColor);
  message.SetDisplayMessage(dirtCollectedMessage);
}

// --- finishing it

bool DogDen::CanFinalize() const {
  return !isBeingFinalized && currentStage == DenStage::CLEARED && dirtClumps >= requiredDirtClumps;
}

void DogDen::FinalizeDenConstruction(Ref<Object> dog, DenCallback callbackRef) {
  if (isBeingFinalized || IsCompleted()) return dog->Get<DogAI>()->ForceInterruptBehavior();
  isBeingFinalized = true;
  activeClearAreaRoutine = Run(ClearAreaRoutine(dog, std::move(callbackRef)));
}

Routine DogDen::ClearAreaRoutine(Ref<Object> dog, DenCallback callbackRef) {
  static constexpr float buildTime = 10, pushInterval = 0.5f;
  static constexpr Vector3 below{0, 1, 0};  // of the cloud
  ShowStage(DenStage::STAGE_1);
  const Box finished = BBC().CurrentBox();
  const float radius = BBC().GetMaxBound();
  ShowStage(currentStage);
  clearedFrom = object->Position();  // its room may be moved meanwhile
  const Vector3 offset = finished.centre - clearedFrom;

  dogClearingArea = dog;
  const Ref<DogAI> mind = dog->Get<DogAI>();
  const Ref<DogBehaviorBase> work = mind->GetCurrentBehavior();
  DogHider::HideDog(mind->GetDogID());
  mind->LockDistractions();  // it would dance out there, and miss what it has earned
  Sound& sound = object->world.Get<Sound>();
  sound.PlayAt(denConstructionStartedSound, finished.centre);
  constructionSound = sound.PlayAt(denInProgressSound, finished.centre);
  instantiatedConstructionParticles = Make(constructionParticles, finished.centre - below);
  for (const Ref<Particles>& cloud : instantiatedConstructionParticles->GetAllBelow<Particles>())
    cloud->radius = cloud->object == instantiatedConstructionParticles.Get() ? radius - 1 : radius;

  for (float left = buildTime; left > 0; left -= pushInterval) {
    co_await Seconds(pushInterval);
    const Vector3 centre = object->Position() + offset;
    instantiatedConstructionParticles->SetPosition(centre - below);
    PushAllAway({centre, finished.half});
  }

  // What an urge has made it begin while it was away, its feet pinned to the spot perhaps, must not come back with it.
  if (mind && mind->GetCurrentBehavior() != work) mind->ForceInterruptBehavior();
  OnClearAreaRoutineFinished(false);
  SetStage(DenStage::STAGE_1);
  if (dog) dog->Get<DogDenController>()->EnterDen(object);
  if (const auto rings = GlobalIfAny<ObjectIndicatorManager>(); rings && rings->IsContextMenuActiveForObject(object))
    rings->CloseContextMenu();
  if (const Ref<RoomBase> room = BBC().GetCurrentRoom(false)) room->ClearSpaceForObject(object, false);
  sound.PlayAt(denCreatedSound, BBC().GetBoxCenter());
  Make(denCreatedParticles, BBC().GetBoxCenter() + Vector3{0, finished.half.y, 0});
  GoalsController::ReportGoalEvent(GoalCondition::CONSTRUCT_DEN, 1);
  if (callbackRef) callbackRef();
}

/// Forces that throw a dog would shoot a toy through the walls.
void DogDen::Blast(Body& body, float force, Vector3 origin, float upward) {
  static constexpr float fastest = 22;  // m/s
  body.AddExplosion(std::min(force, fastest * body.mass / body.object->world.clock.step), origin, 0, upward);
}

void DogDen::PushAllAway(const Box& area) const {
  std::vector<Ref<Body>> pushed;
  for (const Ref<Collider>& collider : object->world.Get<Physics>().CollidersNear(area)) {
    const Ref<Body> body = collider->OwnBody();
    if (!body || std::ranges::count(pushed, body)) continue;
    pushed.push_back(body);
    Blast(*body, clearingForce, area.centre, 3);
  }
}

void DogDen::OnClearAreaRoutineFinished(bool fromDestroy) {
  const Ref<Object> dog = std::exchange(dogClearingArea, nullptr);
  if (dog && object->world.CurrentEnding() == Ending::None) {
    DogAI& mind = *dog->Get<DogAI>();
    if (fromDestroy) mind.ForceInterruptBehavior();
    DogHider::UnhideDog(mind.GetDogID(), object->Position() - clearedFrom);
    mind.UnlockDistractions();
  }
  if (instantiatedConstructionParticles) instantiatedConstructionParticles->Remove();
  constructionSound.Stop(fromDestroy ? 0 : 0.25f);
  isBeingFinalized = false;
}

// --- its look

Ref<Object> DogDen::GetObjectForUpgradeType(DenUpgradeType type) const {
  const Ref<Object> looks[] = {denUpgradeNone,     denUpgradeZQ,     denUpgradeSpooky, denUpgradeSpacelab,
                               denUpgradeSuburban, denUpgradeJungle, denUpgradeRocky};
  return looks[size_t(type)];
}

void DogDen::ShowUpgrade() const {
  for (int type = 0; type <= int(DenUpgradeType::ROCKY); ++type)
    if (const Ref<Object> look = GetObjectForUpgradeType(DenUpgradeType(type)))
      look->Activate(type == int(currentUpgradeType));
}

void DogDen::ApplyDenUpgrade(DenUpgradeType newUpgradeType, bool fromLoad) {
  if (std::exchange(currentUpgradeType, newUpgradeType) == newUpgradeType || fromLoad) ShowUpgrade();
  else currentUpgradeRoutine = Run(DenUpgradeRoutine());
}

Routine DogDen::DenUpgradeRoutine() {
  Make(denUpgradeParticles, BBC().GetBoxCenter())->SetLocalScale(object->LocalPose().scale);
  object->world.Get<Sound>().PlayAt(denUpgradeSound, BBC().GetBoxCenter());
  co_await Seconds(0.15f);
  ShowUpgrade();
}

void DogDen::OpenUpgradeUI() {
  object->world.Make(denUpgradeGUIBlueprint)->Get<DenUpgradeGUIController>()->SetDogDenRef(this);
}

// --- saved games

void DogDen::Save(SaveablePlacedObject& record) const {
  record.intList = {int(currentStage), dirtClumps, -1};
  if (!instantiatedInteriorRef) return;
  record.intList[2] = DenInteriorManager::GetInteriorIndexForDenID(UID());
  record.intList.push_back(instantiatedInteriorRef->expansions->GetCurrentExpansionStage());
  record.intList.push_back(int(currentUpgradeType));
}

void DogDen::Load(const SaveablePlacedObject& record) {
  const auto Number = [&](size_t index, int otherwise) {
    return index < record.intList.size() ? record.intList[index] : otherwise;
  };
  const int stage = Number(0, 0), place = Number(2, -1), look = Number(4, 0);
  if (stage < 0 || stage > int(DenStage::STAGE_1))
    Log::Error("No object listed for den stage: " + std::to_string(stage));
  SetStage(stage > int(DenStage::CLEARED) ? DenStage::STAGE_1 : DenStage::CLEARED,
           place >= 0 ? std::optional(place) : std::nullopt);
  dirtClumps = std::clamp(Number(1, 0), 0, requiredDirtClumps);
  ShowDirt();
  if (instantiatedInteriorRef) instantiatedInteriorRef->expansions->SetExpansionStage(Number(3, 0));
  if (look >= 0 && look <= int(DenUpgradeType::ROCKY)) ApplyDenUpgrade(DenUpgradeType(look), true);
  else Log::Error("No upgrade found for upgrade type: " + std::to_string(look));
  DogDenManager::RegisterDen(UID());
}

void DogDen::PreDestroy() {
  if (std::exchange(destroyFunctionalityRun, true)) return;
  currentExpelRoutine.Stop();
  currentUpgradeRoutine.Stop();
  activeClearAreaRoutine.Stop();
  OnClearAreaRoutineFinished(true);
  if (!object->Get<PlacedObjectID>()) return;
  if (currentStage != DenStage::EMPTY) DogDenManager::RemoveDen(UID());
  const bool isLeavingScene = markedForDestroyFromTravel || object->world.CurrentEnding() != Ending::None;
  DenInteriorManager::DestroyDenInterior(UID(), BBC(), isLeavingScene);
}
