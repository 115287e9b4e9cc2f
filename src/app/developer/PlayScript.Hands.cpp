// What a script does with mouse, fingers and keys.
#include "app/developer/PlayScript.h"
#include "app/developer/Aiming.h"
#include "app/developer/Ledger.h"
#include "app/developer/Monkey.h"
#include "app/developer/State.h"
#include "core/util/ListUtil.h"
#include "engine/input/Input.h"

using Kind = InputEvent::Kind;

// Commands are tried by one reader after another, and false means "not mine". This one comes last,
// so its false makes Read throw. Under fingers only, "tap" has already been taken by ReadPointing
// as a press on a place; here it is a key.
bool PlayScript::ReadKeys(const std::string& command, Words& words) {
  if (command == "type") {  // phones have a keyboard for that
    Do({.kind = Kind::Typed, .text = words.Next()});
  } else if (command == "close") {
    Do({Kind::CloseWindow});
  } else if (hasFingersOnly) {
    return false;
  } else if (command == "press" || command == "release" || command == "tap") {
    const Key key = words.NextKey();
    // "tap" passes both tests. Each event step ends its frame, so the game meets the press and the
    // release in two successive frames.
    if (command != "release") Do({Kind::Pressed, {}, key});
    if (command != "press") Do({Kind::Released, {}, key});
  } else if (command == "wheel") {
    Do({Kind::Wheel, {0, words.NextNumber()}});
  } else {
    return false;
  }
  return true;
}

bool PlayScript::ReadPointing(const std::string& command, Words& words) {
  // An empty finger means the mouse throughout. This is settled while the script is read, so
  // "fingers" changes only the lines after it.
  const Finger finger = hasFingersOnly ? Finger(0) : std::nullopt;
  if (command == "fingers") {
    hasFingersOnly = true;
  } else if (command == "monkey") {
    LetMonkeyPlay(words.NextNumber());
  } else if (command == "point" && !finger) {
    // Read into a variable first: C++ does not fix the order in which a call's arguments are
    // evaluated, and the place and the seconds take their words from the same line.
    const Place place = ReadPlace(words);
    Move(finger, place, words.Left() ? words.NextNumber() : 0);
  } else if (command == "click" || command == "double" || command == "hold" || (finger && command == "tap")) {
    const Place place = ReadPlace(words);
    Press(finger, place);
    if (command == "hold") Wait(words.NextNumber());
    Release(finger);
    if (command != "double") return true;
    // The place is wherever the first press went down, asked for when this step runs. Looking for
    // the object again could start another wait, and the two clicks would drift apart.
    Press(finger, [=, this] { return Sighting{.place = pointers[finger], .isHasty = true}; });
    Release(finger);
  } else if (command == "drag" || (finger && command == "swipe")) {
    Press(finger, ReadPlace(words));
    const Place to = ReadPlace(words);
    Move(finger, to, words.NextNumber());
    Release(finger);
  } else if (command == "rub") {
    Press(finger, ReadPlace(words));
    // Eight strokes of 0.2 s, each starting from where the pointer then is. Steps of 0.02 to the
    // right and to the left cancel out, so the rub ends where it began.
    for (const float way : {0.02f, -0.02f, 0.02f, -0.02f, 0.02f, -0.02f, 0.02f, -0.02f})
      Move(
          finger,
          [=, this] {
            return Sighting{world.Get<Input>().PointerInView() + Vector2{way, 0}};
          },
          0.2f);
    Release(finger);
  } else {
    return false;
  }
  return true;
}

