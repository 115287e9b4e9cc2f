#pragma once
#include <array>

#include "engine/physics/ColliderCore.h"
#include "engine/physics/Contact.h"

/// Finds out what touches what and what is inside of which trigger, and tells the objects after each step.
class Touches {
 public:
  /// Two colliders by their numbers, the lower one first: the order in which things are told is the same in every run.
  using Key = std::pair<uint32_t, uint32_t>;
  enum class State { New, Lasting, Ended };

  struct Pair {
    Key key;
    Ref<Collider> a, b;
    Ref<Body> bodyOfA, bodyOfB;  // once it has ended
    bool isTrigger = false;
    State state = State::New;
    bool isSeen = false;                            // in this step
    bool isResting = false;                         // both sides sleep
    btVector3 impulse{0, 0, 0}, velocity{0, 0, 0};  // of a
    std::array<ContactPoint, 4> points;             // normals as a sees them
    int pointCount = 0;
  };

  explicit Touches(Simulation& simulation) : simulation(simulation) {}

  /// After each solve: notes who touched and how hard.
  void NoteContacts(btDispatcher& dispatcher);
  /// After each step.
  void Tell();

  /// Ends all that a collider takes part in, because it is being switched off. Those concerned are to be told when that
  /// is done: they may do anything, even switch it on again.
  std::vector<Pair> Forget(Collider& collider);
  static void Tell(const std::vector<Pair>& pairs);

  void AddTrigger(ColliderCore& trigger);
  void FollowTrigger(ColliderCore& trigger);
  void RemoveTrigger(ColliderCore& trigger);

 private:
  Pair& Find(Collider& a, Collider& b, bool isTrigger);
  void NoteContact(const btPersistentManifold& manifold);
  void FindInTriggers();
  void LookInside(ColliderCore& trigger, const btCollisionObject& object);
  void LookInside(ColliderCore& trigger, const btCollisionShape& shape, const btTransform& place);
  static void Tell(const Pair& pair);

  Simulation& simulation;
  int step = 1;
  btDbvt triggerTree;       // each leaf has its ColliderCore
  std::vector<Pair> pairs;  // sorted by key
  std::vector<Pair> told;   // a copy, since those who are told may change everything
};
