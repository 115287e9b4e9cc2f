/*
 * Runs the life of the flora in one gut, with existingGutFlora as the list of those that count.
 * Newcomers from bites, records and an ancient dog's own growth all pass through SpawnNewGutFlora,
 * which holds the number down and reports the species to FloraManager. Whatever changes the list
 * fires floraUpdated, but only DestroyExistingGutFlora fires floraDestroyed. AssignDog has to run
 * before an ancient dog can grow anything, since the age is read from its brain.
 */
#include "gut_garden/flora/DogGut.h"

#include "core/util/ListUtil.h"
#include "core/util/MathUtil.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/scene/Scene.h"
#include "gut_garden/flora/DogGutsManager.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/flora/GutFloraBase.h"
#include "player/inventory/InventoryManager.h"

COMPONENT(DogGut)

void DogGut::AssignDog(Object& owner) {
  dog = &owner;
  brainRef = owner.Get<DoggyBrain>();
}

// --- coming and going

void DogGut::SpawnNewGutFlora(const GutFloraResource* floraType, const FloraArrival& arrival) {
  if (!floraType) return;
  Random& random = object->world.random;
  const Ref<Object> made = object->world.Make(floraBlueprint, {}, object);
  // A species of size 2 with a jiggle of 0.1 comes out between 1.8 and 2.2.
  const float size = floraType->size * (1 + random.Between(-floraSizeJiggle, floraSizeJiggle));
  // Bodies at the very same point would all be pushed apart along one line.
  const Vector2 aside = MathUtil::GetRandomVector2InRange(-0.2f, 0.2f, random);
  const Vector3 entrance = gutFloraSpawnerTransform->LocalPose().position + Vector3{aside.x, aside.y, 0};
  made->name = floraType->gutFloraName;
  made->SetLocalPose({arrival.customPos.value_or(entrance), Quaternion::About({0, 0, 1}, float(random.Whole(0, 360))),
                      arrival.customScale.value_or(Vector3{size, size, size})});

  const Ref<GutFloraBase> flora = made->Get<GutFloraBase>();
  flora->SetFloraInfo(*floraType, *this);
  if (arrival.isBoosted) flora->Boost();
  existingGutFlora.push_back(flora);
  // Ends because DestroyExistingGutFlora shortens the list at once: 36 flora with a maximum of 35
  // take one round. Listeners may therefore hear floraDestroyed before floraSpawned.
  while (int(existingGutFlora.size()) > maximumGutFloraCount)
    DestroyExistingGutFlora(*ListUtil::GetRandomElement(existingGutFlora, random));

  // The species counts as found even if the newcomer was the one to go.
  ReportArrival(*floraType, arrival);
  floraUpdated();
  floraSpawned();
}

void DogGut::ReportArrival(const GutFloraResource& species, const FloraArrival& arrival) const {
  FloraManager& discoveries = *Global<FloraManager>();
  const std::string path = Global<DogGutsManager>()->GetPathForFlora(&species);
  // The dog is passed on only for a bite, so loaded, inherited and home-grown flora raise no
  // notice over its head.
  discoveries.ReportFloraUnlock(path, arrival.isBitten ? dog : nullptr, arrival.isBoosted);
  if (arrival.food) discoveries.ReportFoodUnlock(path, Global<InventoryManager>()->GetPathForItem(arrival.food));
}

void DogGut::DestroyExistingGutFlora(GutFloraBase& flora) {
  flora.ManualDestroy();
  // A flora that has already left the list sends no second pair of signals.
  if (!std::erase(existingGutFlora, Ref(&flora))) return;
  floraUpdated();
  floraDestroyed();
}

void DogGut::ClearGut() {
  // The list is emptied before the first removal, so whoever asks the gut meanwhile finds nothing
  // in it.
  for (const Ref<GutFloraBase>& flora : std::exchange(existingGutFlora, {})) flora->object->Remove();
  floraUpdated();
}

