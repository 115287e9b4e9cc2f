#include "engine/scene/Object.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Log.h"
#include "engine/scene/World.h"

static uint32_t lastNumber = 0;

Object::Object(World& world, std::string name) : name(std::move(name)), world(world), number(++lastNumber) {}

// --- where it is

const Pose& Object::WorldPose() const {
  if (isStale) {
    cached = parent ? parent->WorldPose().Outward(local) : local;
    isStale = false;
  }
  return cached;
}

void Object::SetLocalPose(const Pose& pose) {
  const auto& [p, r, s] = pose;
  if (!std::isfinite(p.x + p.y + p.z + r.x + r.y + r.z + r.w + s.x + s.y + s.z))
    return Log::Error("\"" + name + "\" was to be put to a place that is not a number. It stays where it is.");
  local = pose;
  MarkMoved();
}

void Object::SetWorldPose(const Pose& pose) {
  SetLocalPose(parent ? parent->WorldPose().Inward(pose) : pose);
}
void Object::SetPosition(Vector3 position) {
  SetLocalPosition(parent ? parent->WorldPose().Inward(position) : position);
}
void Object::SetRotation(Quaternion rotation) {
  SetLocalRotation(parent ? parent->Rotation().Inverse() * rotation : rotation);
}
void Object::SetLocalPosition(Vector3 position) {
  SetLocalPose({position, local.rotation, local.scale});
}
void Object::SetLocalRotation(Quaternion rotation) {
  SetLocalPose({local.position, rotation, local.scale});
}
void Object::SetLocalScale(Vector3 scale) {
  SetLocalPose({local.position, local.rotation, scale});
}

void Object::MarkMoved() {
  if (isStale) return;
  isStale = true;
  if (moveList) moveList->push_back(this);
  for (auto& child : children) child->MarkMoved();
}

// --- the tree

Ref<Object> Object::Parent() const {
  return parent && parent->parent ? parent : nullptr;
}

Object& Object::Root() {
  return Parent() ? parent->Root() : *this;
}

std::vector<Ref<Object>> Object::Children() const {
  std::vector<Ref<Object>> all;
  for (auto& child : children)
    if (child->life == life) all.push_back(child.get());
  return all;
}

size_t Object::ChildCount() const {
  return std::ranges::count_if(children, [&](auto& child) { return child->life == life; });
}

Ref<Object> Object::Child(size_t index) const {
  for (auto& child : children)
    if (child->life == life && index-- == 0) return child.get();
  return nullptr;
}

size_t Object::Index() const {
  size_t index = 0;
  for (auto& sibling : parent->children) {
    if (sibling.get() == this) break;
    index += sibling->life == life;
  }
  return index;
}

void Object::MoveTo(size_t index) {
  std::unique_ptr<Object> self = Release();
  auto& siblings = parent->children;
  auto place = siblings.begin();
  for (; place != siblings.end(); ++place)
    if ((*place)->life == life && index-- == 0) break;
  siblings.insert(place, std::move(self));
}

Ref<Object> Object::Find(std::string_view path) const {
  if (path.empty() || path == ".") return const_cast<Object*>(this);
  const size_t end = path.find('/');
  std::string_view wanted = path.substr(0, end);
  if (wanted == "..") return parent ? parent->Find(end == path.npos ? "" : path.substr(end + 1)) : nullptr;
  size_t count = 0;  // of equal names to pass
  const size_t mark = wanted.rfind('#');
  if (mark != wanted.npos)
    if (const auto read = std::from_chars(wanted.data() + mark + 1, wanted.data() + wanted.size(), count);
        read.ec == std::errc())
      wanted = wanted.substr(0, mark);
  for (auto& child : children)
    if (child->life == life && child->name == wanted && count-- == 0)
      return child->Find(end == path.npos ? "" : path.substr(end + 1));
  return nullptr;
}

Ref<Object> Object::FindBelow(std::string_view wanted) const {
  if (name == wanted) return const_cast<Object*>(this);
  for (auto& child : children)
    if (child->life == life)
      if (Ref<Object> found = child->FindBelow(wanted)) return found;
  return nullptr;
}

