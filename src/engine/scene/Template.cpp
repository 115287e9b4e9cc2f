#include "engine/scene/Template.h"

#include <map>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scene/LayerNames.h"
#include "engine/scene/World.h"

namespace {

/// A member that another piece of code reads.
struct Elsewhere {};

}  // namespace

template <>
struct LinkText<Elsewhere> {
  static std::string Read(Elsewhere&, const std::string&, Object*) { return ""; }
  static std::string Write(const Elsewhere&, const Object*) { return ""; }
};

namespace {

/// What a template says about an object itself.
struct ObjectData {
  std::string name, tag;
  LayerNumber layer;
  bool active = true;
  Vector3 position, scale;
  std::optional<Vector3> rotation;  // in degrees
  std::optional<Quaternion> turn;   // the same, exact; written by Template::Of
  Elsewhere copyOf, components, children;
  FIELDS(name, tag, layer, active, position, rotation, turn, scale, copyOf, components, children)
};

}  // namespace

/// A component whose fields are read once all objects of the template exist.
struct Template::Filling {
  Component* component;
  const ComponentClass* kind;
  const Data* fields;
  DataReader reader;
};

Template::Template(const std::string& path) : path(path) {
  if (const Data* read = Resources::Json(path); read && read->kind == Data::Kind::Record)
    data = {std::shared_ptr<void>(), read};  // Resources owns it
}

Object& Template::Build(const Data& from, Object& parent, Object* top, std::vector<Filling>& fillings) const {
  const Data* copied = from.Find("copyOf");
  const Template first = copied ? Template(copied->text) : Template();
  Object& object = first ? first.Build(*first.data, parent, nullptr, fillings) : *parent.world.Make("", &parent);
  Apply(from, object, bool(first), top ? *top : object, fillings);
  return object;
}

void Template::Apply(const Data& from, Object& object, bool isCopy, Object& top, std::vector<Filling>& fillings) const {
  const DataReader reader{.file = path + ".json", .top = &top};
  ObjectData own{object.name, object.tag, {object.layer}, object.isActive, object.local.position, object.local.scale};
  reader.Read(from, TypeOf<ObjectData>(), &own);
  if (own.name.find('/') == std::string::npos) object.name = own.name;  // a path only says which one is meant
  object.tag = own.tag;
  object.layer = own.layer.number;
  object.isActive = own.active;
  const Quaternion rotation = own.turn       ? *own.turn
                              : own.rotation ? Quaternion::FromAngles(*own.rotation)
                                             : object.local.rotation;
  object.SetLocalPose({own.position, rotation, own.scale});

  std::map<const ComponentClass*, size_t> mentions;
  for (const Data& fields : from.Items("components")) {
    const ComponentClass* kind = ComponentClass::Named(fields.name);
    if (!kind) {
      reader.Complain(fields, "there is no component class \"" + fields.name + "\".");
      continue;
    }
    // In a copy, the first mention of a class means the first such component of the first object, and so on.
    Component* component = nullptr;
    size_t count = mentions[kind]++;
    for (auto& existing : object.components)
      if (ComponentClass::Of(*existing) == kind && count-- == 0) component = existing.get();
    if (!component) component = object.Put(kind->create());
    if (const Data* enabled = fields.Find("enabled")) component->isEnabled = enabled->text != "false";
    fillings.push_back({component, kind, &fields, reader});
    fillings.back().reader.readElsewhere = "enabled";
  }
  // The same with its children: the first one mentioned by a name changes the first one of that name.
  std::vector<Ref<Object>> copied = isCopy ? object.Children() : std::vector<Ref<Object>>();
  for (const Data& child : from.Items("children")) {
    const Data* name = child.Find("copyOf") ? nullptr : child.Find("name");
    if (name && name->text.find('/') != std::string::npos) {
      if (const Ref<Object> deep = object.Find(name->text)) Apply(child, *deep, true, top, fillings);
      else reader.Complain(*name, "there is no \"" + name->text + "\" to change.");
      continue;
    }
    const auto same = std::ranges::find_if(copied, [&](const auto& old) { return name && old->name == name->text; });
    if (same == copied.end()) {
      Build(child, object, &top, fillings);
    } else {
      Apply(child, **same, true, top, fillings);
      copied.erase(same);
    }
  }
}

