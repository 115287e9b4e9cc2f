/*
 * Runs a plant through its stages, lets it seed others and flattens it underfoot. Each frame
 * advances the seeding, the growth and the squishing in turn. Entering a stage shows its model,
 * draws a new time and starts a bounce. Growth and squishing share one scale and one running ease,
 * so squishing waits while an ease runs. Trigger contacts only set a flag, which the next frame
 * reads and clears.
 */
#include "gut_garden/garden/Growable.h"

#include "core/space/BoundingBoxComponent.h"
#include "core/util/ListUtil.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/GrowthKey.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/placement/ObjectPlacementManager.h"

COMPONENT(Growable)
COMPONENT(SquishReporter)

void Growable::Created() {
  Random& random = object->world.random;
  inchworm = GlobalIfAny<Inchworm>();
  constructionRef = GlobalIfAny<ConstructionManager>();
  // Has to be drawn before the first stage is activated, because the bounce there grows to this
  // scale.
  finalScale = random.Between(lowScaleMult, highScaleMult);
  scaleObject->SetLocalRotation(Quaternion::About({0, 1, 0}, random.Between(0, 360)));
  ResetSpreadTimer();
  ActivateGrowStage(currentGrowStage);
}

void Growable::EachFrame() {
  // Speeds up growth and seeding only. Squishing runs on plain frame time.
  const float debugTimeMultiplier = IsGrowthKeyHeld(object->world) ? 500 : 1;
  CheckSpread(FrameSeconds() * debugTimeMultiplier);
  TickGrowStage(FrameSeconds() * debugTimeMultiplier);
  CheckSquish();
}

void Growable::Removed() {
  // An ease left running would go on scaling an object that is being removed.
  if (currentEase && inchworm) inchworm->CancelEase(std::exchange(currentEase, nullptr));
}

// --- stages

void Growable::ActivateGrowStage(int stage) {
  // The clamp catches steps beyond either end: 3 back from stage 1 lands on stage 0. There must be
  // at least one stage.
  currentGrowStage = std::clamp(stage, 0, int(growStages.size()) - 1);
  // Parts are compared as objects and not by stage, so a model that several stages share stays
  // visible.
  for (const GrowStage& other : growStages)
    for (const Ref<Object>& part : {other.objectRef, other.triggerRef})
      if (part) part->Activate(part == Stage().objectRef || part == Stage().triggerRef);

  // One minute with a jiggle of 0.2 gives 60 and 12, so the stage lasts between 48 and 72 seconds.
  const float seconds = Stage().minutesInStage * 60, jiggle = seconds * Stage().percentageGrowJiggle;
  currentGrowTimer = object->world.random.Between(seconds - jiggle, seconds + jiggle);
  isSquished = false;
  squishReported = false;
  Bounce({0.5f, 0.5f, 0.5f}, {finalScale, finalScale, finalScale}, 0.5f, Inchworm::EaseStyle::ElasticOut);
}

void Growable::TickGrowStage(float seconds) {
  const GrowStage& stage = Stage();
  // The last stage in the list can go on only by cycling back, as nothing follows it.
  const bool canKeepGrowing = !stage.isFinalStage && (&stage != &growStages.back() || stage.cycleBack);
  // Outside the standard mode growth stands still and keeps its remaining time. Seeding has no
  // such check.
  if (!canKeepGrowing || (constructionRef && !constructionRef->IsInStandardMode())) return;
  currentGrowTimer -= seconds;
  if (currentGrowTimer > 0) return;
  const int step = stage.cycleBack ? -stage.cycleBackCounter
                                   : object->world.random.Whole(stage.stageIncrementLow, stage.stageIncrementHigh + 1);
  ActivateGrowStage(currentGrowStage + step);
}

// --- seeding

void Growable::ResetSpreadTimer() {
  currentSpreadTimer = object->world.random.Between(Stage().spreadTimerLow, Stage().spreadTimerHigh);
}

void Growable::CheckSpread(float seconds) {
  if (!canStillSpread || Stage().spreaderObjects.empty()) return;
  currentSpreadTimer -= seconds;
  if (currentSpreadTimer > 0) return;
  ResetSpreadTimer();
  TrySpread();
}

