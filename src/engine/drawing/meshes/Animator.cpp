/*
 * Plays an Animation's states by writing numbers into objects and component fields. EachFrame
 * advances the clock, lets FollowChanges take at most one change, wraps the time of a looping
 * state and ends in Show. Play and the changes both lead to Start, which turns the state's tracks
 * into targets and notes their present values, so that blending begins from what is on display.
 * The state and its tracks are kept as plain pointers into the loaded Animation, so they hold only
 * while that data stays in place.
 */
#include "engine/drawing/meshes/Animator.h"

#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"

COMPONENT(Animator)

static constexpr std::string_view ownValues[] = {"position.x", "position.y", "position.z", "rotation.x", "rotation.y",
                                                 "rotation.z", "scale.x",    "scale.y",    "scale.z",    "active"};
// Places in ownValues where the rotation, the scale and "active" begin. Find stores such a place,
// and Read and Write tell the groups apart by it, so the order of the list and these numbers must
// change together.
static constexpr size_t firstAngle = 3, firstSize = 6, activity = 9;

// Callers take off the start of the group first: "scale.y" is place 7, and 7 - 6 = 1 picks y.
static float& Part(Vector3& vector, size_t axis) {
  return axis == 0 ? vector.x : axis == 1 ? vector.y : vector.z;
}

const std::string& Animator::State() const {
  static const std::string none;
  return state ? state->name : none;
}

bool Animator::IsSet(const std::string& flag) const {
  const auto found = flags.find(flag);
  return found != flags.end() && found->second.isOn;
}

// An unknown name is logged and leaves the current state playing. Naming the current state starts
// it over.
void Animator::Play(std::string_view name, float newBlend) {
  const Animation* all = Resources::Load<Animation>(animation);
  if (!all) return;
  const auto found = std::ranges::find(all->states, name, &Animation::State::name);
  if (found != all->states.end()) Start(*found, newBlend);
  else Log::Error(animation + ".json: there is no state \"" + std::string(name) + "\".");
}

void Animator::Start(const Animation::State& next, float newBlend) {
  // This comes before the loop because Find names the state when it reports a missing target.
  state = &next;
  time = sinceStart = 0;
  blend = newBlend;
  targets.clear();
  for (const Animation::Track& track : next.tracks)
    if (std::optional<Target> target = Find(track)) {
      // Every target is read before Show writes the first one. When a blend is cut short, this is
      // the half-blended value, so nothing jumps.
      target->before = Read(*target);
      targets.push_back(*target);
    }
  Show();
}

void Animator::EachFrame() {
  const Animation* all = Resources::Load<Animation>(animation);
  if (!all || all->states.empty()) return;
  if (!state) Start(all->states[0], 0);
  // Speed counts for the blend as well: at speed 2, a blend of 0.2 is over in 0.1 seconds.
  const float passed = FrameSeconds() * speed;
  time += passed;
  sinceStart += passed;
  // Changes look at the time before it wraps. With 2 seconds and a time of 2.01, an atEnd change
  // still sees the end; wrapped first, it would see 0.01.
  FollowChanges(*all);
  if (state->loops && state->seconds > 0) time = std::fmod(time, state->seconds);
  Show();
}

// The first change in the file's order whose conditions all hold wins.
void Animator::FollowChanges(const Animation& all) {
  for (const Animation::Change& change : all.changes) {
    const auto flag = flags.find(change.when);
    const bool isTriggered = flag != flags.end() && flag->second.isOn && flag->second.isTrigger;
    // Without a "from", a plain flag must not lead into the state that already plays, or it would
    // start over in each frame. A trigger may, since it is used up.
    if (change.from.empty() ? change.to == state->name && !isTriggered : change.from != state->name) continue;
    if (!change.when.empty() && !IsSet(change.when)) continue;
    if (!change.unless.empty() && IsSet(change.unless)) continue;
    if (change.atEnd && time < state->seconds) continue;
    // A trigger goes only when its change is taken; until then it stays set and waits.
    if (isTriggered) flags.erase(flag);
    return Play(change.to, change.blend);
  }
}

