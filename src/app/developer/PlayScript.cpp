/*
 * Turns a script into a queue of steps and works it off frame by frame. The constructor reads all
 * lines at once: the readers take the words of a line and queue functions that act later. Advance
 * calls the one in front, whose answer says whether to ask it again, to let a frame pass or to go
 * straight on. Meanwhile a listener copies the log into one list, from which log conditions and
 * the final verdict are drawn. Outside a deed, the first complaint stops the script.
 */
#include "app/developer/PlayScript.h"
#include "app/developer/Commands.h"

#include <compare>
#include <cstdio>

#include "app/developer/FrameSheet.h"
#include "app/developer/State.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"
#include "persistence/settings/GameSettings.h"

PlayScript::PlayScript(World& world, const std::string& text, const std::string& name, int restartsDone)
    : world(world), restartsLeft(restartsDone), heard(Log::lines.begin(), Log::lines.end()) {
  // Set before reading, so that mistakes found there are heard too and count as failure. The
  // listener holds this object's address until the destructor takes it away, so the script must
  // stay where it is.
  Log::listener = [this](const Log::Line& line) { heard.push_back(line); };
  for (const ScriptLine& line : LinesOf(text, name)) try {
      origin = line.origin;
      Read(Words(line.text));
    } catch (const std::exception&) {
      // Missing words, wrong numbers and unknown commands all arrive here as exceptions. Complain
      // stops the script, so not even the good lines before this one are played.
      Complain((hasFingersOnly ? "this makes no sense to fingers: " : "this makes no sense: ") + line.text);
      break;
    }
}

void PlayScript::Advance() {
  while (!IsDone()) {
    // Complain names this origin, so it has to be that of the step being done and no longer that
    // of the line read last.
    origin = steps.front().origin;
    const Then then = steps.front().act();
    // The step stays in front and keeps what it has captured, such as the time when its waiting
    // ends.
    if (then == Then::Again || isStopped) return;
    steps.pop_front();
    if (then == Then::NextFrame) return;
  }
}

void PlayScript::End() {
  // A script that stopped by an error or for a restart counts as done, so it gets no second error
  // here.
  if (!IsDone()) Complain("the game ended before the script did.");
}

void PlayScript::Complain(const std::string& what) {
  // During a deed the trouble is only kept, a later one replacing an earlier one; nothing is
  // logged and the script is not stopped.
  if (deed) {
    deed->trouble = origin + ": " + what;
    return;
  }
  Log::Error(origin + ": " + what);
  isStopped = true;
}

bool PlayScript::HasFailed() const {
  // Errors of the game count as well as those of the script. The expected ones are gathered while
  // reading, so they also excuse errors that came up before their line's turn. A part of the
  // error's text is enough.
  return std::ranges::any_of(heard, [&](const Log::Line& line) {
    const auto IsPart = [&](const std::string& words) { return line.text.find(words) != line.text.npos; };
    return line.level == Log::Level::Error && std::ranges::none_of(expectedErrors, IsPart);
  });
}

// --- the commands

void PlayScript::Read(Words words) {
  const std::string command = words.Next();
  if (command == "error") {
    expectedErrors.push_back(words.Next());
  } else if (command == "restart") {
    const bool isForNewPlayer = words.Left();
    if (isForNewPlayer && words.Next() != "afresh") throw std::invalid_argument(command);
    // With two restarts done, the first two "restart" lines drop the steps gathered so far, and
    // the third becomes a step that stops this run. Only steps are dropped: patience, fingers and
    // expected errors from earlier lines still hold.
    if (restartsLeft-- > 0) steps.clear();
    else Do([=, this] { isStopped = wantsRestart = true, wantsNewPlayer = isForNewPlayer; });
  } else if (!ReadHabits(command, words) && !ReadWaiting(command, words) && !ReadLooking(command, words)) {
    // Queued ahead of the command's own steps, so that a following "until log" finds what the
    // command caused and no older lines.
    Do([this] { firstNews = heard.size(); });
    if (!ReadChanging(command, words) && !ReadPointing(command, words) && !ReadTouching(command, words) &&
        !ReadKeys(command, words))
      throw std::invalid_argument(command);
  }
  if (words.Left()) throw std::invalid_argument("more words than needed");
}