/// Nothing may get lost meanwhile, and in the end there has to be a way back to the HUD.
void PlayScript::LetMonkeyPlay(float seconds) {
  static constexpr float longestWayBack = 180;  // a lesson may want one of many buttons
  // Shared, because the playing step and the judging step below need the same monkey, and a
  // std::function must be able to copy what it holds.
  const auto monkey = std::make_shared<Monkey>(world);
  const auto ledger = std::make_shared<Ledger>(world);
  Add([=, this, left = seconds]() mutable {
    left -= world.clock.realFrame;
    if (const std::string faults = ledger->Faults(); !faults.empty()) Complain(faults);
    // The count goes on below zero while the monkey looks for its way home. After "monkey 60" it
    // heads back from 60 s on, and gives up at the first pause between deeds after 240 s.
    if (monkey->IsBetweenDeeds() && left <= 0) {
      if (!monkey->IsShutOut() || left < -longestWayBack) return Then::AtOnce;
      monkey->GoBack();
    }
    monkey->Act();
    return Then::Again;
  });
  Do([=, this] {
    if (monkey->IsShutOut()) Complain("nothing leads back to the home from" + monkey->OpenScreens() + ".");
    else if (const std::string locked = monkey->LeftLocked(); !locked.empty()) Complain(locked);
  });
}

bool PlayScript::ReadTouching(const std::string& command, Words& words) {
  if (command != "touch" && command != "move" && command != "lift") return false;
  // The script names the finger itself, so several can be down at once, whether or not "fingers"
  // was given.
  const Finger finger = int64_t(words.NextNumber());
  if (command == "touch") {
    Press(finger, ReadPlace(words));
  } else if (command == "move") {
    const Place place = ReadPlace(words);
    Move(finger, place, words.Left() ? words.NextNumber() : 0);
  } else {
    // A move of 0 seconds takes one frame, so the finger has reached the place before it is
    // lifted.
    if (words.Left()) Move(finger, ReadPlace(words), 0);
    Release(finger);
  }
  return true;
}

// The words are taken now, but the place is worked out when a step asks. Press asks again in each
// frame that it waits, Move just once at its start.
PlayScript::Place PlayScript::ReadPlace(Words& words) {
  if (NumberIn(words.Peek()))
    return [place = Vector2{words.NextNumber(), words.NextNumber()}] { return Sighting{place}; };
  if (words.Skip("world"))
    return [this, point = Vector3{words.NextNumber(), words.NextNumber(), words.NextNumber()}] {
      const std::optional<Vector2> place = PlaceInView(world, point);
      return place ? Sighting{*place} : Sighting{.problem = "that point is not in sight."};
    };
  if (words.Skip("any")) return ReadAny(words);
  // Every call draws another place, so a press that has to wait does not keep to its first choice.
  if (words.Skip("somewhere"))
    return [this] { return Sighting{{lots.Between(0.2f, 0.75f), lots.Between(0.2f, 0.5f)}}; };
  if (words.Skip("by"))
    return [this, way = Vector2{words.NextNumber(), words.NextNumber()}] {
      return Sighting{world.Get<Input>().PointerInView() + way};
    };
  const bool mayBeCovered = words.Skip("covered");
  return [=, this, path = words.Next(), before = std::optional<Vector2>()]() mutable {
    Sighting seen = Look(FindAnywhere(world, path), path);
    if (mayBeCovered) seen.cover.clear();
    // With nothing seen before, (9, 9) stands in, far outside the window. So the first look at
    // something on a canvas counts as moving, and a press needs two looks less than 0.002 apart:
    // 0.500 and then 0.501 is at rest.
    seen.isMoving = seen.isMoving && (seen.place - before.value_or(Vector2{9, 9})).Length() > 0.002f;
    before = seen.place;
    return seen;
  };
}

/// By chance, one of all that fit and can be pressed now.
PlayScript::Place PlayScript::ReadAny(Words& words) {
  return [this, path = words.Next(), chosen = Ref<Object>(), before = Vector2()]() mutable {
    Sighting seen{.problem = "there is no \"" + path + "\" to press."};
    std::vector<Ref<Object>> found = FindAll(world, path);
    ListUtil::ShuffleList(found, lots);
    // The one chosen last time is tried first. Otherwise the shuffle could bring up a new one in
    // each frame, and none would be seen twice and found at rest.
    std::ranges::partition(found, [&](const Ref<Object>& object) { return object == chosen; });
    for (const Ref<Object>& object : found) {
      seen = Look(object, path);
      if (!seen.problem.empty() || !seen.cover.empty()) continue;
      seen.isMoving = object != chosen || (seen.place - before).Length() > 0.002f;  // what falls would be missed
      chosen = object;
      before = seen.place;
      break;
    }
    return seen;
  };
}

