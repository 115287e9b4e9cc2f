#include "engine/physics/Physics.h"

#include "engine/physics/Simulation.h"
#include "engine/scene/World.h"

Physics::Physics(World& world) : world(world), simulation(std::make_unique<Simulation>(*this)) {
  std::ranges::fill(meeting, ~0u);
}
Physics::~Physics() = default;

void Physics::LetMeet(int layer, int other, bool meet) {
  const auto Set = [&](int a, int b) { meeting[a] = meet ? meeting[a] | 1u << b : meeting[a] & ~(1u << b); };
  Set(layer, other);
  Set(other, layer);
}

bool Physics::DoesIgnore(const Collider& a, const Collider& b) const {
  return ColliderCore::Of(a).Ignores(b);
}

void Physics::Ignore(Collider& a, Collider& b, bool ignore) {
  if (&a == &b || ignore == DoesIgnore(a, b)) return;
  const auto Set = [&](const Collider& one, const Collider& other) {
    auto& ignored = ColliderCore::Of(one).ignored;
    if (!ignore) ColliderCore::Of(one).family = 0;
    const auto place = std::ranges::lower_bound(ignored, &other);
    if (ignore) ignored.insert(place, &other);
    else ignored.erase(place);
    simulation->ForgetPairs(ColliderCore::Of(one));
  };
  Set(a, b);
  Set(b, a);
}

void Physics::IgnoreEachOther(std::span<const Ref<Collider>> colliders) {
  std::vector<const Collider*> all;
  for (const Ref<Collider>& collider : colliders) all.push_back(collider.Get());
  std::ranges::sort(all);
  static uint32_t lastFamily = 0;
  ++lastFamily;
  for (const Collider* collider : all) {
    ColliderCore& core = ColliderCore::Of(*collider);
    core.family = lastFamily;
    std::vector<const Collider*> joined;
    std::ranges::set_union(core.ignored, all, std::back_inserter(joined));
    std::erase(joined, collider);
    core.ignored = std::move(joined);
    simulation->ForgetPairs(core);
  }
}

void Physics::BeforeFrame() {
  simulation->Settle();
  if (world.clock.IsStepDue()) simulation->GivePoses(1);
}

void Physics::Step(float seconds) {
  simulation->Step(seconds);
}

void Physics::StepsDone() {
  simulation->Settle();
  simulation->GivePoses(world.clock.BetweenSteps());
}
