#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

enum class Keep { WorldPose, LocalPose };
enum class Include { Active, All };

/// Something in the world: a named place in the tree that carries components and other objects.
class Object : public Referable {
 public:
  Object(World& world, std::string name);

  std::string name;
  std::string tag;
  int layer = 0;  // 0 to 31
  World& world;
  const uint32_t number;  // differs from that of every other object of this run

  // --- Where it is. Numbers that are not finite are refused and logged, so that no object is ever lost.

  Vector3 Position() const { return WorldPose().position; }
  Quaternion Rotation() const { return WorldPose().rotation; }
  /// Its size in the world, all parents included.
  Vector3 Scale() const { return WorldPose().scale; }
  void SetPosition(Vector3 position);
  void SetRotation(Quaternion rotation);
  void SetLocalPosition(Vector3 position);
  void SetLocalRotation(Quaternion rotation);
  void SetLocalScale(Vector3 scale);

  const Pose& LocalPose() const { return local; }
  const Pose& WorldPose() const;
  void SetLocalPose(const Pose& pose);
  void SetWorldPose(const Pose& pose);

  /// From now on the object puts itself on `list` when it, or any parent of it, is moved: once until its place is read
  /// again. Rigid bodies and colliders follow their objects that way. Null ends it.
  void ReportMoves(std::vector<const Object*>* list) { moveList = list; }

  // --- the tree

  Ref<Object> Parent() const;
  /// The topmost object above this one, or this one.
  Object& Root();
  std::vector<Ref<Object>> Children() const;
  size_t ChildCount() const;
  /// The child at that place; none when there are fewer.
  Ref<Object> Child(size_t index) const;
  /// The place among its parent's children, and a way to change it. Past the end means last.
  size_t Index() const;
  void MoveTo(size_t index);

  /// Hangs the object under a parent, or at the top of the world.
  void AttachTo(Ref<Object> parent, Keep keep = Keep::WorldPose);

  /// Finds "Machine/Mouth" below this object; "." is the object itself and ".." what it hangs under. "Leg#2" is the
  /// third child named "Leg".
  Ref<Object> Find(std::string_view path) const;
  /// The first object of that name here or anywhere below, depth first.
  Ref<Object> FindBelow(std::string_view name) const;
  /// The path by which `top` finds this object.
  std::string PathFrom(const Object& top) const;

  /// Grows whenever something comes, goes, is switched on or off or changes its place here or below. Who keeps a list
  /// of what is there renews it then.
  uint32_t TreeVersion() const { return treeVersion; }

  /// An inactive object and all below it get no calls, and their routines pause.
  void Activate(bool on = true);
  void Deactivate() { Activate(false); }
  /// By its own switch and those of all its parents.
  bool IsActive() const { return isActive && (!parent || parent->IsActive()); }
  /// By its own switch alone.
  bool IsActiveItself() const { return isActive; }

  /// Lets a top object live on when the scene is left.
  void KeepAcrossScenes() { isKept = true; }

  /// A copy beside this one, of it and all below it, as they are now. What they refer to outside of themselves the copy
  /// refers to as well. Components that template data cannot name are left out.
  Ref<Object> Clone() const;

  /// Removes the object and all below it at the end of the frame. References test false at once.
  void Remove();
  /// The same without the delay, for code that rebuilds children in one go.
  void RemoveNow();

  // --- components

  template <class T>
  Ref<T> Add() {
    T* component = static_cast<T*>(Put(NewComponent<T>()));
    Refresh();
    return component;
  }

  /// The first component of that kind on this object.
  template <class T>
  Ref<T> Get() const {
    for (auto& component : components)
      if (T* found = As<T>(*component)) return found;
    return nullptr;
  }

  template <class T>
  Ref<T> GetOrAdd() {
    const Ref<T> own = Get<T>();
    return own ? own : Add<T>();
  }

  template <class T>
  std::vector<Ref<T>> GetAll() const {
    std::vector<Ref<T>> all;
    for (auto& component : components)
      if (T* found = As<T>(*component)) all.push_back(found);
    return all;
  }

  /// The first one here or further up.
  template <class T>
  Ref<T> GetAbove() const {
    for (const Object* place = this; place; place = place->parent)
      if (Ref<T> found = place->Get<T>()) return found;
    return nullptr;
  }

  /// The first one here or below, parents first.
  template <class T>
  Ref<T> GetBelow(Include include = Include::Active) const {
    for (Component* component : ComponentsBelow())
      if (T* found = include == Include::All || component->isActive ? As<T>(*component) : nullptr) return found;
    return nullptr;
  }

  /// All of them here and below, parents first.
  template <class T>
  std::vector<Ref<T>> GetAllBelow(Include include = Include::Active) const {
    std::vector<Ref<T>> all;
    for (Component* component : ComponentsBelow())
      if (T* found = include == Include::All || component->isActive ? As<T>(*component) : nullptr) all.push_back(found);
    return all;
  }

  /// Whether an active component of this object overrides that kind of pointer calls.
  bool Uses(Component::PointerUse use) const;

  /// Makes one of the calls that tell what happened, on every active component of this object.
  template <class... Given>
  void Tell(void (Component::*call)(Given...), std::type_identity_t<Given>... given);

  template <class T>
  static std::unique_ptr<Component> NewComponent() {
    auto component = std::make_unique<T>();
    component->schedule = Component::ScheduleOf<T>();
    static const uint16_t kind = Component::NewKind();
    component->schedule.kind = kind;
    return component;
  }

 private:
  friend class Component;
  friend class Template;
  friend class World;

  /// Remembers for each class of components whether it is a T: asking the compiler's tables takes far longer.
  template <class T>
  T* As(Component& component) const {
    if (component.life != life) return nullptr;
    if constexpr (std::is_same_v<T, Component>) {
      return &component;
    } else {
      enum : char { Unknown, No, Yes };
      static std::vector<char> answers;
      const size_t kind = component.schedule.kind;
      if (kind >= answers.size()) answers.resize(kind + 1);
      if (answers[kind] == Unknown) answers[kind] = dynamic_cast<T*>(&component) ? Yes : No;
      return answers[kind] == Yes ? static_cast<T*>(&component) : nullptr;
    }
  }
  std::vector<Component*> ComponentsBelow() const;  // and here; parents first
  void MarkMoved();
  void MarkChanged();
  void MarkLife(Life life);
  void Refresh();  // makes the calls that are due after a change of activity
  Component* Put(std::unique_ptr<Component> component);
  std::unique_ptr<Object> Release();

  Object* parent = nullptr;
  std::vector<std::unique_ptr<Object>> children;
  std::vector<std::unique_ptr<Component>> components;

  Pose local;
  mutable Pose cached;          // the world pose, when it is not stale
  mutable bool isStale = true;  // a stale object has only stale children
  std::vector<const Object*>* moveList = nullptr;
  uint32_t treeVersion = 0;
  bool isActive = true;
  bool isKept = false;
};
