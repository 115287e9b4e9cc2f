#include "gut_garden/garden/PlantController.h"

#include "core/objects/ObjectUtil.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "core/util/Layers.h"
#include "dog/actions/objects/InteractableBase.h"
#include "engine/navigation/NavigationShape.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/Plantable.h"

COMPONENT(PlantController)
COMPONENT(PlantTree)

static void SetHeightScale(Object& model, float height) {
  const Vector3 scale = model.LocalPose().scale;
  model.SetLocalScale({scale.x, height, scale.z});
}

/// Along the stem, which may stand out from a wall.
static float HalfHeight(Object& model) {
  return model.Get<BoxCollider>()->Shape().half.y * model.Scale().y;
}

void PlantTree::Created() {
  if (const Ref<Object> plant = object->Parent())
    object->world.Get<Physics>().IgnoreEachOther(plant->GetAllBelow<Collider>(Include::All));
}

void PlantController::Created() {
  life = maxLife;
  for (const Ref<Object>& sprout : sproutStages) sprout->Add<BoundingBoxComponent>();
  treeBox = finalPlantBoxHolder->Add<BoundingBoxComponent>();
  SetHeightScale(*finalPlantBoxHolder, finalPlantSize);
  finalPlant->Activate();
  maxSize = HalfHeight(*finalPlantBoxHolder) - mound->LocalPose().scale.y;
  ShowStage(PlantStage::SEED);
}

void PlantController::EachFrame() {
  if (currentPlantStage == PlantStage::FINAL) FinalGrow();
  else if (currentPlantStage == PlantStage::SPROUT && IsGrowthDue()) SproutGrow();
  else if (currentPlantStage == PlantStage::MOUND && IsGrowthDue()) SetPlantStage(PlantStage::SPROUT, false);
  life = std::min(maxLife, life + recoverRate * FrameSeconds());
}

// --- stages

void PlantController::ShowStage(PlantStage stage) {
  currentPlantStage = stage;
  seed->Activate(stage == PlantStage::SEED);
  mound->Activate(stage == PlantStage::MOUND || stage == PlantStage::SPROUT);
  for (const Ref<Object>& sprout : sproutStages)
    sprout->Activate(stage == PlantStage::SPROUT && sprout == sproutStages[size_t(currentSproutStage)]);
  finalPlant->Activate(stage == PlantStage::FINAL);
}

void PlantController::SetPlantStage(PlantStage newStage, bool fromLoad) {
  if (newStage == PlantStage::FINAL) return EnterFinalStage(fromLoad);
  if (newStage == PlantStage::SPROUT) return ActivateSproutStage(0, fromLoad);
  ShowStage(newStage);
  ResetGrowTimer();
}

void PlantController::ActivateSproutStage(int stageToActivate, bool fromLoad) {
  const float height = sproutStages[size_t(currentSproutStage)]->LocalPose().scale.y;
  currentSproutStage = stageToActivate;
  if (!fromLoad) SetHeightScale(*sproutStages[size_t(currentSproutStage)], height);
  ShowStage(PlantStage::SPROUT);
  UpdateMaxLife(startingLife + sproutStageLifeUpdates * float(currentSproutStage));
}

void PlantController::EnterFinalStage(bool fromLoad) {
  finalPlant->Activate();
  if (!fromLoad && DoesPlantIntersect(*treeBox, 0.5f)) return finalPlant->Deactivate();
  UpdateMaxLife(finalLife);
  ShowStage(PlantStage::FINAL);
  FinalStageConfirmation(fromLoad);
  for (const Ref<Body>& body : finalPlant->GetAllBelow<Body>())
    if (!body->object->Get<PlantTree>()) body->isKinematic = false;
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->Rebuild();
}

// --- growth

void PlantController::ResetGrowTimer() {
  currentGrowTimer = object->world.random.Between(moundGrowthTimeLow, moundGrowthTimeHigh);
}

bool PlantController::IsGrowthDue() {
  currentGrowTimer -= FrameSeconds() * debugTimeMultiplier;
  if (currentGrowTimer > 0) return false;
  ResetGrowTimer();
  return true;
}

