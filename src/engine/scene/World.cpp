#include "engine/scene/World.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"

World::World() : top(std::make_unique<Object>(*this, "")) {}

World::~World() {
  RemoveAll(Ending::Application);
}

Ref<Object> World::Make(std::string name, Ref<Object> parent) {
  Object* above = parent ? parent.Get() : top.get();
  Object* object = above->children.emplace_back(std::make_unique<Object>(*this, std::move(name))).get();
  object->parent = above;
  object->life = above->life;  // what is made below a parent that is just being removed never begins to live
  return object;
}

Ref<Object> World::Find(std::string_view name) const {
  const auto Search = [&](const auto& Again, const Object& object) -> Object* {
    for (auto& child : object.children) {
      if (child->life != Referable::Life::Here || !child->isActive) continue;
      if (child->name == name) return child.get();
      if (Object* found = Again(Again, *child)) return found;
    }
    return nullptr;
  };
  return Search(Search, *top);
}

// --- services

size_t World::NewServiceIndex() {
  static size_t count = 0;
  return count++;
}

void World::Keep(size_t index, std::unique_ptr<Service> service, int order) {
  if (index >= services.size()) services.resize(index + 1);  // its constructor may have asked for others
  const auto place = std::ranges::upper_bound(serviceOrder, order, {}, &ListedService::order);
  serviceOrder.insert(place, {service.get(), order});
  services[index] = std::move(service);
}

/// Services make calls of the game too, and one mistake must not end it.
void World::TellServices(auto call) {
  for (size_t i = 0; i < serviceOrder.size(); ++i) {  // one may ask for a new one
    Service& service = *serviceOrder[i].service;
    try {
      call(service);
    } catch (const std::exception& problem) {
      std::string_view name = typeid(service).name();
      name.remove_prefix(name.find_first_not_of("0123456789"));  // the compiler puts its length before it
      Log::Error("The service " + std::string(name) + ": " + problem.what());
    }
  }
}

// --- scenes

void World::LoadScene(const std::string& name) {
  if (IsLoadingScene()) return Log::Error("Scene \"" + name + "\" was asked for while another one is loading.");
  nextScene = name;
  toRead = {"scenes/" + name};
  alreadyRead = 0;
}

/// Reads some of the files that the next scene needs, so that no frame waits for all of them.
void World::PrepareScene() {
  static constexpr size_t filesAFrame = 8;
  const auto Gather = [&](const auto& Again, const Data& data) -> void {
    if (data.name == "copyOf" && !std::ranges::count(toRead, data.text)) toRead.push_back(data.text);
    for (const Data& item : data.items) Again(Again, item);
  };
  for (size_t i = 0; i < filesAFrame && alreadyRead < toRead.size(); ++i)
    if (const Data* data = Resources::Json(toRead[alreadyRead++])) Gather(Gather, *data);
}

void World::RemoveAll(Ending why) {
  ending = why;
  for (const Ref<Object>& object : top->Children())
    if (why == Ending::Application || !object->isKept) object->Remove();
  BuryRemoved();
  ending = why == Ending::Application ? why : Ending::None;
}

// --- the loop

void World::Tick(float realSeconds) {
  clock.realFrame = realSeconds;
  clock.frame = realSeconds * clock.scale;
  clock.realNow += clock.realFrame;
  clock.now += clock.frame;
  clock.sceneNow += clock.frame;
  ++clock.frameNumber;

  if (IsLoadingScene()) {
    if (alreadyRead == toRead.size()) ChangeScene();
    else PrepareScene();
  }
  TellServices([](Service& service) { service.BeforeFrame(); });
  BeginNewcomers();
  while (clock.IsStepDue()) Step();
  TellServices([](Service& service) { service.StepsDone(); });
  CallEach(eachFrame, &Component::EachFrame);
  ResumeRoutines(Wait::Until::NextFrame);
  MakeDueCalls();
  BeginNewcomers();  // nothing is drawn before it has begun
  CallEach(afterFrame, &Component::AfterFrame);
  BeginNewcomers();
  TellServices([](Service& service) { service.AfterFrame(); });
  BuryRemoved();
  TellServices([](Service& service) { service.Draw(); });
  ResumeRoutines(Wait::Until::EndOfFrame);
  BuryRemoved();
  FreeMemory();
}

void World::Step() {
  clock.steps += clock.step;
  ++clock.stepNumber;
  CallEach(eachStep, &Component::EachStep);
  TellServices([&](Service& service) { service.Step(clock.step); });
  ResumeRoutines(Wait::Until::NextStep);
}

void World::BeginNewcomers() {
  const auto IsEarlier = [](const Component* a, const Component* b) { return a->schedule.order < b->schedule.order; };
  while (!newcomers.empty()) {  // beginning may bring more of them
    std::vector<Component*> batch = std::exchange(newcomers, {}), joining;
    std::ranges::stable_sort(batch, IsEarlier);
    for (Component* component : batch) {
      component->isListed = component->isActive && component->life == Referable::Life::Here;
      if (!component->isListed) continue;
      joining.push_back(component);
      if (!std::exchange(component->hasBegun, true)) CallOne(*component, &Component::Begin);
    }
    const auto Join = [&](std::vector<Component*>& list, bool Component::Schedule::*isWanted) {
      const size_t old = list.size();
      std::ranges::copy_if(joining, std::back_inserter(list), [&](auto* c) { return c->schedule.*isWanted; });
      std::inplace_merge(list.begin(), list.begin() + old, list.end(), IsEarlier);
    };
    Join(eachStep, &Component::Schedule::step);
    Join(eachFrame, &Component::Schedule::frame);
    Join(afterFrame, &Component::Schedule::after);
  }
}

