#include "core/objects/ObjectConnectionsManager.h"

#include "core/objects/ObjectID.h"

// --- links

std::vector<uint64_t> ObjectConnectionsManager::Links::Side(const Lists& lists, uint64_t id) {
  const auto found = lists.find(id);
  return found != lists.end() ? found->second : std::vector<uint64_t>();
}

bool ObjectConnectionsManager::Links::Has(uint64_t from, uint64_t to) const {
  return std::ranges::count(From(from), to) > 0;
}

void ObjectConnectionsManager::Links::Add(uint64_t from, uint64_t to) {
  forth[from].push_back(to);
  back[to].push_back(from);
}

void ObjectConnectionsManager::Links::Remove(uint64_t from, uint64_t to) {
  const auto Erase = [](Lists& lists, uint64_t key, uint64_t value) {
    if (std::erase(lists[key], value); lists[key].empty()) lists.erase(key);
  };
  Erase(forth, from, to);
  Erase(back, to, from);
}

// --- reports

static std::optional<uint64_t> IdOf(const Ref<Object>& obj) {
  const Ref<ObjectID> id = obj ? obj->Get<ObjectID>() : nullptr;
  return id && id->HasUID() ? std::optional(id->GetUID()) : std::nullopt;
}

/// Calls `act` with both ids, if there are two.
static void WithIds(const Ref<Object>& first, const Ref<Object>& second, const auto& act) {
  const std::optional<uint64_t> one = IdOf(first), other = IdOf(second);
  if (one && other) act(*one, *other);
}

void ObjectConnectionsManager::OnObjectGrabbedByDog(Ref<Object> dog, Ref<Object> obj) {
  WithIds(dog, obj, [](uint64_t dogID, uint64_t objID) {
    if (!grabbed.Has(dogID, objID)) return grabbed.Add(dogID, objID);
    Log::Error("Dog: " + std::to_string(dogID) + " attempting to double-grab object: " + std::to_string(objID));
  });
}

void ObjectConnectionsManager::Drop(uint64_t dog, uint64_t obj) {
  if (grabbed.Has(dog, obj)) return grabbed.Remove(dog, obj);
  Log::Error("Dog: " + std::to_string(dog) + " attempting to drop object: " + std::to_string(obj) +
             " but it doesn't seem to be recorded as grabbed.");
}

void ObjectConnectionsManager::OnObjectDroppedByDog(Ref<Object> dog, Ref<Object> obj) {
  WithIds(dog, obj, Drop);
}

bool ObjectConnectionsManager::IsObjectGrabbedByAnyDog(Ref<Object> obj) {
  const std::optional<uint64_t> id = IdOf(obj);
  return id && !grabbed.To(*id).empty();
}

bool ObjectConnectionsManager::IsObjectGrabbedByDog(Ref<Object> dog, Ref<Object> obj) {
  const std::optional<uint64_t> dogID = IdOf(dog), objID = IdOf(obj);
  return dogID && objID && grabbed.Has(*dogID, *objID);
}

void ObjectConnectionsManager::OnObjectConsumedByGhost(Ref<Object> dog, Ref<Object> obj) {
  WithIds(dog, obj, [](uint64_t dogID, uint64_t objID) {
    if (consumed.From(dogID).empty() && consumed.To(objID).empty()) return consumed.Add(dogID, objID);
    Log::Error("Dog: " + std::to_string(dogID) + " attempting to double-consume object: " + std::to_string(objID));
  });
}

void ObjectConnectionsManager::Release(uint64_t dog, uint64_t obj) {
  if (consumed.Has(dog, obj)) consumed.Remove(dog, obj);
}

void ObjectConnectionsManager::OnConsumedObjectDroppedByGhost(Ref<Object> dog, Ref<Object> obj) {
  WithIds(dog, obj, Release);
}

std::optional<uint64_t> ObjectConnectionsManager::GhostWith(Ref<Object> obj) {
  const std::optional<uint64_t> id = IdOf(obj);
  const std::vector<uint64_t> ghosts = id ? consumed.To(*id) : std::vector<uint64_t>();
  return ghosts.empty() ? std::nullopt : std::optional(ghosts[0]);
}

void ObjectConnectionsManager::OnCocoonAttachedToObject(Ref<Object> cocoon, Ref<Object> obj) {
  WithIds(cocoon, obj, [](uint64_t cocoonID, uint64_t objID) {
    if (!attached.Has(cocoonID, objID)) return attached.Add(cocoonID, objID);
    Log::Error("Attempting to double-attach cocoon " + std::to_string(cocoonID) +
               " to object: " + std::to_string(objID));
  });
}

void ObjectConnectionsManager::Disattach(uint64_t cocoon, uint64_t obj) {
  if (attached.Has(cocoon, obj)) return attached.Remove(cocoon, obj);
  Log::Error("Attempting to unattach cocoon: " + std::to_string(cocoon) + " from object: " + std::to_string(obj) +
             " but it doesn't seem to be recorded as attached.");
}

void ObjectConnectionsManager::OnCocoonDisattachedFromObject(Ref<Object> cocoon, Ref<Object> obj) {
  WithIds(cocoon, obj, Disattach);
}

void ObjectConnectionsManager::OnObjectDestroyed(Ref<Object> obj) {
  const std::optional<uint64_t> key = IdOf(obj);
  if (!key) return;
  for (uint64_t held : grabbed.From(*key)) Drop(*key, held);
  for (uint64_t dog : grabbed.To(*key)) Drop(dog, *key);
  for (uint64_t swallowed : consumed.From(*key)) Release(*key, swallowed);
  for (uint64_t ghost : consumed.To(*key)) Release(ghost, *key);
  for (uint64_t anchor : attached.From(*key)) Disattach(*key, anchor);
  for (uint64_t cocoon : attached.To(*key)) Disattach(cocoon, *key);
}
