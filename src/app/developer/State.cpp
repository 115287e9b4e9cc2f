/*
 * Finds objects in a running world by loose paths, and reads, writes, calls and hashes what they
 * describe of themselves. Both searches take a path apart with GoAStep, which gathers what fits
 * the first step and hands back the rest for the next round among the children. Reading goes
 * through the JSON description of an object, whereas writing walks the type information of a
 * component down to the address of one field. WriteField and MakeCall share ComponentFor to pick
 * the component from the front of the name.
 */
#include "app/developer/State.h"

#include <algorithm>
#include <charconv>

#include "app/developer/ScriptText.h"
#include "engine/text/TextLabel.h"
#include "presentation/terms/Terms.h"

// Both prefixes are five letters long, hence the 5 below. The shown text must be equal as a whole,
// and an object without a label never fits such a step.
static bool Fits(const Object& object, const std::string& step) {
  if (!step.starts_with("text:") && !step.starts_with("term:")) return object.name == step || object.tag == step;
  const Ref<TextLabel> label = object.Get<TextLabel>();
  return label && label->text == (step.starts_with("text:") ? step.substr(5) : TextOfTerm(step.c_str() + 5));
}

/// Parents before their children, and none that lies below one that fits: a dog's parts may bear its tag.
static void Gather(const std::vector<Ref<Object>>& objects, const std::string& step, std::vector<Ref<Object>>& found) {
  for (const Ref<Object>& object : objects) {
    // An inactive object is passed over with everything below it, even if something there would
    // fit.
    if (!object->IsActive()) continue;
    if (Fits(*object, step)) found.push_back(object);
    else Gather(object->Children(), step, found);
  }
}

/// What the first step of a path leads to, and the rest of the path.
static std::pair<std::vector<Ref<Object>>, std::string> GoAStep(const std::vector<Ref<Object>>& objects,
                                                                const std::string& path) {
  const bool isWords = path.starts_with("text:") || path.starts_with("term:");  // which may hold slashes
  // A step of words takes all that is left of the path, so it can only be the last one.
  const size_t slash = isWords ? path.npos : path.find('/');
  std::string step = path.substr(0, slash);
  const size_t mark = step.rfind('#');
  // "Leg#2" becomes the step "Leg" and the place 2, which counts from 0 and so means the third. If
  // no number follows the mark, the mark stays part of the name.
  const std::optional<float> place = mark == step.npos ? std::nullopt : NumberIn(step.substr(mark + 1));
  if (place) step.resize(mark);

  std::vector<Ref<Object>> found;
  Gather(objects, step, found);
  // A place beyond the last match leaves nothing, rather than falling back to another match.
  if (place) found = size_t(*place) < found.size() ? std::vector{found[size_t(*place)]} : std::vector<Ref<Object>>();
  return {found, slash == path.npos ? "" : path.substr(slash + 1)};
}

// With steps left, every match is first asked for the rest as an exact path, and only then are
// their children searched for something deeper. An exact path below a later match therefore wins
// over a loose one below an earlier match.
static Ref<Object> FindAmong(const std::vector<Ref<Object>>& objects, const std::string& path) {
  const auto [found, rest] = GoAStep(objects, path);
  if (rest.empty()) return found.empty() ? nullptr : found[0];
  for (const Ref<Object>& object : found)
    if (const Ref<Object> exact = object->Find(rest)) return exact;  // active or not
  for (const Ref<Object>& object : found)
    if (const Ref<Object> deeper = FindAmong(object->Children(), rest)) return deeper;
  return nullptr;
}

Ref<Object> FindAnywhere(const World& world, const std::string& path) {
  return FindAmong(world.TopObjects(), path);
}

// Unlike FindAmong this takes no exact path first, so inactive objects never get in. Gather
// returns no match that lies below another, so no object is listed twice.
static std::vector<Ref<Object>> AllAmong(const std::vector<Ref<Object>>& objects, const std::string& path) {
  const auto [found, rest] = GoAStep(objects, path);
  if (rest.empty()) return found;
  std::vector<Ref<Object>> all;
  for (const Ref<Object>& object : found)
    std::ranges::copy(AllAmong(object->Children(), rest), std::back_inserter(all));
  return all;
}

