/*
 * Runs the life of a puddle, which shrinks while it is being cleaned, or by itself in passive
 * mode, until the puddle is removed. OnCleanup has to be called in each frame of cleaning: it
 * raises cleanupThisFrame, and AfterFrame takes a frame without it as the end of the attempt.
 * Stopping early restores the full lifetime. The liquid itself is held by the spreader of the one
 * variation that Created picks, so Created has to run before Save or Load.
 */
#include "gut_garden/liquids/LiquidPuddle.h"

#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/ListUtil.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "gut_garden/liquids/LiquidController.h"
#include "gut_garden/liquids/LiquidSpreader.h"
#include "gut_garden/liquids/LiquidStatusGUI.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "persistence/settings/GameSettings.h"
#include "player/placement/ObjectPlacementManager.h"
#include "progression/goals/GoalsController.h"

COMPONENT(LiquidPuddle)

void LiquidPuddle::Created() {
  // Needs at least one variation, and a LiquidSpreader on whichever is drawn.
  const Ref<Object> shown = ListUtil::GetRandomElement(puddleVariations, object->world.random);
  for (const Ref<Object>& variation : puddleVariations) variation->Activate(variation == shown);
  spreaderRef = shown->Get<LiquidSpreader>();
}

void LiquidPuddle::EachFrame() {
  if (GameSettings::IsPassiveModeEnabled()) UpdateLife();
}

void LiquidPuddle::OnCleanup() {
  cleanupThisFrame = true;
  // startSound also marks that cleaning is under way, so the sound begins once and not in every
  // frame.
  if (!startSound) startSound = object->world.Get<Sound>().PlayAt(cleanStart, object->Position());
  if (!createdLiquidStatus) {
    createdLiquidStatus = Make(liquidStatusBlueprint, object->Position())->Get<LiquidStatusGUI>();
    createdLiquidStatus->SetFollowTransform(liquidStatusGUITransform);
  }
  UpdateLife();
  createdLiquidStatus->ShowTimer();
  createdLiquidStatus->UpdateTimer(lifetime / maxLifetime);
}

void LiquidPuddle::AfterFrame() {
  if (!std::exchange(cleanupThisFrame, false)) StopCleanLoop();
}

void LiquidPuddle::Removed() {
  StopCleanLoop();
  // The status was made as an object of its own, so it has to be removed along with the puddle.
  if (createdLiquidStatus) createdLiquidStatus->object->Remove();
}

void LiquidPuddle::StopCleanLoop() {
  // AfterFrame gets here in every frame without cleaning. Without this test the lifetime would be
  // refilled each time, undoing a loaded value and the countdown of passive mode.
  if (!startSound) return;
  std::exchange(startSound, std::nullopt)->Stop(0.25f);
  lifetime = maxLifetime;
  object->world.Get<Sound>().PlayAt(cleanEnd, object->Position());
  if (createdLiquidStatus) createdLiquidStatus->HideTimer();
}

void LiquidPuddle::UpdateLife() {
  lifetime -= FrameSeconds();
  if (lifetime <= 0) RemovePuddle();
}

void LiquidPuddle::RemovePuddle() {
  BoundingBoxComponent& box = *object->Get<BoundingBoxComponent>();
  const Ref<RoomBase> room = box.GetCurrentRoom(false);
  if (!room) return Log::Error("Something went wrong! This puddle somehow isn't inside of a room.");
  const auto id = object->Get<PlacedObjectID>();
  const RoomBase::Info info = id ? room->GetPuddleInfoForUID(id->GetUID()) : nullptr;
  if (!info) return Log::Error("Something went wrong! This puddle has no ID!");
  // The splash comes before the removal, while the spreader and the box are still there to give
  // its liquid and place.
  spreaderRef->Splash(puddleDestructionParticles, box.GetBoxCenter() + Vector3{0, 0.1f, 0});
  ObjectPlacementManager::RemovePuddleManually(info, *room);
  GoalsController::ReportGoalEvent(GoalCondition::CLEAN_PUDDLE);
}

void LiquidPuddle::Save(SaveablePlacedObject& record) const {
  // Load reads these two back as the first entries of their lists. Only the name of the type is
  // kept, so the colours of a mixture are not.
  record.floatList.push_back(lifetime);
  record.stringList.emplace_back(NameOf(spreaderRef->GetLiquidType()));
}

void LiquidPuddle::Load(const SaveablePlacedObject& record) {
  // Without an entry the lifetime stays as it is; a saved 30 with a maxLifetime of 10 would become
  // 10.
  if (!record.floatList.empty()) lifetime = std::clamp(record.floatList[0], 0.f, maxLifetime);
  if (record.stringList.empty()) return;
  const std::optional<LiquidType> type = ValueOf<LiquidType>(record.stringList[0]);
  // An unknown name is logged, and the puddle then becomes SWEAT.
  if (!type) Log::Error("Something went wrong loading liquid type: " + record.stringList[0]);
  if (const LiquidInfo* liquid = Global<LiquidController>()->GetLiquidForType(type.value_or(LiquidType::SWEAT)))
    spreaderRef->SetLiquidInfo(*liquid);
}