void DogGut::Purge(float purgeModifier) {
  for (const Ref<GutFloraBase>& flora : existingGutFlora)
    if (object->world.random.Chance(purgeChance * purgeModifier)) flora->object->Remove();
  // A Ref to a removed flora reads as null, which is how the leavers are found. They are erased
  // after the loop, since erasing inside it would upset the iteration.
  std::erase_if(existingGutFlora, [](const Ref<GutFloraBase>& flora) { return !flora; });
  floraUpdated();
}

// --- what is in it

std::vector<const GutFloraResource*> DogGut::GetAllFloraTypes(bool boosted) const {
  std::vector<const GutFloraResource*> types;
  for (const Ref<GutFloraBase>& flora : existingGutFlora)
    if (flora->IsBoosted() == boosted && !std::ranges::count(types, &flora->GetFloraType()))
      types.push_back(&flora->GetFloraType());
  return types;
}

int DogGut::CountOf(const GutFloraResource* species) const {
  // Species are compared by address, not by name or path.
  return int(
      std::ranges::count_if(existingGutFlora, [&](const auto& each) { return &each->GetFloraType() == species; }));
}

bool DogGut::HasEatenTooMuchDirt() const {
  return CountOf(dirtFloraRef) >= maxDirtBeforeBarfing && object->world.random.Chance(barfChance);
}

SaveableDogGut DogGut::Save() const {
  const DogGutsManager& guts = *Global<DogGutsManager>();
  SaveableDogGut record;
  for (const Ref<GutFloraBase>& flora : existingGutFlora) {
    const Pose& pose = flora->object->LocalPose();
    // The pose is relative to the gut, so the record still fits when the gut later gets another
    // slot.
    record.gutFlora.push_back(
        {guts.GetPathForFlora(&flora->GetFloraType()), pose.scale, pose.position, flora->IsBoosted()});
  }
  return record;
}

void DogGut::Load(const SaveableDogGut& record) {
  // The record replaces what is there, including the flora a new gut starts with.
  ClearGut();
  const DogGutsManager& guts = *Global<DogGutsManager>();
  for (const SaveableGutFlora& saved : record.gutFlora) {
    const GutFloraResource* species = guts.GetFloraForPath(saved.path);
    if (!species) continue;
    const float least = species->size * (1 - floraSizeJiggle), most = species->size * (1 + floraSizeJiggle);
    // Fits old records to a species whose size has changed: with limits of 1.8 and 2.2, a saved 3
    // becomes 2.2.
    const float size = std::clamp(saved.localScale.x, least, most);
    // Depth comes from the spawner and not from the record, so all loaded flora lie in one plane.
    const Vector3 place{saved.localPosition.x, saved.localPosition.y, gutFloraSpawnerTransform->LocalPose().position.z};
    SpawnNewGutFlora(species,
                     {.customPos = place, .customScale = Vector3{size, size, size}, .isBoosted = saved.boosted});
  }
}

// --- each frame

void DogGut::EachFrame() {
  CheckEscapedFlora();
  CheckFloraProduction();
}

void DogGut::CheckEscapedFlora() {
  // Depth is left out of the distance. With a radius of 5, a flora at (3, 4) stays, while one at
  // (4, 4), about 5.66 out, goes back to the entrance.
  for (const Ref<GutFloraBase>& flora : existingGutFlora)
    if (const Vector3 place = flora->object->LocalPose().position; Vector2{place.x, place.y}.Length() > gutRadius)
      flora->object->SetPosition(gutFloraSpawnerTransform->Position());
}

void DogGut::CheckFloraProduction() {
  // At any other age the timer stands still.
  if (!brainRef || brainRef->GetCurrentDogAge() != DogAge::ANCIENT) return;
  currentBacillusVitusProductionTimer += FrameSeconds();
  if (currentBacillusVitusProductionTimer < bacillusVitusProductionTime) return;
  currentBacillusVitusProductionTimer = 0;
  SpawnNewGutFlora(bacillusVitusFloraRef);
}
