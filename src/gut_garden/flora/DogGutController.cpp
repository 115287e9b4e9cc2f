/*
 * Ties a dog to its gut: OnCreate makes the gut, gives it a slot, assigns the dog and adds the
 * first flora. After that, calls are handed on to gutRef, and without one they do nothing or give
 * an empty answer. Only the record is kept on this side.
 */
#include "gut_garden/flora/DogGutController.h"

#include "core/objects/ObjectID.h"
#include "core/util/ListUtil.h"
#include "engine/scene/Scene.h"
#include "gut_garden/flora/DogGut.h"
#include "gut_garden/flora/DogGutsManager.h"

COMPONENT(DogGutController)

void DogGutController::OnCreate(const std::vector<std::string>& customFloraPool) {
  const auto guts = GlobalIfAny<DogGutsManager>();
  // A second call changes nothing.
  if (gutRef || !guts) return;
  gutRef = object->world.Make(gutBlueprint)->Get<DogGut>();
  guts->AddNewGut(*gutRef->object);
  gutRef->AssignDog(*object);
  for (int i = 0; i < startingGutFlora; ++i) {
    // A drawn path that names no species gives the usual one.
    const auto* inherited = guts->GetFloraForPath(ListUtil::GetRandomElement(customFloraPool, object->world.random));
    gutRef->SpawnNewGutFlora(inherited ? inherited : startingGutFloraType);
  }
}

void DogGutController::Removed() {
  if (!gutRef) return;
  // A dog that leaves the home is put into storage only now, and takes its flora along.
  if (object->world.CurrentEnding() == Ending::None) recordWithoutGut = gutRef->Save();
  gutRef->object->Remove();
}

void DogGutController::SpawnNewGutFlora(const GutFloraResource* species, Ref<Component> food, bool isBoosted) {
  if (!gutRef) return;
  // Food without an ObjectID above it still counts as a bite, but no food is reported for it.
  const Ref<ObjectID> id = food ? food->object->GetAbove<ObjectID>() : nullptr;
  gutRef->SpawnNewGutFlora(species, {.food = id ? id->item : nullptr, .isBitten = true, .isBoosted = isBoosted});
}

void DogGutController::Purge(float purgeModifier) {
  if (gutRef) gutRef->Purge(purgeModifier);
}

int DogGutController::GetScaphCount() const {
  return gutRef ? gutRef->GetScaphCount() : 0;
}

bool DogGutController::HasEatenTooMuchDirt() const {
  return gutRef && gutRef->HasEatenTooMuchDirt();
}

std::vector<const GutFloraResource*> DogGutController::GetAllFloraTypes(bool boosted) const {
  return gutRef ? gutRef->GetAllFloraTypes(boosted) : std::vector<const GutFloraResource*>();
}

SaveableDogGut DogGutController::Save() const {
  return gutRef ? gutRef->Save() : recordWithoutGut;
}

void DogGutController::Load(const SaveableDogGut& record) {
  // OnCreate does not look at recordWithoutGut, so a record meant for the gut must be loaded after
  // it.
  if (gutRef) gutRef->Load(record);
  else recordWithoutGut = record;
}
