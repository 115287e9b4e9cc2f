#pragma once
#include <functional>
#include <memory>
#include <typeindex>

#include "engine/resources/Data.h"
#include "engine/scene/Object.h"

/// The recipe of an object and all below it, read from a data file:
///
///   {
///     "name": "Lamp", "tag": "decoration", "position": [0, 2, 0],
///     "components": { "Light": { "brightness": 0.8, "bulb": "Bulb" } },   // "Bulb" is found by name
///     "children": [ { "name": "Bulb" }, { "copyOf": "Switch", "position": [0, -1, 0] } ]
///   }
///
/// A component that should start switched off has the member "enabled": false. What a copy says about itself, its
/// components and its children by name changes what it was copied from. A child's name may be a path there: { "name":
/// "Frame/Content", "children": [...] }.
class Template {
 public:
  Template() = default;
  /// A data file by its resource path, read once.
  explicit Template(const std::string& path);

  /// The recipe of an object as it is now, to clone it or to keep it. Links to things outside of it are left out.
  static Template Of(const Object& object);

  explicit operator bool() const { return data != nullptr; }
  /// The resource path; empty for the recipe of a living object.
  const std::string& Path() const { return path; }
  std::string ToJson() const { return data ? data->ToJson() : ""; }

 private:
  friend class Object;
  friend class World;
  struct Filling;
  Object& Build(const Data& from, Object& parent, Object* top, std::vector<Filling>& fillings) const;
  void Apply(const Data& from, Object& object, bool isCopy, Object& top, std::vector<Filling>& fillings) const;
  static void Fill(const std::vector<Filling>& fillings);
  static Data Describe(const Object& object, const Object& top);
  static void TakeOverLinks(Object& copy, const Object& original);

  std::string path;
  std::shared_ptr<const Data> data;
};

/// A class of components that template data can name.
struct ComponentClass {
  std::string name;
  std::type_index id;
  const Type& (*type)();
  std::unique_ptr<Component> (*create)();
  /// What makes the call; a method that takes no text is called without it.
  using Call = std::function<void(const std::string& text)>;
  Call (*findCall)(Component&, std::string_view name);

  static bool Add(ComponentClass kind);
  static const ComponentClass* Named(std::string_view name);
  static const ComponentClass* Of(const Component& component);

  template <class T>
  static bool Register(const char* name) {
    const auto FindCall = [](Component& component, std::string_view wanted) {
      Call found;
      FieldAccess::Calls(static_cast<T&>(component), [&](std::string_view name, auto call) {
        if (name != wanted) return;
        found = [call](const std::string& text) {
          if constexpr (requires { call(text); }) call(text);
          else call();
        };
      });
      return found;
    };
    return Add({name, typeid(T), &TypeOf<T>, &Object::NewComponent<T>, FindCall});
  }
};

/// Stands once in the .cpp file of each component that template data may use.
#define COMPONENT(Class) \
  [[maybe_unused]] static const bool is##Class##Registered = ComponentClass::Register<Class>(#Class);

/// One method to call when something happens.
struct Listener {
  Ref<Component> target;
  std::function<void()> call;
  std::string text = {};  // "Door.Close", as written in the data
};

/// Something that can happen, and whom to tell. Template data lists the calls: "onEmpty": ["Lamp.Blink", "Door.Close"].
struct Event : std::vector<Listener> {
  void operator()() const;
};

template <>
struct LinkText<Template> {
  static std::string Read(Template& recipe, const std::string& path, Object* top);
  static std::string Write(const Template& recipe, const Object*) { return recipe.Path(); }
};

template <>
struct LinkText<Listener> {
  static std::string Read(Listener& listener, const std::string& text, Object* top);
  static std::string Write(const Listener& listener, const Object* top);
  static void TakeOver(Listener& copy, const Listener& original);
};

std::string ExplainMissing(const std::string& path, bool hasObject, std::string_view kind);

template <class T>
struct LinkText<Ref<T>> {
  static std::string Read(Ref<T>& ref, const std::string& path, Object* top) {
    ref = nullptr;
    if (path.empty()) return "";
    const Ref<Object> found = top ? top->Find(path) : nullptr;
    if constexpr (std::is_same_v<T, Object>) ref = found;
    else if (found) ref = found->template Get<T>();
    return ref ? "" : ExplainMissing(path, bool(found), TypeName<T>());
  }
  static std::string Write(const Ref<T>& ref, const Object* top) {
    if (!ref || !top) return "";
    if constexpr (std::is_same_v<T, Object>) return ref->PathFrom(*top);
    else return ref->object->PathFrom(*top);
  }
  static void TakeOver(Ref<T>& copy, const Ref<T>& original) {
    if (!copy) copy = original;
  }
};

extern template const Type& TypeOf<Template>();
extern template const Type& TypeOf<Event>();
extern template const Type& TypeOf<Vector3>();
extern template const Type& TypeOf<Ref<Object>>();