std::string Object::PathFrom(const Object& top) const {
  if (this == &top) return ".";
  if (!parent) return "";
  size_t count = 0;
  for (auto& sibling : parent->children) {
    if (sibling.get() == this) break;
    count += sibling->life == life && sibling->name == name;
  }
  const std::string own = count ? name + "#" + std::to_string(count) : name;
  if (parent == &top) return own;
  const std::string above = parent->PathFrom(top);
  return above.empty() ? "" : above + "/" + own;
}

void Object::AttachTo(Ref<Object> newParent, Keep keep) {
  Object* target = newParent ? newParent.Get() : world.top.get();
  if (target == parent) return;
  for (Object* above = target; above; above = above->parent)
    if (above == this) return Log::Error("\"" + name + "\" cannot hang below itself.");
  if ((life == Life::Farewell) != (target->life == Life::Farewell))
    return Log::Error("\"" + name + "\" cannot change its parent while either is being removed.");
  const Pose before = WorldPose();
  target->children.push_back(Release());
  parent = target;
  if (keep == Keep::WorldPose) SetWorldPose(before);
  else MarkMoved();
  // A part that is taken out of a removed object stays.
  if (life == Life::Leaving && !std::ranges::count(world.removedObjects, Ref<Object>(this))) MarkLife(target->life);
  Refresh();
}

std::unique_ptr<Object> Object::Release() {
  MarkChanged();
  const auto self = std::ranges::find(parent->children, this, &std::unique_ptr<Object>::get);
  std::unique_ptr<Object> released = std::move(*self);
  parent->children.erase(self);
  return released;
}

std::vector<Component*> Object::ComponentsBelow() const {
  std::vector<Component*> all;
  const auto Gather = [&](const auto& Again, const Object& object) -> void {
    for (auto& component : object.components) all.push_back(component.get());
    for (auto& child : object.children) Again(Again, *child);
  };
  Gather(Gather, *this);
  return all;
}

void Object::Activate(bool on) {
  if (isActive == on) return;
  isActive = on;
  Refresh();
}

void Object::MarkChanged() {
  for (Object* object = this; object; object = object->parent) ++object->treeVersion;
}

void Object::Refresh() {
  MarkChanged();
  const std::vector<Component*> all = ComponentsBelow();
  for (Component* component : all)
    if (!component->isCreated && component->life == Life::Here && component->object->IsActive()) {
      component->isCreated = true;
      World::CallOne(*component, &Component::Created);
    }
  for (Component* component : all) {
    const bool shouldBeActive = component->isEnabled && component->object->IsActive();
    if (component->isActive == shouldBeActive || component->life != Life::Here) continue;
    component->isActive = shouldBeActive;
    World::CallOne(*component, shouldBeActive ? &Component::Enabled : &Component::Disabled);
    if (!component->isListed && component->isActive) {
      component->isListed = true;
      world.newcomers.push_back(component);
    }
  }
}

void Object::Remove() {
  if (life != Life::Here) return;
  MarkChanged();
  MarkLife(Life::Leaving);
  world.removedObjects.push_back(this);
}

void Object::RemoveNow() {
  if (life == Life::Farewell || life == Life::Gone) return;
  MarkLife(Life::Farewell);
  world.SayFarewell(ComponentsBelow());
  MarkLife(Life::Gone);
  world.graves.push_back(Release());
}

void Object::MarkLife(Life newLife) {
  if (life != Life::Gone) life = newLife;
  for (auto& component : components)
    if (component->life != Life::Gone) component->life = newLife;
  for (auto& child : children) child->MarkLife(newLife);
}

bool Object::Uses(Component::PointerUse use) const {
  return std::ranges::any_of(components,
                             [&](auto& component) { return component->IsActive() && component->Uses(use); });
}

Component* Object::Put(std::unique_ptr<Component> component) {
  component->object = this;
  if (life == Life::Farewell) component->life = life;  // too late: it goes with the object and gets no calls
  return components.emplace_back(std::move(component)).get();
}
