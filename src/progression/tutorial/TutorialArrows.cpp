#include "progression/tutorial/TutorialArrows.h"

#include "breeding/eggs/Incubator.h"
#include "core/space/BoundingBoxComponent.h"
#include "engine/scene/Scene.h"
#include "player/ring/ObjectIndicatorController.h"
#include "progression/tutorial/TutorialObjects.h"

static Vector3 ArrowPlaceOver(Object& machine) {
  static constexpr float clearance = 5;
  const auto box = machine.Get<BoundingBoxComponent>();
  if (!box) return machine.Position() + Vector3{0, clearance, 0};
  return box->GetBoxCenter() + Vector3{0, box->GetBoxSize().y + clearance, 0};
}

/// An incubator with an egg in it tells by itself what comes next, at the arrow's place.
static bool HasItsOwnSign(const Object& machine) {
  const auto incubator = machine.Get<Incubator>();
  return incubator && incubator->IsCurrentlyIncubatingEgg();
}

void TutorialArrows::PointAtMachines(const std::vector<Ref<Object>>& machines) {
  for (auto* list : {&worldArrows, &foodWithArrows})
    std::erase_if(*list, [](const Ref<Object>& each) { return !each; });
  for (const Ref<Object>& machine : machines) {
    if (std::ranges::count(worldArrows, machine, [](const Ref<Object>& arrow) { return arrow->Parent(); })) continue;
    worldArrows.push_back(machine->world.Make(objects.tutorialArrow3D, ArrowPlaceOver(*machine)));
    worldArrows.back()->AttachTo(machine);
  }
  for (const Ref<Object>& arrow : worldArrows)
    arrow->Activate(foodWithArrows.empty() && !HasItsOwnSign(*arrow->Parent()));
}

void TutorialArrows::PointAtFood(Ref<Object> food) {
  const Ref<ObjectIndicatorController> indicator = food->GetOrAdd<ObjectIndicatorController>();
  indicator->EnableTutorialArrow(objects.tutorialArrowBillboard);
  foodWithArrows.push_back(food);
}

void TutorialArrows::DestroyAllArrows() {
  for (const Ref<Object>& arrow : std::exchange(worldArrows, {}))
    if (arrow) arrow->Remove();
  for (const Ref<Object>& food : std::exchange(foodWithArrows, {}))
    if (food) food->Get<ObjectIndicatorController>()->DisableTutorialArrow();
}