void Template::Fill(const std::vector<Filling>& fillings) {
  for (const Filling& filling : fillings)
    filling.reader.Read(*filling.fields, filling.kind->type(), dynamic_cast<void*>(filling.component));
}

Ref<Object> World::Make(const Template& recipe, std::optional<Vector3> position, Ref<Object> parent) {
  if (!recipe) {
    Log::Error("An object should be made, but its template \"" + recipe.path + "\" is missing.");
    return nullptr;
  }
  std::vector<Template::Filling> fillings;
  Object& object = recipe.Build(*recipe.data, parent ? *parent : *top, nullptr, fillings);
  Template::Fill(fillings);
  if (position) object.SetPosition(*position);
  object.Refresh();
  return &object;
}

void World::ChangeScene() {
  RemoveAll(Ending::Scene);
  if (!scene.empty()) sceneUnloaded(scene);
  scene = std::exchange(nextScene, "");
  clock.sceneNow = 0;
  std::vector<Template> recipes{Template("scenes/" + scene)};  // a scene that is a copy of another one adds to it
  while (const Data* copied = recipes.front() ? recipes.front().data->Find("copyOf") : nullptr)
    recipes.insert(recipes.begin(), Template(copied->text));
  std::vector<Template::Filling> fillings;
  std::vector<Object*> made;
  for (const Template& recipe : recipes)
    if (recipe)
      for (const Data& child : recipe.data->Items("children"))
        made.push_back(&recipe.Build(child, *top, top.get(), fillings));  // they may refer to each other
  Template::Fill(fillings);
  for (Object* object : made) object->Refresh();
  sceneLoaded(scene);
}

// --- the recipe of a living object

Template Template::Of(const Object& object) {
  Template recipe;
  recipe.data = std::make_shared<Data>(Describe(object, object));
  return recipe;
}

Data Template::Describe(const Object& object, const Object& top) {
  const ObjectData own{object.name,           object.tag,         {object.layer}, object.isActive,
                       object.local.position, object.local.scale, std::nullopt,   object.local.rotation};
  Data data = ToData(TypeOf<ObjectData>(), &own);
  const auto MemberOf = [&](std::string_view name) -> Data& {
    return *std::ranges::find(data.items, name, &Data::name);
  };
  std::erase_if(data.items, [](const Data& member) { return member.name == "rotation" || member.name == "copyOf"; });
  MemberOf("components") = {.kind = Data::Kind::Record, .name = "components"};
  MemberOf("children") = {.kind = Data::Kind::List, .name = "children"};

  for (const auto& component : object.components) {
    const ComponentClass* kind = component->life == object.life ? ComponentClass::Of(*component) : nullptr;
    if (!kind) continue;
    Data fields = ToData(kind->type(), dynamic_cast<const void*>(component.get()), &top);
    fields.name = kind->name;
    if (!component->isEnabled) fields.items.push_back({.kind = Data::Kind::Bool, .name = "enabled", .text = "false"});
    MemberOf("components").items.push_back(std::move(fields));
  }
  for (const auto& child : object.children)
    if (child->life == object.life) MemberOf("children").items.push_back(Describe(*child, top));
  return data;
}

Ref<Object> Object::Clone() const {
  const Template recipe = Template::Of(*this);
  std::vector<Template::Filling> fillings;
  Object& copy = recipe.Build(*recipe.data, *parent, nullptr, fillings);
  Template::Fill(fillings);
  Template::TakeOverLinks(copy, *this);
  copy.Refresh();
  return &copy;
}