bool PlayScript::ReadWaiting(const std::string& command, Words& words) {
  if (command == "wait") {
    Wait(words.NextNumber());
  } else if (command == "at") {
    // The clock adds up frames and may land a hair short of the time. Without the tolerance that
    // would cost one more frame.
    Add([this, time = words.NextNumber()] { return world.clock.now < time - 1e-5 ? Then::Again : Then::AtOnce; });
  } else if (command == "patience") {
    // Set while reading, so it holds for the lines below and leaves waits that are already queued
    // as they are.
    patience = words.NextNumber();
  } else if (command == "until" || command == "expect") {
    // Without patience, "expect" complains at the first look if the condition does not hold.
    WaitFor(ReadCondition(words, command == "until"), command == "until" ? patience : 0);
  } else {
    return false;
  }
  return true;
}

bool PlayScript::ReadChanging(const std::string& command, Words& words) {
  if (command == "seed") {
    Do([this, seed = uint64_t(words.NextNumber())] { world.random = Random(seed); });
  } else if (command == "scene") {
    Do([this, scene = words.Next()] { world.LoadScene(scene); });
    WaitFor([this] { return world.IsLoadingScene() ? "the scene is still loading." : ""; }, patience);
  } else if (command == "size") {
    const int width = int(words.NextNumber()), height = int(words.NextNumber());
    Add([=] {
      if (Window* window = Window::Current()) window->SetSize(width, height);
      return Then::NextFrame;
    });
  } else if (command == "language") {
    const std::string name = words.Next();
    const auto language = std::ranges::find(NamesOf<Language>(), name, [](const NamedValue& each) {
      return each.value ? GameSettings::GetLanguageStringForLanguage(Language(each.value)) : "";
    });
    // No later reader knows "language", so an unknown name ends as a line that makes no sense.
    if (language == NamesOf<Language>().end()) return false;
    Do([language] { GameSettings::ApplyGameLanguage(Language(language->value), true); });
  } else if (command == "make") {
    const std::string recipe = words.Next();
    const Vector3 place{words.NextNumber(), words.NextNumber(), words.NextNumber()};
    Do([=, this] { world.Make(Template(recipe), place); });
  } else if (command == "cheat") {
    // The step gets its own copy of the words. Those of the line are then used up below, because
    // Read throws when any are left.
    Do([this, line = words]() mutable {
      try {
        GiveCommand(world, line);
      } catch (const std::logic_error& mistake) {
        Complain(mistake.what());
      }
    });
    while (words.Left()) words.Next();
  } else if (command == "set" || command == "call") {
    const std::string path = words.Next(), member = words.Next();
    // "call" can do without a text, but "set" cannot: there a missing one throws while the script
    // is read.
    const std::string text = command == "set" || words.Left() ? words.Next() : "";
    Do([=, this] {
      const Ref<Object> object = FindAnywhere(world, path);
      if (!object) Complain("there is no \"" + path + "\".");
      else if (!(command == "set" ? WriteField : MakeCall)(*object, member, text))
        Complain("\"" + path + "\" has no \"" + member + "\".");
    });
  } else {
    return false;
  }
  return true;
}

