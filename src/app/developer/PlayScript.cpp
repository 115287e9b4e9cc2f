#include "app/developer/PlayScript.h"

#include <charconv>
#include <cstdio>
#include <iomanip>
#include <limits>
#include <sstream>

#include "app/developer/State.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"

using Kind = InputEvent::Kind;

static std::optional<float> NumberIn(const std::string& text) {
  float number;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

PlayScript::PlayScript(World& world, const std::string& text, std::string name) : world(world), name(std::move(name)) {
  std::istringstream lines(text);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    Words words;
    std::istringstream rest(line);
    for (std::string word; rest >> std::quoted(word) && word[0] != '#';) words.push_back(word);
    if (words.empty() || Read(words, number)) continue;
    Complain(number, "this makes no sense: " + line);
    break;
  }
}

void PlayScript::Advance() {
  while (!steps.empty()) {
    const Then then = steps.front()();
    if (then == Then::Again || steps.empty()) return;
    steps.pop_front();
    if (then == Then::NextFrame) return;
  }
}

void PlayScript::Complain(int line, const std::string& what) {
  Log::Error(name + ":" + std::to_string(line) + ": " + what);
  steps.clear();
}

bool PlayScript::HasFailed() const {
  return std::ranges::any_of(Log::lines, [&](const Log::Line& line) {
    const auto IsPart = [&](const std::string& words) { return line.text.find(words) != line.text.npos; };
    return line.level == Log::Level::Error && std::ranges::none_of(expectedErrors, IsPart);
  });
}

// --- the commands

bool PlayScript::Read(const Words& words, int line) {
  const std::string& command = words[0];
  const auto Is = [&](std::string_view wanted, size_t count) { return command == wanted && words.size() == count + 1; };

  std::vector<float> numbers;
  for (const std::string& word : words) numbers.push_back(NumberIn(word).value_or(0));
  const auto Place = [&](size_t i) { return Vector2{numbers[i], numbers[i + 1]}; };
  const auto Event = [&](Kind kind, Vector2 place = {}) { return InputEvent{kind, place, {}, int64_t(numbers[1])}; };

  if (Is("press", 1) || Is("release", 1) || Is("tap", 1)) {
    const std::optional<Key> key = ValueOf<Key>(words[1]);
    if (!key) return false;
    if (command != "release") Add({Kind::Pressed, {}, *key});
    if (command != "press") Add({Kind::Released, {}, *key});
  } else if (Is("point", 2)) {
    Add({Kind::MouseMoved, Place(1)});
  } else if (Is("click", 2)) {
    Add({Kind::MouseMoved, Place(1)});
    Add({Kind::Pressed, {}, Key::MouseLeft});
    Add({Kind::Released, {}, Key::MouseLeft});
  } else if (Is("drag", 5)) {
    Add({Kind::MouseMoved, Place(1)});
    Add({Kind::Pressed, {}, Key::MouseLeft});
    AddWay(Place(1), Place(3), numbers[5]);
    Add({Kind::Released, {}, Key::MouseLeft});
  } else if (Is("wheel", 1)) {
    Add({Kind::Wheel, {0, numbers[1]}});
  } else if (Is("touch", 3)) {
    Add(Event(Kind::TouchBegan, Place(2)));
  } else if (Is("move", 3)) {
    Add(Event(Kind::TouchMoved, Place(2)));
  } else if (Is("lift", 3)) {
    Add(Event(Kind::TouchEnded, Place(2)));
  } else if (Is("type", 1)) {
    Add({.kind = Kind::Typed, .text = words[1]});

  } else if (Is("seed", 1)) {
    Add([this, seed = uint64_t(numbers[1])] { world.random = Random(seed); });
  } else if (Is("scene", 1)) {
    Add([this, scene = words[1]] { world.LoadScene(scene); });
    AddWait([this] { return world.IsLoadingScene() ? "the scene is still loading" : ""; }, patience, line);
  } else if (Is("at", 1) || Is("wait", 1)) {
    const double time = numbers[1];
    steps.push_back([this, time, isFromNow = command == "wait", from = std::optional<double>()]() mutable {
      if (!from) from = isFromNow ? world.clock.now : 0;
      return world.clock.now < *from + time - 1e-5 ? Then::Again : Then::AtOnce;
    });
  } else if (Is("patience", 1)) {
    patience = numbers[1];
  } else if (command == "until" || command == "expect") {
    const Condition condition = ReadCondition({words.begin() + 1, words.end()});
    if (!condition) return false;
    AddWait(condition, command == "until" ? patience : 0, line);
  } else if (Is("error", 1)) {
    expectedErrors.push_back(words[1]);
  } else if (Is("show", 2)) {
    Add([this, path = words[1], field = words[2]] {
      const Ref<Object> object = FindAnywhere(world, path);
      std::printf("%s %s = %s\n", path.c_str(), field.c_str(),
                  object ? ReadField(*object, field).value_or("?").c_str() : "?");
    });
  } else {
    return false;
  }
  return true;
}