void Growable::TrySpread() {
  const GrowStage& stage = Stage();
  Random& random = object->world.random;
  // The attempt is counted before the dice fall, so one that fails by chance or for want of a room
  // is spent as well. With a limit of 5, the fifth still runs but is the last.
  canStillSpread = ++currentSpreadAttempts < stage.maxSpreadAttempts;
  if (!random.Chance(stage.spreadChance)) return;
  BoundingBoxComponent& box = *object->Get<BoundingBoxComponent>();
  const Ref<RoomBase> room = box.GetCurrentRoom(false);
  if (!room) return;

  const RoomCustomizationObject& kind = *ListUtil::GetRandomElement(stage.spreaderObjects, random);
  // One attempt looks at up to 4 random spots around the plant and ends at the first where the
  // kind fits. If none does, nothing is planted.
  for (int triesLeft = 4; triesLeft > 0; --triesLeft) {
    const float angle = random.Between(0, 2 * pi);
    const float distance = random.Between(stage.spreadDistanceLow, stage.spreadDistanceHigh);
    const Vector3 point = box.GetBoxCenter() + Vector3{std::cos(angle), 0, std::sin(angle)} * distance;
    const Cell cell = ObjectPlacementManager::GetGridSquareForPositionAndRoom(point, *room, GridKind::Plants);
    if (!ObjectPlacementManager::CanPlacePlant(*room, kind, cell)) continue;
    ObjectPlacementManager::PlacePlant(*room, kind, cell);
    return;
  }
}

// --- underfoot

void SquishReporter::TriggerStays(Collider& other) {
  if (!other.IsTrigger()) growableRef->ReportSquish();
}

void Growable::CheckSquish() {
  // Reading clears the flag, so a foot that stays has to be reported again to count in the next
  // frame.
  const bool isTrodden = std::exchange(squishReported, false);
  if (currentEase || isTrodden) timeWithoutSquish = 0;
  if (currentEase) return;
  if (!isTrodden) timeSquished = 0;
  // The plant is already in the state that the feet call for, so there is nothing to wait for.
  if (isTrodden == isSquished) return;

  // Going down and rising again have a clock and a threshold each; the reference picks the one
  // that counts now.
  float& waited = isTrodden ? timeSquished : timeWithoutSquish;
  waited += FrameSeconds();
  if (waited <= (isTrodden ? timeToSquish : timeToUnsquish)) return;
  isSquished = isTrodden;
  if (isSquished) Bounce({1, 1, 1}, squishScale, 0.1f, Inchworm::EaseStyle::Sin);
  else Bounce(squishScale, {1, 1, 1}, 0.5f, Inchworm::EaseStyle::ElasticOut);
}

void Growable::Bounce(Vector3 from, Vector3 to, float seconds, Inchworm::EaseStyle style) {
  // Without an Inchworm the final scale is set at once, and currentEase stays null.
  if (!inchworm) return scaleObject->SetLocalScale(to);
  // The earlier ease has to end before the start scale is set, or both would write to the same
  // object.
  if (currentEase) inchworm->CancelAndFinishEase(currentEase);
  scaleObject->SetLocalScale(from);
  currentEase = inchworm->RequestEaseToScale(
      scaleObject, to, seconds, {.easeStyle = style, .callback = IfHere(this, [this] { currentEase = nullptr; })});
}

// --- saved games

void Growable::Save(SaveablePlacedObject& record) const {
  // Load finds these by position, so their order here must match the indices there.
  record.floatList.insert(record.floatList.end(), {finalScale, currentGrowTimer, currentSpreadTimer});
  record.intList.insert(record.intList.end(), {currentGrowStage, currentSpreadAttempts});
}

void Growable::Load(const SaveablePlacedObject& record) {
  // A negative stage becomes a huge number as size_t, so this one comparison rejects it too.
  if (record.floatList.size() < 3 || record.intList.size() < 2 || size_t(record.intList[0]) >= growStages.size())
    return Log::Warning("The saved growth of " + object->name + " does not fit it. It begins anew.");
  finalScale = std::clamp(record.floatList[0], lowScaleMult, highScaleMult);
  // Comes after the scale, which its bounce uses, and before the timer, which it would otherwise
  // overwrite with a new draw.
  ActivateGrowStage(record.intList[0]);
  currentGrowTimer =
      std::clamp(record.floatList[1], 0.f, 60 * Stage().minutesInStage * (1 + Stage().percentageGrowJiggle));
  currentSpreadTimer = std::clamp(record.floatList[2], 0.f, Stage().spreadTimerHigh);
  currentSpreadAttempts = std::max(record.intList[1], 0);
  // This flag is not saved but follows from the count: 5 attempts under a limit of 5 means no more
  // seeding.
  canStillSpread = currentSpreadAttempts < Stage().maxSpreadAttempts;
}
