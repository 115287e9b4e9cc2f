#pragma once
#include <map>

#include "engine/base/Curve.h"
#include "engine/scene/Component.h"

/// What an Animator plays, from a data file:
///
///   {
///     "states": [
///       { "name": "Idle" },
///       { "name": "Turning", "seconds": 2, "loops": true,
///         "tracks": [ { "target": "Gear", "value": "rotation.z", "keys": [[0, 0], [2, 360]] } ] }
///     ],
///     "changes": [
///       { "from": "Idle", "to": "Turning", "when": "movement", "blend": 0.2 },
///       { "from": "Turning", "to": "Idle", "unless": "movement" }
///     ]
///   }
struct Animation {
  /// One number that changes over time.
  struct Track : Curve {
    std::string target = ".";  // found from the animator's object
    std::string value;  // "position.x", "rotation.z", "scale.y", "active", or a component's field: "Image.color.a"
    FIELDS_AND(Curve, target, value)
  };
  struct State {
    std::string name;
    float seconds = 1;
    bool loops = false;
    std::vector<Track> tracks;
    FIELDS(name, seconds, loops, tracks)
  };
  /// Leads to another state as soon as all that it says is true.
  struct Change {
    std::string from;  // empty: from any other state; by a trigger also from the same one
    std::string to;
    std::string when, unless;  // flags; a trigger is used up
    bool atEnd = false;
    float blend = 0;  // seconds in which it goes over
    FIELDS(from, to, when, unless, atEnd, blend)
  };
  std::vector<State> states;  // it begins with the first one
  std::vector<Change> changes;
  FIELDS(states, changes)
};

/// Moves the objects below it, and their components' values, as an Animation says. The game sets flags and triggers or
/// plays a state by its name. While it is switched off, others may move the same things.
class Animator : public Component {
 public:
  std::string animation;  // resource path
  float speed = 1;
  FIELDS(animation, speed)

  /// Goes to the start of a state at once.
  void Play(std::string_view state, float blend = 0);
  /// The state it is in; empty before the first.
  const std::string& State() const;

  void Set(const std::string& flag, bool on) { flags[flag] = {on, false}; }
  bool IsSet(const std::string& flag) const;
  /// A flag that the next change uses up.
  void Trigger(const std::string& flag) { flags[flag] = {true, true}; }

  void EachFrame() override;

 private:
  /// What a track moves.
  struct Target {
    const Animation::Track* track;
    Ref<Object> object;
    Ref<Component> component;  // when it is one of its fields
    bool isField;
    size_t place;  // of that field in the component; otherwise which number of the object
    float before;  // the value when the state began
  };
  struct Flag {
    bool isOn, isTrigger;
  };
  void Start(const Animation::State& next, float newBlend);
  void FollowChanges(const Animation& all);
  std::optional<Target> Find(const Animation::Track& track);
  static float* FieldOf(const Target& target);
  float Read(const Target& target);
  void Write(const Target& target, float value);
  void Show();

  std::map<std::string, Flag> flags;
  const Animation::State* state = nullptr;
  float time = 0, sinceStart = 0, blend = 0;
  std::vector<Target> targets;
  std::vector<std::pair<Ref<Object>, Vector3>> angles;  // read from a rotation they might come back as others
};
