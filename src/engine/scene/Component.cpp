#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"

uint16_t Component::NewKind() {
  static uint16_t last = 0;
  return ++last;
}

Component::~Component() = default;

void Component::Enable(bool on) {
  if (isEnabled == on) return;
  isEnabled = on;
  object->Refresh();
}

void Component::Remove() {
  if (life != Life::Here) return;
  life = Life::Leaving;
  object->MarkChanged();
  object->world.removedComponents.push_back(this);
}

Running Component::Run(Routine routine) {
  if (!object->IsActive() || life != Life::Here) {
    Log::Warning("\"" + object->name + "\" is not active; its routine was not started.");
    return {};
  }
  auto& routines = object->world.routines;
  RunningRoutine& started = *routines.emplace_back(std::make_unique<RunningRoutine>(*this, std::move(routine)));
  started.Resume();
  return Running(&started);
}

void Component::CallIn(float seconds, Callback call) {
  object->world.plannedCalls.push_back({object->world.clock.now + seconds - 1e-5, this, std::move(call)});
}

Ref<Object> Component::Make(const Template& recipe, Vector3 position) {
  return object->world.Make(recipe, position);
}
float Component::FrameSeconds() const {
  return object->world.clock.frame;
}
float Component::StepSeconds() const {
  return object->world.clock.step;
}
