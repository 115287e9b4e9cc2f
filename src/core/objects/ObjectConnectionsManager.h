#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "engine/scene/Object.h"

/// Which objects hang together: what dogs hold in their mouths, what ghosts have swallowed, and what cocoons hang from.
/// Mouths, ghosts and cocoons report here. When an object is put elsewhere, what it carries comes along, and what holds
/// on to it lets go.
class ObjectConnectionsManager {
 public:
  // --- reports. One that contradicts what is known is logged and changes nothing.

  static void OnObjectGrabbedByDog(Ref<Object> dog, Ref<Object> obj);
  static void OnObjectDroppedByDog(Ref<Object> dog, Ref<Object> obj);
  static void OnObjectConsumedByGhost(Ref<Object> dog, Ref<Object> obj);
  static void OnConsumedObjectDroppedByGhost(Ref<Object> dog, Ref<Object> obj);
  static void OnCocoonAttachedToObject(Ref<Object> cocoon, Ref<Object> obj);
  static void OnCocoonDisattachedFromObject(Ref<Object> cocoon, Ref<Object> obj);

  /// The object's id has left the registry.
  static void OnObjectDestroyed(Ref<Object> obj);

  /// Whoever has put an object elsewhere at once, or is about to, tells so.
  static void OnObjectTeleported(Ref<Object> obj, Vector3 movement);

  // --- questions

  static bool IsObjectConsumedByAnyGhost(Ref<Object> obj) { return GhostWith(obj).has_value(); }
  static std::optional<uint64_t> GhostWith(Ref<Object> obj);
  static bool IsObjectGrabbedByDog(Ref<Object> dog, Ref<Object> obj);
  static bool IsObjectGrabbedByAnyDog(Ref<Object> obj);

 private:
  /// Pairs of ids that can be looked up from both sides.
  class Links {
   public:
    bool Has(uint64_t from, uint64_t to) const;
    void Add(uint64_t from, uint64_t to);
    void Remove(uint64_t from, uint64_t to);
    // Copies, so that links may be released on the way.
    std::vector<uint64_t> From(uint64_t id) const { return Side(forth, id); }
    std::vector<uint64_t> To(uint64_t id) const { return Side(back, id); }

   private:
    using Lists = std::map<uint64_t, std::vector<uint64_t>>;
    static std::vector<uint64_t> Side(const Lists& lists, uint64_t id);
    Lists forth, back;
  };

  static void Teleport(Ref<Object> obj, Vector3 movement, std::vector<uint64_t>& processed);
  static void LetGoOf(uint64_t key, const std::vector<uint64_t>& processed);
  static void TakeAlong(Object& dog, uint64_t key, Vector3 movement, std::vector<uint64_t>& processed);

  static void Drop(uint64_t dog, uint64_t obj);
  static void Release(uint64_t dog, uint64_t obj);
  static void Disattach(uint64_t cocoon, uint64_t obj);

  static inline Links grabbed;   // from dogs to what they hold
  static inline Links consumed;  // from ghosts to the one thing that they have swallowed
  static inline Links attached;  // from cocoons to what they hang from
};