void Template::TakeOverLinks(Object& copy, const Object& original) {
  auto next = copy.components.begin();
  for (const auto& component : original.components) {
    const ComponentClass* kind = component->life == original.life ? ComponentClass::Of(*component) : nullptr;
    if (kind)
      ::TakeOverLinks(kind->type(), dynamic_cast<void*>((next++)->get()), dynamic_cast<const void*>(component.get()));
  }
  for (size_t i = 0; i < copy.children.size(); ++i) TakeOverLinks(*copy.children[i], *original.Child(i));
}

// --- component classes

static std::map<std::string, ComponentClass, std::less<>>& Classes() {
  static std::map<std::string, ComponentClass, std::less<>> classes;
  return classes;
}
static std::unordered_map<std::type_index, const ComponentClass*>& ClassesByType() {
  static std::unordered_map<std::type_index, const ComponentClass*> classes;
  return classes;
}

bool ComponentClass::Add(ComponentClass kind) {
  const auto [entry, isNew] = Classes().try_emplace(kind.name, kind);
  ClassesByType()[kind.id] = &entry->second;
  return isNew;
}

const ComponentClass* ComponentClass::Named(std::string_view name) {
  const auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : &found->second;
}

const ComponentClass* ComponentClass::Of(const Component& component) {
  const auto found = ClassesByType().find(typeid(component));
  return found == ClassesByType().end() ? nullptr : found->second;
}

// --- links

void Event::operator()() const {
  for (const Listener& listener : std::vector(*this))  // a listener may change the list
    if (listener.target) listener.call();
}

std::string LinkText<Template>::Read(Template& recipe, const std::string& path, Object*) {
  recipe = path.empty() ? Template() : Template(path);
  return recipe || path.empty() ? "" : "there is no template \"" + path + "\".";
}

std::string LinkText<Listener>::Read(Listener& listener, const std::string& text, Object* top) {
  listener = {};
  if (text.empty()) return "";
  const size_t dot = text.rfind('.');
  const std::string call = text.substr(dot + 1);  // the whole text when there is no dot
  const std::string path = dot == text.npos ? "" : text.substr(0, dot);
  const Ref<Object> object = top ? top->Find(path) : nullptr;
  if (!object) return ExplainMissing(path, false, "");
  for (const Ref<Component>& component : object->GetAll<Component>())
    if (const ComponentClass* kind = ComponentClass::Of(*component))
      if (const ComponentClass::Call found = kind->findCall(*component, call)) {
        listener = {component, [found] { found(""); }, text};
        return "";
      }
  return "nothing on \"" + object->name + "\" can be asked to \"" + call + "\".";
}

std::string LinkText<Listener>::Write(const Listener& listener, const Object* top) {
  const std::string path = listener.target && top ? listener.target->object->PathFrom(*top) : "";
  if (path.empty() || listener.text.empty()) return "";
  const std::string call = listener.text.substr(listener.text.rfind('.') + 1);
  return path == "." ? call : path + "." + call;
}

/// Listeners that code has added are left to the copy's own code.
void LinkText<Listener>::TakeOver(Listener& copy, const Listener& original) {
  if (!copy.target && !original.text.empty()) copy = original;
}

bool World::Send(std::string_view objectName, std::string_view call, const std::string& text) {
  if (const Ref<Object> object = Find(objectName))
    for (const Ref<Component>& component : object->GetAll<Component>()) {
      const ComponentClass* kind = ComponentClass::Of(*component);
      if (const ComponentClass::Call found = kind ? kind->findCall(*component, call) : nullptr) {
        found(text);
        return true;
      }
    }
  Log::Warning("Nobody named \"" + std::string(objectName) + "\" can be asked to \"" + std::string(call) + "\".");
  return false;
}

std::string ExplainMissing(const std::string& path, bool hasObject, std::string_view kind) {
  if (!hasObject) return "there is no object \"" + path + "\" in the template.";
  return "the object \"" + path + "\" has no " + std::string(kind) + ".";
}

template const Type& TypeOf<Template>();
template const Type& TypeOf<Event>();
template const Type& TypeOf<Vector3>();
template const Type& TypeOf<Ref<Object>>();