void World::CallEach(const std::vector<Component*>& list, Call call) {
  for (Component* component : list)
    if (component->isActive && component->life == Referable::Life::Here) CallOne(*component, call);
}

/// One component's mistake must not end the frame for all others.
void World::CallOne(Component& component, Call call) {
  try {
    (component.*call)();
  } catch (const std::exception& problem) {
    Report(component, problem);
  }
}

void World::Report(const Component& component, const std::exception& problem) {
  const ComponentClass* kind = ComponentClass::Of(component);
  Log::Error((kind ? kind->name : "A component") + " on \"" + component.object->name + "\": " + problem.what());
}

void World::Quit() {
  for (Component* component : top->ComponentsBelow())
    if (component->isCreated) CallOne(*component, &Component::Quitting);
  RemoveAll(Ending::Application);
}

// --- removal

void World::BuryRemoved() {
  while (!removedObjects.empty() || !removedComponents.empty()) {  // a farewell may remove more
    const auto objects = std::exchange(removedObjects, {});
    const auto parts = std::exchange(removedComponents, {});
    std::vector<Component*> leaving;
    for (const Ref<Component>& part : parts) leaving.push_back(&*part);
    for (const Ref<Object>& object : objects)
      for (Component* component : object->ComponentsBelow()) leaving.push_back(component);

    for (const Ref<Object>& object : objects) object->MarkLife(Referable::Life::Farewell);
    for (const Ref<Component>& part : parts) part->life = Referable::Life::Farewell;
    SayFarewell(leaving);
    for (const Ref<Component>& part : parts) {
      auto& siblings = part->object->components;
      const auto self = std::ranges::find(siblings, &*part, &std::unique_ptr<Component>::get);
      part->life = Referable::Life::Gone;
      graves.push_back(std::move(*self));
      siblings.erase(self);
    }
    for (const Ref<Object>& object : objects)
      if (object->life != Referable::Life::Gone) {  // it may have gone with its parent
        object->MarkLife(Referable::Life::Gone);
        graves.push_back(object->Release());
      }
  }
}

void World::SayFarewell(const std::vector<Component*>& components) {
  for (size_t i = 0; i < routines.size(); ++i)
    if (routines[i]->owner->life == Referable::Life::Farewell) routines[i]->Stop();
  for (Component* component : components)
    if (std::exchange(component->isActive, false)) CallOne(*component, &Component::Disabled);
  for (Component* component : components)
    if (std::exchange(component->isCreated, false)) CallOne(*component, &Component::Removed);
}

void World::FreeMemory() {
  std::erase_if(routines, [](auto& routine) { return !Ref<RunningRoutine>(routine.get()); });
  if (graves.empty()) return;
  for (auto* list : {&newcomers, &eachStep, &eachFrame, &afterFrame})
    std::erase_if(*list, [](Component* component) { return component->life == Referable::Life::Gone; });
  graves.clear();
}

// --- routines

void World::ResumeRoutines(Wait::Until moment) {
  const size_t count = routines.size();  // one that starts now waits for a later moment
  for (size_t i = 0; i < count; ++i) {
    RunningRoutine& routine = *routines[i];
    const bool isLater = clock.frameNumber > routine.sinceFrame;
    const bool isFrame = moment == Wait::Until::NextFrame && isLater;
    bool isDue = false;
    switch (routine.wait.until) {
      case Wait::Until::NextFrame: isDue = isFrame; break;
      case Wait::Until::Time: isDue = isFrame && clock.now > routine.due; break;
      case Wait::Until::RealTime: isDue = isFrame && clock.realNow > routine.due; break;
      case Wait::Until::NextStep:
      case Wait::Until::EndOfFrame: isDue = moment == routine.wait.until; break;
      case Wait::Until::Ended: isDue = !routine.wait.other; break;
    }
    if (isDue && routine.owner && routine.owner->object->IsActive()) routine.Resume();
  }
}

void World::MakeDueCalls() {
  const auto isDue = [&](const PlannedCall& planned) { return planned.due < clock.now; };
  if (std::ranges::none_of(plannedCalls, isDue)) return;
  const auto later = std::ranges::stable_partition(plannedCalls, isDue).begin();
  std::vector<PlannedCall> due(std::move_iterator(plannedCalls.begin()), std::move_iterator(later));
  plannedCalls.erase(plannedCalls.begin(), later);  // a call may plan others
  std::ranges::stable_sort(due, {}, &PlannedCall::due);
  for (const PlannedCall& planned : due) try {
      if (planned.owner) planned.call();
    } catch (const std::exception& problem) {
      Report(*planned.owner, problem);
    }
}