std::optional<Animator::Target> Animator::Find(const Animation::Track& track) {
  const auto Missing = [&](const std::string& what) {
    Log::Error(animation + ".json: the state \"" + state->name + "\" moves " + what + ", which is not there.");
    return std::nullopt;
  };
  const Ref<Object> found = object->Find(track.target);
  if (!found) return Missing("\"" + track.target + "\"");
  if (const auto own = std::ranges::find(ownValues, track.value); own != std::end(ownValues))
    return Target{&track, found, nullptr, false, size_t(own - std::begin(ownValues)), 0};

  // "Image.color.a": a component's class, then fields within fields down to a number.
  std::string_view path = track.value;
  // Cuts the first name off the path: "Image.color.a" gives "Image" and leaves "color.a". The last
  // name has no dot after it, so min keeps the cut within the text.
  const auto NextName = [&] {
    const std::string_view name = path.substr(0, path.find('.'));
    path.remove_prefix(std::min(name.size() + 1, path.size()));
    return name;
  };
  const ComponentClass* kind = ComponentClass::Named(NextName());
  for (const Ref<Component>& component : found->GetAll<Component>()) {
    if (!kind || ComponentClass::Of(*component) != kind) continue;
    const Type* type = &kind->type();
    size_t place = 0;
    // Offsets of nested fields add up: a field at 16 that holds a number at 12 gives place 28. An
    // unknown name makes type null and ends the walk.
    while (type && !path.empty()) {
      const auto field = std::ranges::find(type->fields, NextName(), &Field::name);
      const bool isThere = field != type->fields.end();
      if (isThere) place += field->offset;
      type = isThere ? &field->type() : nullptr;
    }
    if (type && type->kind == Type::Kind::Float) return Target{&track, found, component, true, place, 0};
    // Only the first component of that class is tried.
    break;
  }
  return Missing("the number \"" + track.value + "\"");
}

float* Animator::FieldOf(const Target& target) {
  // Offsets count from the start of the whole object, which dynamic_cast to void* finds even if
  // the Component base lies elsewhere in it.
  return reinterpret_cast<float*>(static_cast<char*>(dynamic_cast<void*>(&*target.component)) + target.place);
}

float Animator::Read(const Target& target) {
  if (target.isField) return *FieldOf(target);
  Pose pose = target.object->LocalPose();
  if (target.place == activity) return target.object->IsActiveItself();
  if (target.place >= firstSize) return Part(pose.scale, target.place - firstSize);
  if (target.place < firstAngle) return Part(pose.position, target.place);
  // The angles are taken from the rotation once for each object and then kept, so writing one axis
  // leaves the other two as they were.
  auto known = std::ranges::find(angles, target.object, &std::pair<Ref<Object>, Vector3>::first);
  if (known == angles.end()) known = angles.insert(known, {target.object, pose.rotation.Angles()});
  return Part(known->second, target.place - firstAngle);
}

void Animator::Write(const Target& target, float value) {
  if (!std::isfinite(value)) return;
  if (target.isField) {
    *FieldOf(target) = value;
    return;
  }
  if (target.place == activity) return target.object->Activate(value > 0.5f);
  Pose pose = target.object->LocalPose();
  if (target.place >= firstSize) Part(pose.scale, target.place - firstSize) = value;
  else if (target.place < firstAngle) Part(pose.position, target.place) = value;
  else {
    // There is an entry by now, because Start has Read each target before Show writes it.
    Vector3& turned = std::ranges::find(angles, target.object, &std::pair<Ref<Object>, Vector3>::first)->second;
    Part(turned, target.place - firstAngle) = value;
    pose.rotation = Quaternion::FromAngles(turned);
  }
  target.object->SetLocalPose(pose);
}

void Animator::Show() {
  // 0.05 seconds into a blend of 0.2 the share is 0.25. Without a blend it is 1 at once, which
  // also avoids dividing by 0.
  const float share = blend > 0 ? std::min(sinceStart / blend, 1.f) : 1;
  for (const Target& target : targets)
    if (target.isField ? bool(target.component) : bool(target.object))
      Write(target, Mix(target.before, target.track->At(time), share));
}
