#include "app/developer/PlayScript.h"

#include <charconv>
#include <compare>
#include <cstdio>
#include <iomanip>
#include <sstream>

#include "app/developer/State.h"
#include "engine/base/Log.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "persistence/scenes/SceneManagerBase.h"

static bool IsCurtainDown() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  return scene && !scene->HasSceneStarted();
}

using Kind = InputEvent::Kind;

static std::optional<float> NumberIn(const std::string& text) {
  float number;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

/// The words of a line, taken one by one. Taking one that is not there, or not of that kind, throws.
class PlayScript::Words {
 public:
  explicit Words(const std::string& line) {
    std::istringstream rest(line);
    for (std::string word; rest >> std::quoted(word) && word[0] != '#';) words.push_back(word);
  }
  size_t Left() const { return words.size(); }
  const std::string& Peek() const { return words.at(0); }
  std::string Next() {
    const std::string word = words.at(0);
    words.pop_front();
    return word;
  }
  float NextNumber() { return NumberIn(Next()).value(); }
  Key NextKey() { return ValueOf<Key>(Next()).value(); }

 private:
  std::deque<std::string> words;
};

PlayScript::PlayScript(World& world, const std::string& text, std::string name) : world(world), name(std::move(name)) {
  std::istringstream lines(text);
  for (std::string written; ++line, !isStopped && std::getline(lines, written);) try {
      if (const Words words(written); words.Left()) Read(words);
    } catch (const std::exception&) {
      Complain("this makes no sense: " + written);
    }
}

void PlayScript::Advance() {
  while (!IsDone()) {
    line = steps.front().line;
    const Then then = steps.front().act();
    if (then == Then::Again || isStopped) return;
    steps.pop_front();
    if (then == Then::NextFrame) return;
  }
}

void PlayScript::Complain(const std::string& what) {
  Log::Error(name + ":" + std::to_string(line) + ": " + what);
  isStopped = true;
}

bool PlayScript::HasFailed() const {
  return std::ranges::any_of(Log::lines, [&](const Log::Line& line) {
    const auto IsPart = [&](const std::string& words) { return line.text.find(words) != line.text.npos; };
    return line.level == Log::Level::Error && std::ranges::none_of(expectedErrors, IsPart);
  });
}

// --- the commands

void PlayScript::Read(Words words) {
  const std::string command = words.Next();
  if (ReadPointing(command, words) || ReadWaiting(command, words)) {
  } else if (command == "press" || command == "release" || command == "tap") {
    const Key key = words.NextKey();
    if (command != "release") Do({Kind::Pressed, {}, key});
    if (command != "press") Do({Kind::Released, {}, key});
  } else if (command == "wheel") {
    Do({Kind::Wheel, {0, words.NextNumber()}});
  } else if (command == "type") {
    Do({.kind = Kind::Typed, .text = words.Next()});
  } else if (command == "seed") {
    Do([this, seed = uint64_t(words.NextNumber())] { world.random = Random(seed); });
  } else if (command == "scene") {
    Do([this, scene = words.Next()] { world.LoadScene(scene); });
    WaitFor([this] { return world.IsLoadingScene() || IsCurtainDown() ? "the scene is still loading." : ""; },
            patience);
  } else if (command == "error") {
    expectedErrors.push_back(words.Next());
  } else if (command == "picture") {
    Add([this] {
      world.Get<Drawing>().isOn = true;
      return Then::NextFrame;
    });
    Do([this, file = words.Next()] {
      if (!world.Get<Drawing>().ScreenPicture().WritePng(file)) Complain("the picture could not be saved.");
      world.Get<Drawing>().isOn = false;
    });
  } else if (command == "show") {
    const std::string path = words.Next(), field = words.Next();
    Do([=, this] {
      const Ref<Object> object = FindAnywhere(world, path);
      const std::optional<std::string> value = object ? ReadField(*object, field) : std::nullopt;
      std::printf("%s %s: %s\n", path.c_str(), field.c_str(), value.value_or("missing").c_str());
    });
  } else {
    throw std::invalid_argument(command);
  }
  if (words.Left()) throw std::invalid_argument("more words than needed");
}

bool PlayScript::ReadPointing(const std::string& command, Words& words) {
  if (command == "point" || command == "click") {
    Point(Kind::MouseMoved, ReadPlace(words));
    if (command == "point") return true;
    Do({Kind::Pressed, {}, Key::MouseLeft});
    Do({Kind::Released, {}, Key::MouseLeft});
  } else if (command == "drag") {
    const Place from = ReadPlace(words), to = ReadPlace(words);
    Drag(from, to, words.NextNumber());
  } else if (command == "touch" || command == "move" || command == "lift") {
    const auto finger = int64_t(words.NextNumber());
    const Kind kind = command == "touch" ? Kind::TouchBegan : command == "move" ? Kind::TouchMoved : Kind::TouchEnded;
    Point(kind, ReadPlace(words), finger);
  } else {
    return false;
  }
  return true;
}

bool PlayScript::ReadWaiting(const std::string& command, Words& words) {
  if (command == "at" || command == "wait") {
    Add([this, time = double(words.NextNumber()), isFromNow = command == "wait"]() mutable {
      if (std::exchange(isFromNow, false)) time += world.clock.now;
      return world.clock.now < time - 1e-5 ? Then::Again : Then::AtOnce;
    });
  } else if (command == "patience") {
    patience = words.NextNumber();
  } else if (command == "until" || command == "expect") {
    WaitFor(ReadCondition(words), command == "until" ? patience : 0);
  } else {
    return false;
  }
  return true;
}

void PlayScript::Do(std::function<void()> act) {
  Add([=] {
    act();
    return Then::AtOnce;
  });
}

void PlayScript::Do(InputEvent event) {
  Add([this, event] {
    world.Get<Input>().Add(event);
    return Then::NextFrame;
  });
}

void PlayScript::Point(Kind kind, Place place, int64_t finger) {
  Add([=, this] {
    world.Get<Input>().Add({kind, place(), {}, finger});
    return Then::NextFrame;
  });
}

void PlayScript::Drag(Place from, Place to, float seconds) {
  Point(Kind::MouseMoved, from);
  Do({Kind::Pressed, {}, Key::MouseLeft});
  Add([=, this, begin = std::optional<double>(), start = Vector2(), end = Vector2()]() mutable {
    if (!begin) {
      begin = world.clock.now;
      start = from();
      end = to();
    }
    const float share = seconds > 0 ? std::min(float(world.clock.now - *begin) / seconds, 1.f) : 1;
    world.Get<Input>().Add({Kind::MouseMoved, Mix(start, end, share)});
    return share < 1 ? Then::Again : Then::NextFrame;
  });
  Do({Kind::Released, {}, Key::MouseLeft});
}

void PlayScript::WaitFor(Condition condition, float patience) {
  Add([=, this, end = std::optional<double>()]() mutable {
    const std::string problem = condition();
    if (problem.empty()) return Then::AtOnce;
    if (!end) end = world.clock.now + patience;
    if (world.clock.now >= *end) Complain(problem);
    return Then::Again;
  });
}

PlayScript::Place PlayScript::ReadPlace(Words& words) {
  if (const std::optional<float> x = NumberIn(words.Peek())) {
    words.Next();
    return [x = *x, y = words.NextNumber()] { return Vector2{x, y}; };
  }
  return [this, path = words.Next()] {
    const Ref<Object> object = FindAnywhere(world, path);
    const std::optional<Vector2> place = object ? PlaceOnScreen(world, *object) : std::nullopt;
    if (!place) Complain("\"" + path + "\" is not in sight.");
    return place.value_or(Vector2());
  };
}

// --- the conditions

static bool Holds(const std::string& left, const std::string& sign, const std::string& right) {
  const std::optional<float> a = NumberIn(left), b = NumberIn(right);
  const auto order = a && b ? *a <=> *b : std::partial_ordering(left <=> right);
  if (sign == "==") return order == 0;
  if (sign == "!=") return order != 0;
  if (sign == "<") return order < 0;
  if (sign == "<=") return order <= 0;
  if (sign == ">") return order > 0;
  if (sign == ">=") return order >= 0;
  throw std::invalid_argument(sign);
}

PlayScript::Condition PlayScript::ReadCondition(Words& words) const {
  const std::string first = words.Next();
  if (first == "no")
    return [opposite = ReadCondition(words)] { return opposite().empty() ? "this should not be so." : ""; };
  if (first == "log")
    return [text = words.Next()] { return Log::Has(text) ? "" : "the log does not say \"" + text + "\"."; };
  if (!words.Left())
    return [=, this] {
      const Ref<Object> object = FindAnywhere(world, first);
      return object && object->IsActive() ? "" : "there is no \"" + first + "\".";
    };

  const std::string field = words.Next(), sign = words.Next(), wanted = words.Next();
  Holds("", sign, "");  // throws now when there is no such sign
  return [=, this]() -> std::string {
    const Ref<Object> object = FindAnywhere(world, first);
    if (!object) return "there is no \"" + first + "\".";
    const std::optional<std::string> value = ReadField(*object, field);
    if (!value) return "\"" + first + "\" has no field \"" + field + "\".";
    return Holds(*value, sign, wanted) ? "" : first + " " + field + " is " + *value + ".";
  };
}