void PlantController::SproutGrow() {
  Object& sprout = *sproutStages[size_t(currentSproutStage)];
  if (HalfHeight(sprout) >= maxSize) return EnterFinalStage(false);
  if (!TryHeighten(*sprout.Get<BoundingBoxComponent>())) return;
  const int count = int(sproutStages.size());
  const int wanted = std::min(int(HalfHeight(sprout) / (maxSize / float(count))), count - 1);
  if (wanted > currentSproutStage) ActivateSproutStage(wanted, false);
}

bool PlantController::TryHeighten(BoundingBoxComponent& box) {
  const float before = box.object->LocalPose().scale.y;
  SetHeightScale(*box.object, before + sproutAmount);
  const bool fits = !DoesPlantIntersect(box, 0);
  if (!fits) SetHeightScale(*box.object, before);
  return fits;
}

bool PlantController::DoesPlantIntersect(BoundingBoxComponent& box, float checkMov) const {
  const Vector3 place = box.object->LocalPose().position;
  box.object->SetLocalPosition(place + Vector3{0, checkMov, 0});
  const bool intersects = box.CheckGlobalIntersect(true, true);
  box.object->SetLocalPosition(place);
  return intersects;
}

// --- life

void PlantController::UpdateMaxLife(float newVal) {
  life += newVal - maxLife;
  maxLife = newVal;
}

void PlantController::OnAttackedByDog() {
  if (currentPlantStage < PlantStage::SPROUT) return;
  life -= bitePower;
  if (life <= 0) Break();
}

/// It is no item of the catalogue, so it has a place neither in saved games nor in the toy box.
static void MakeLooseToy(Body& body) {
  const Ref<Object> piece = body.object;
  piece->AttachTo(nullptr);
  piece->tag = Tags::TOY;
  ObjectUtil::SetAllLayers(piece, Layers::defaultLayer);
  ObjectUtil::RemoveAllComponents<NavigationShape>(piece);
  if (const auto joint = piece->Get<Joint>()) joint->Remove();
  body.isKinematic = false;
  const auto Push = [&] { return piece->world.random.Between(-body.mass, body.mass); };
  body.AddForce({Push(), Push(), Push()});

  piece->Add<InteractableBase>();
  ObjectRegistration::registryRef->AssignID(piece, nullptr, false);
  const auto registration = piece->Add<RegisterTaggedObject>();
  registration->objectType = TagsEnum::TOY;
  registration->canSaveLoad = false;
  registration->SetSafeDestroy(false);
  registration->ManualRegister(true);
}

void PlantController::Break() {
  OnBreak();
  const std::vector<Ref<Collider>> colliders = object->GetAllBelow<Collider>();
  for (size_t i = 0; i < colliders.size(); ++i)
    for (size_t j = 0; j < i; ++j) object->world.Get<Physics>().Ignore(*colliders[i], *colliders[j], false);

  const float leastWidth = 0.2f;  // what is thinner goes with the plant
  for (const Ref<Body>& body : object->GetAllBelow<Body>()) {
    Make(breakParticles, ObjectUtil::GetObjCenter(body->object));
    if (body->object->LocalPose().scale.x >= leastWidth) MakeLooseToy(*body);
  }
  object->Remove();
}

void PlantController::Removed() {
  if (object->world.CurrentEnding() != Ending::None) return;
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->Rebuild();
}

// --- saved games

SaveablePlant PlantController::Save() const {
  return {life, maxLife, currentGrowTimer, currentSproutStage, currentPlantStage};
}

void PlantController::Load(const SaveablePlant& record) {
  if (record.currentPlantStage < PlantStage::SEED || record.currentPlantStage > PlantStage::FINAL ||
      size_t(record.currentSproutStage) >= sproutStages.size())
    return Log::Warning("The saved growth of " + object->name + " does not fit it. It begins anew.");
  if (record.currentPlantStage != PlantStage::SEED) seed->Get<Plantable>()->TakeRoot();
  if (record.currentPlantStage == PlantStage::SPROUT) ActivateSproutStage(record.currentSproutStage, true);
  else SetPlantStage(record.currentPlantStage, true);
  life = std::clamp(record.life, 0.f, maxLife);
  currentGrowTimer = std::clamp(record.currentGrowTimer, 0.f, moundGrowthTimeHigh);
}
