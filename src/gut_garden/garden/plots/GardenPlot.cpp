#include "gut_garden/garden/plots/GardenPlot.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/body/physics/Gravboost.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "engine/drawing/flat/Line.h"
#include "engine/physics/Body.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/GrowableObject.h"
#include "gut_garden/garden/plots/FinalGrowStage.h"
#include "gut_garden/garden/plots/GardenPlotIndicator.h"
#include "gut_garden/garden/plots/GardenSign.h"
#include "gut_garden/garden/plots/Mulch.h"
#include "gut_garden/garden/plots/PlantingWindow.h"
#include "home/construction/ConstructionManager.h"

COMPONENT(GardenPlot)

void GardenPlot::StartBehavior() {
  if (indicatorRef) return;
  savedVineJointData.emplace(*growJoint);
  growJoint->Remove();
  indicatorRef = Make(gardenPlotIndicatorBlueprint, object->Position())->Get<GardenPlotIndicator>();
  indicatorRef->SetGardenPlotRef(this);
}

void GardenPlot::EachFrame() {
  UpdateVine();
  const bool isIdle = !growable && !GetHangingCrop() && Global<ConstructionManager>()->IsInStandardMode();
  if (isIdle && previousGrowable) PlantNewGrowable(previousGrowable, previousMulch);
  indicatorRef->object->Activate(isIdle && !growable);
  if (growable && !isHarvesting) UpdateGrowTimer();
}

void GardenPlot::Disabled() {
  CutVine();
  if (indicatorRef) indicatorRef->object->Deactivate();
}

void GardenPlot::Removed() {
  if (indicatorRef) indicatorRef->object->Remove();
}

void GardenPlot::ShowPlantGUI() {
  if (!isHarvesting) object->world.Make(gardenSignGUI)->Get<PlantingWindow>()->SetPlotRef(this);
}

// --- growth

void GardenPlot::PlantNewGrowable(const GrowableObject* newGrowable, const Mulch* newMulch) {
  growable = newGrowable;
  mulch = newMulch;
  currentGrowTime = 0;
  SetGrowStage(0);
  sign->DisplayNewPreview(*growable->finalObject);
  if (mulch)
    for (const MulchEffect effect : mulch->effects)
      if (effect != MulchEffect::BIG_CROPS) growMultiplier = effect == MulchEffect::DOUBLE_SPEED ? 2 : 1.5f;
  if (const Callback planted = std::exchange(currentFoodPlantedCallback, nullptr)) planted();
}

void GardenPlot::UpdateGrowTimer() {
  currentGrowTime += FrameSeconds() * growMultiplier;
  if (currentGrowTime >= growable->growTime) return HarvestCrops();
  const int stage = int(currentGrowTime / growable->growTime * float(growStages.size()));
  if (stage != currentGrowStage && size_t(stage) < growStages.size()) SetGrowStage(stage);
}

void GardenPlot::SetGrowStage(int newStage) {
  const Ref<Inchworm> inchworm = Global<Inchworm>();
  currentGrowStage = newStage;
  if (currentBounceSegment) inchworm->CancelAndFinishEase(currentBounceSegment);
  if (currentGrowObject) currentGrowObject->Remove();
  if (newStage == 0) return;

  currentGrowObject = object->world.Make(growStages[size_t(newStage - 1)], {}, growSlot);
  currentGrowObject->SetLocalScale({});
  if (const auto clickable = currentGrowObject->GetBelow<FinalGrowStage>()) clickable->SetPlotRef(this);
  Make(dirtParticles, growSlot->Position() + Vector3{0, 0.4f, 0});
  const Callback forget = IfHere(this, [this] { currentBounceSegment = nullptr; });
  currentBounceSegment = inchworm->RequestEaseToScale(
      currentGrowObject, {1, 1, 1}, bounceTime, {.easeStyle = Inchworm::EaseStyle::ElasticOut, .callback = forget});
}

void GardenPlot::HarvestCrops() {
  SetGrowStage(0);
  currentGrowTime = 0;
  isHarvesting = true;
  const auto puff = Make(finalSpawnParticles, growSlot->Position())->Get<ObjectSpawnParticles>();
  puff->SetContainedItem(growable->finalObject);
  puff->SetSpawnCallback([self = Ref(this)](Ref<Object> crop) {
    if (self) self->OnFinalObjectSpawned(crop);
  });
}

void GardenPlot::OnFinalObjectSpawned(Ref<Object> crop) {
  CutVine();
  isHarvesting = false;
  previousMulch = std::exchange(mulch, nullptr);
  previousGrowable = std::exchange(growable, nullptr);
  if (!IsActive()) return;  // the player has lifted the plot meanwhile
  grownObject = crop;
  AttachGrownObject();
  if (const Callback grown = std::exchange(currentFoodGrownCallback, nullptr)) grown();
}

// --- the vine

void GardenPlot::AttachGrownObject() {
  const Ref<BoundingBoxComponent> box = grownObject->GetOrAdd<BoundingBoxComponent>();
  const Vector3 size = box->GetBoxSize(), middle = box->GetBoxCenter();
  const Ref<Body> body = grownObject->GetBelow<Body>();
  growJoint = savedVineJointData->CreateJoint(false, true);
  // A larger plot has a higher cane. Its longer vine does not snap at once, and holds the crop where dogs get at it.
  const float extraHeight = vineLine->object->LocalPose().position.y * (object->Scale().y - 1);
  growJoint->settings.linearLimit.limit += std::max(extraHeight, 0.f);
  growJoint->settings.connected = body;
  growJoint->settings.connectedAnchor = body->object->WorldPose().Inward(middle + Vector3{0, size.y * 0.8f, 0});
  grownObject->SetPosition(grownObject->Position() + growSlot->Position() - middle + Vector3{0, size.y * 2, 0});
}

void GardenPlot::UpdateVine() {
  if (!GetHangingCrop()) {
    if (grownObject) Make(snapParticles, grownObject->GetBelow<Body>()->Position());
    return CutVine();
  }
  JointSettings& vine = growJoint->settings;
  // A crop that grows where things fall upwards has gathered speed when its vine is taut. A weak one would lose one
  // after the other; too strong a one would hold it against the player's hand.
  const Ref<Gravboost> gravity = vine.connected->object->Get<Gravboost>();
  const float lift = gravity ? std::max(-gravity->GetMultiplier(), 0.f) : 0;
  vine.breakForce = savedVineJointData->settings.breakForce * (1 + lift / 2);
  vineLine->points = {vineLine->object->Position(), vine.connected->object->WorldPose().Outward(vine.connectedAnchor)};
}

void GardenPlot::CutVine() {
  if (growJoint) growJoint->Remove();
  grownObject = nullptr;
  vineLine->points.clear();
}