std::vector<Ref<Object>> FindAll(const World& world, const std::string& path) {
  return AllAmong(world.TopObjects(), path);
}

std::string PathOf(const Object& object) {
  const Ref<Object> parent = object.Parent();
  return parent ? PathOf(*parent) + "/" + object.name : object.name;
}

std::optional<std::string> ReadField(const Object& object, const std::string& field) {
  Data state = Data::Parse(Template::Of(object).ToJson(), object.name);
  const Vector3 position = object.Position();
  Data& place = *std::ranges::find(state.items, "position", &Data::name);
  // The place in the description is overwritten with the one in the world, so that "position.y"
  // reads the latter.
  place.items = ToData(TypeOf<Vector3>(), &position).items;

  const Data* found = &state;
  // "Meal.flavours.0" is taken as "Meal", "flavours" and "0", each looked up in what the one
  // before it led to. After the last word begin is one past the length, which ends the loop; a
  // word that leads nowhere ends it too.
  for (size_t begin = 0; found && begin <= field.size();) {
    const size_t end = std::min(field.find('.', begin), field.size());
    const std::string_view word = std::string_view(field).substr(begin, end - begin);
    size_t index = 0;
    const bool isIndex = std::from_chars(word.data(), word.data() + word.size(), index).ec == std::errc();
    // Only the first word may name a component, and a component goes before a field of the object
    // with the same name.
    const Data* component = begin == 0 ? found->Find("components")->Find(word) : nullptr;
    if (isIndex) found = index < found->items.size() ? &found->items[index] : nullptr;
    else found = component ? component : found->Find(word);
    begin = end + 1;
  }
  if (!found) return std::nullopt;
  // Text comes back bare, without the quotes that JSON would put around it.
  return found->kind == Data::Kind::Text ? found->text : found->ToJson();
}

/// The component that "Door.Close" begins with.
static Ref<Component> ComponentFor(const Object& object, const std::string& member) {
  for (const Ref<Component>& component : object.GetAll<Component>())
    if (const ComponentClass* kind = ComponentClass::Of(*component); kind && member.starts_with(kind->name + "."))
      return component;
  return nullptr;
}

bool WriteField(Object& object, const std::string& field, const std::string& value) {
  const Ref<Component> component = ComponentFor(object, field);
  if (!component) return false;
  const Type* type = &ComponentClass::Of(*component)->type();
  // The fields belong to the full type of the component, so the walk must start at the address of
  // the whole object and not at that of its Component base.
  void* place = dynamic_cast<void*>(component.Get());
  for (size_t dot = field.find('.'); dot != field.npos;) {
    const size_t begin = dot + 1;
    dot = field.find('.', begin);
    // At the last word dot is npos, and the count that it gives is so large that substr takes all
    // that is left.
    const auto member = std::ranges::find(type->fields, field.substr(begin, dot - begin), &Field::name);
    if (member == type->fields.end()) return false;
    place = member->In(place);
    type = &member->type();
  }
  // A text field takes the value as it stands, so "12" stays text there. For other kinds numbers,
  // lists and truth values are parsed, and a bare word is handed to the reader as text.
  const bool isJson = type->kind != Type::Kind::Text &&
                      (NumberIn(value) || value.starts_with('[') || value == "true" || value == "false");
  DataReader{.file = "script", .top = &object}.Read(
      isJson ? Data::Parse(value, "script") : Data{.kind = Data::Kind::Text, .text = value}, *type, place);
  return true;
}

bool MakeCall(Object& object, const std::string& call, const std::string& text) {
  const Ref<Component> component = ComponentFor(object, call);
  // "Door.Close" is looked up as "Close" in the component Door. A missing component and a missing
  // call both end as an empty function, which gives false.
  const ComponentClass::Call found =
      component ? ComponentClass::Of(*component)->findCall(*component, call.substr(call.find('.') + 1)) : nullptr;
  if (found) found(text);
  return bool(found);
}

uint64_t StateHash(const World& world) {
  uint64_t hash = 0xcbf29ce484222325;  // FNV-1a
  for (const Ref<Object>& object : world.TopObjects())
    for (const char letter : Template::Of(*object).ToJson()) hash = (hash ^ uint8_t(letter)) * 0x100000001b3;
  return hash;
}