bool PlayScript::ReadLooking(const std::string& command, Words& words) {
  if (command == "picture") {
    TakePicture([this, file = words.Next()](const Picture& picture) {
      if (!picture.WritePng(file)) Complain("the picture could not be saved.");
    });
  } else if (command == "sheet") {
    const std::string file = words.Next();
    const int count = int(words.NextNumber());
    const float seconds = words.NextNumber();
    const Place subject = words.Left() ? ReadPlace(words) : nullptr;
    const auto sheet = std::make_shared<FrameSheet>(count);
    for (int i = 0; i < count; ++i) {
      // Taking a picture uses up one frame itself. At 60 frames a second, pictures 0.5 s apart
      // need a wait of 0.4833 s.
      if (i > 0) Wait(seconds - 1 / world.clock.frameRate);
      TakePicture([=](const Picture& frame) {
        // The place is asked for anew with each picture, so the detail follows a subject that
        // moves.
        if (subject) sheet->AddDetail(frame, subject().place);
        else sheet->Add(frame);
      });
    }
    Do([=, this] {
      if (!sheet->Whole().WritePng(file)) Complain("the sheet could not be saved.");
    });
  } else if (command == "show") {
    const std::string path = words.Next(), field = path.starts_with('$') ? "" : words.Next();
    Do([=, this] {
      const Ref<Object> object = FindAnywhere(world, path);
      // A value that cannot be read is printed as "missing" and does not stop the script.
      const auto value = field.empty() ? ReadStatic(world, path) : object ? ReadField(*object, field) : std::nullopt;
      std::printf("%.1f s: %s %s: %s\n", world.clock.now, path.c_str(), field.c_str(),
                  value.value_or("missing").c_str());
    });
  } else if (command == "note") {
    Do([this, name = words.Next()] {
      const std::optional<float> number = NumberIn(ReadStatic(world, name).value_or(""));
      if (number) noted[name] = *number;
      else Complain("\"" + name + "\" is no number.");
    });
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

void PlayScript::Wait(float seconds) {
  Add([=, this, end = std::optional<double>()]() mutable {
    if (!end) end = world.clock.now + seconds;
    return world.clock.now < *end - 1e-5 ? Then::Again : Then::AtOnce;
  });
}

void PlayScript::WaitFor(Condition condition, float patience) {
  Add([=, this, end = std::optional<double>()]() mutable {
    const std::string problem = condition();
    if (problem.empty()) return Then::AtOnce;
    // Patience is measured by realNow, whereas Wait and "at" go by the clock's now. It starts with
    // the first failed look.
    if (!end) end = world.clock.realNow + patience;
    if (world.clock.realNow >= *end) Complain(problem);
    return Then::Again;
  });
}

void PlayScript::TakePicture(std::function<void(const Picture&)> use) {
  Add([this] {
    // Switched on a frame ahead, so that a frame is drawn before the picture is taken. Drawing is
    // off afterwards, whatever it was before.
    world.Get<Drawing>().isOn = true;
    return Then::NextFrame;
  });
  Do([=, this] {
    use(world.Get<Drawing>().ScreenPicture());
    world.Get<Drawing>().isOn = false;
  });
}

// --- the conditions

static bool Holds(const std::string& left, const std::string& sign, const std::string& right) {
  // Two numbers are compared as numbers, so 10 is more than 9. If either side is none, both are
  // compared as text, and "10" comes before "9a".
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

PlayScript::Condition PlayScript::ReadCondition(Words& words, bool isAwaited) {
  const std::string first = words.Next();
  // What follows "no" is read as not awaited, so "no log" searches everything heard, even under
  // "until".
  if (first == "no")
    return [opposite = ReadCondition(words, false)] { return opposite().empty() ? "this should not be so." : ""; };
  if (first == "any")
    return [place = ReadAny(words)] {
      const Sighting seen = place();
      return seen.problem + seen.cover;
    };
  if (first == "log")
    return [=, this, text = words.Next()]() -> std::string {
      for (size_t line = isAwaited ? firstNews : 0; line < heard.size(); ++line) {
        // A line looked at is used up, the matching one too. Two "until log" with the same text
        // therefore need two such lines. "expect log" starts from the first line and uses up
        // nothing.
        if (isAwaited) firstNews = line + 1;
        if (heard[line].text.find(text) != text.npos) return "";
      }
      return "the log does not say \"" + text + "\".";
    };
  if (!words.Left())
    return [=, this] {
      const Ref<Object> object = FindAnywhere(world, first);
      return object && object->IsActive() ? "" : "there is no \"" + first + "\".";
    };

  const bool isStatic = first.starts_with('$');
  const std::string field = isStatic ? "" : words.Next(), sign = words.Next(), wanted = words.Next();
  Holds("", sign, "");  // throws now when there is no such sign
  return [=, this]() -> std::string {
    const Ref<Object> object = isStatic ? nullptr : FindAnywhere(world, first);
    const auto value = isStatic ? ReadStatic(world, first) : object ? ReadField(*object, field) : std::nullopt;
    if (!value) return object ? "\"" + first + "\" has no field \"" + field + "\"." : "there is no \"" + first + "\".";
    const auto share = wanted.ends_with('%') ? NumberIn(wanted.substr(0, wanted.size() - 1)) : std::nullopt;
    const auto before = share ? noted.find(first) : noted.end();
    // If 200 was noted under this name, "50%" becomes 100 for the comparison. Only "note" fills
    // the list, and it reads statics.
    const std::string right = before != noted.end() ? std::to_string(before->second * *share / 100) : wanted;
    return Holds(*value, sign, right) ? "" : first + (isStatic ? "" : " " + field) + " is " + *value + ".";
  };
}
