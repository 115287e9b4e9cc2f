#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <vector>

/// Anything that can vanish while others still refer to it: objects, components, running routines.
class Referable {
 public:
  Referable();
  virtual ~Referable();
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;

  /// Removal takes a frame to its end. Leaving: references test false already. Farewell: the last calls run, in which
  /// the parts of an object can refer to each other as before. Gone: only the memory is left, until the frame ends.
  enum class Life : uint8_t { Here, Leaving, Farewell, Gone };
  /// It is being told that it is removed, and can no longer be moved in the tree.
  bool IsSayingFarewell() const { return life == Life::Farewell; }

 protected:
  Life life = Life::Here;

 private:
  template <class>
  friend class Ref;
  struct Slot {
    Referable* target;
    uint32_t generation;  // grows each time the slot changes hands
  };
  static inline std::vector<Slot> slots{{nullptr, 0}};  // slot 0 is "none"
  static inline std::vector<uint32_t> freeSlots;
  uint32_t slot;
};

/// A reference that never dangles: it tests false from the line that removes its target.
/// Keep a Ref in every field, list and routine; a plain pointer is for the length of one call.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : Ref(static_cast<Referable*>(target), 0) {}
  template <class Derived>
  Ref(const Ref<Derived>& other) requires std::derived_from<Derived, T> : slot(other.slot),
                                                                          generation(other.generation) {}

  explicit operator bool() const {
    const Referable* target = Target();
    return target && (target->life == Referable::Life::Here || target->life == Referable::Life::Farewell);
  }

  /// The target may be used until the end of the frame that removes it; after that this throws.
  T* operator->() const {
    if (Referable* target = Target()) return static_cast<T*>(target);
    throw std::runtime_error("Something that is missing or gone was used.");
  }
  T& operator*() const { return *operator->(); }

  /// The target as a plain pointer, null when it is missing.
  T* Get() const { return *this ? static_cast<T*>(Target()) : nullptr; }

  bool operator==(const Ref&) const = default;
  auto operator<=>(const Ref&) const = default;

 private:
  template <class>
  friend class Ref;
  Ref(Referable* target, int) {
    if (target) {
      slot = target->slot;
      generation = Referable::slots[slot].generation;
    }
  }
  Referable* Target() const {
    const Referable::Slot& entry = Referable::slots[slot];
    return entry.generation == generation ? entry.target : nullptr;
  }

  uint32_t slot = 0;
  uint32_t generation = 0;
};