void PlayScript::Add(InputEvent event) {
  steps.push_back([this, event] {
    world.Get<Input>().Add(event);
    return Then::NextFrame;
  });
}

void PlayScript::AddWay(Vector2 from, Vector2 to, float seconds) {
  steps.push_back([=, this, begin = world.clock.now, hasBegun = false]() mutable {
    if (!std::exchange(hasBegun, true)) begin = world.clock.now;
    const float share = seconds > 0 ? std::min(float(world.clock.now - begin) / seconds, 1.f) : 1;
    world.Get<Input>().Add({Kind::MouseMoved, Mix(from, to, share)});
    return share < 1 ? Then::Again : Then::NextFrame;
  });
}

void PlayScript::AddWait(Condition condition, float patience, int line) {
  steps.push_back([=, this, end = std::optional<double>()]() mutable {
    const std::string problem = condition();
    if (problem.empty()) return Then::AtOnce;
    if (!end) end = world.clock.now + patience;
    if (world.clock.now >= *end) Complain(line, problem);
    return Then::Again;
  });
}

// --- the conditions

static bool Holds(const std::string& left, const std::string& sign, const std::string& right) {
  const std::optional<float> a = NumberIn(left), b = NumberIn(right);
  const auto order = a && b ? *a <=> *b : std::partial_ordering(left <=> right);
  if (sign == "==") return order == 0;
  if (sign == "!=") return order != 0;
  if (sign == "<") return order < 0;
  if (sign == ">") return order > 0;
  if (sign == "<=") return order <= 0;
  return order >= 0;
}

PlayScript::Condition PlayScript::ReadCondition(Words words) const {
  if (!words.empty() && words[0] == "no") {
    const Condition opposite = ReadCondition({words.begin() + 1, words.end()});
    if (!opposite) return nullptr;
    return [=] { return opposite().empty() ? "this should not be so." : ""; };
  }
  if (words.size() == 2 && words[0] == "log")
    return [=] { return Log::Has(words[1]) ? "" : "the log does not say \"" + words[1] + "\"."; };
  if (words.size() == 1)
    return [=, this] {
      const Ref<Object> object = FindAnywhere(world, words[0]);
      return object && object->IsActive() ? "" : "there is no \"" + words[0] + "\".";
    };

  static const Words signs{"==", "!=", "<", ">", "<=", ">="};
  if (words.size() != 4 || !std::ranges::count(signs, words[2])) return nullptr;
  return [=, this]() -> std::string {
    const Ref<Object> object = FindAnywhere(world, words[0]);
    if (!object) return "there is no \"" + words[0] + "\".";
    const std::optional<std::string> value = ReadField(*object, words[1]);
    if (!value) return "\"" + words[0] + "\" has no field \"" + words[1] + "\".";
    return Holds(*value, words[2], words[3]) ? "" : words[0] + " " + words[1] + " is " + *value + ".";
  };
}