// Here isMoving only says that the object is on a canvas. Look keeps no memory, so its callers
// compare the place with the one they saw before.
PlayScript::Sighting PlayScript::Look(const Ref<Object>& object, const std::string& path) const {
  const std::optional<Aim> aim = object && object->IsActive() ? AimAt(*object) : std::nullopt;
  if (!aim) return {.problem = "\"" + path + "\" is not in sight."};
  Sighting seen{.place = aim->place, .isMoving = aim->isOnCanvas};
  if (aim->cover) seen.cover = "\"" + path + "\" is covered by " + PathOf(*aim->cover) + ".";
  return seen;
}

void PlayScript::Do(InputEvent event) {
  Add([this, event] {
    world.Get<Input>().Add(event);
    return Then::NextFrame;
  });
}

/// Like a player, it gives a screen a moment to arrive and come to rest.
void PlayScript::Press(Finger finger, Place place) {
  static constexpr double longestWait = 1.5;
  Add([=, this, end = std::optional<double>()]() mutable {
    // The time runs from the first call, as the step was made when the script was read, perhaps
    // long before its turn.
    if (!end) end = world.clock.realNow + longestWait;
    const Sighting seen = place();
    const std::string problem = seen.problem + seen.cover;
    const bool isTooSoon =
        !seen.isHasty && world.Get<Pointer>().IsStray(seen.place * world.Get<Drawing>().ScreenSize());
    // When the time is up, only a problem or a cover prevents the press. Something still moving is
    // pressed all the same.
    if ((seen.isMoving || isTooSoon || !problem.empty()) && world.clock.realNow < *end) return Then::Again;
    if (!problem.empty()) {
      Complain(problem);
      return Then::NextFrame;  // a finger that came down all the same would stay there
    }
    pointers[finger] = seen.place;
    world.Get<Input>().Add({finger ? Kind::TouchBegan : Kind::MouseMoved, seen.place, {}, finger.value_or(0)});
    return Then::NextFrame;
  });
  // The mouse has only been moved so far and goes down in a step of its own. For a finger,
  // TouchBegan was already the press.
  if (!finger) Do({Kind::Pressed, {}, Key::MouseLeft});
}

void PlayScript::Move(Finger finger, Place place, float seconds) {
  Add([=, this, begin = std::optional<double>(), from = Vector2(), to = Vector2()]() mutable {
    if (!begin) {
      begin = world.clock.realNow;
      const Sighting seen = place();
      if (!seen.problem.empty()) Complain(seen.problem);
      // Both ends are fixed in the first frame: the start is where earlier steps left the pointer,
      // and a target that moves later is not followed.
      from = pointers[finger];
      to = seen.place;
    }
    // With 0.4 seconds, the share is 0.25 after 0.1 s, a quarter of the way. With 0 seconds it is
    // 1 at once, without a division by zero.
    const float share = seconds > 0 ? std::min(float(world.clock.realNow - *begin) / seconds, 1.f) : 1;
    pointers[finger] = Mix(from, to, share);
    world.Get<Input>().Add({finger ? Kind::TouchMoved : Kind::MouseMoved, pointers[finger], {}, finger.value_or(0)});
    return share < 1 ? Then::Again : Then::NextFrame;
  });
}

void PlayScript::Release(Finger finger) {
  if (!finger) return Do({Kind::Released, {}, Key::MouseLeft});
  Add([=, this] {
    world.Get<Input>().Add({Kind::TouchEnded, pointers[finger], {}, *finger});
    return Then::NextFrame;
  });
}
