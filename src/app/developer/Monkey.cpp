/*
 * Produces random input, one event a frame, and tells what the game has left locked. Act takes the
 * next entry from plan and has Plan fill it again when it is empty. Plan draws a kind of deed by
 * lot and adds its events, mostly through PlanStroke, with AnyButton and AnyThing choosing the
 * places by AimAt. GoBack plans a way out of an open screen instead. All chance comes from the
 * world's random numbers.
 */
#include "app/developer/Monkey.h"

#include "app/developer/Aiming.h"
#include "app/developer/State.h"
#include "core/registry/ObjectRegistration.h"
#include "core/util/ListUtil.h"
#include "engine/canvas/Pointer.h"
#include "engine/canvas/Widget.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "persistence/clock/PauseController.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"
#include "player/petting/DogPettingController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/ModalScreen.h"

void Monkey::Act() {
  if (plan.empty()) Plan();
  // Plan ends with a pause of at least one frame, so there is an entry to take. An empty entry is
  // a frame without input.
  const std::optional<InputEvent> deed = plan.front();
  plan.pop_front();
  if (!deed) return;
  using enum InputEvent::Kind;
  // A press carries no place of its own, so the last one is kept for WouldQuit.
  if (deed->kind == MouseMoved || deed->kind == TouchBegan) pointer = deed->position;
  // Clearing the plan drops the rest of the deed along with the press. Key presses are judged by
  // the pointer's place as well.
  if ((deed->kind == Pressed || deed->kind == TouchBegan) && WouldQuit(pointer)) plan.clear();
  else world.Get<Input>().Add(*deed);
}

bool Monkey::IsShutOut() const {
  const auto hud = GlobalIfAny<GUIManagerPens>();
  return hud && !hud->GetGUIInteractiveStatus();
}

std::string Monkey::LeftLocked() const {
  const auto hud = GlobalIfAny<GUIManagerPens>();
  // Locks are to be expected outside of play or under a modal screen, so they are looked at only
  // without these.
  if (!hud || hud->currentGUIMode != GUIMode::PLAY || world.FindComponent<ModalScreen>()) return "";
  std::string locked;
  if (world.Get<SFXOverlord>().IsWorldSilent()) locked += "The home stays silent. ";
  if (const auto focus = PenFocus::Of(world); focus && !focus->IsInputAllowed()) locked += "The camera stays locked. ";
  const auto hand = GlobalIfAny<ObjectGrabber>();
  const auto petting = GlobalIfAny<DogPettingController>();
  // In petting mode the hand is locked on purpose.
  if (hand && !hand->DragEnabled() && !(petting && petting->InPettingMode())) locked += "The hand stays locked. ";
  if (const auto pause = GlobalIfAny<PauseController>(); pause && pause->IsPaused()) locked += "Time stays still. ";
  return locked;
}

std::string Monkey::OpenScreens() const {
  std::string all;
  for (const Ref<ModalScreen>& screen : world.FindComponents<ModalScreen>()) all += " " + PathOf(*screen->object);
  return all;
}

// The first call tries Escape, the second a button, and so on. Escape replaces the whole plan, so
// call this between deeds, or a stroke under way loses its release.
void Monkey::GoBack() {
  // Some screens want an answer rather than Escape.
  if (std::exchange(hasTriedEscape, !hasTriedEscape)) {
    if (const std::optional<Vector2> place = AnyButton()) PlanStroke(*place, *place, 0);
  } else {
    plan = {InputEvent{InputEvent::Kind::Pressed, {}, Key::Escape},
            InputEvent{InputEvent::Kind::Released, {}, Key::Escape}};
  }
  PlanPause(60);
}

bool Monkey::WouldQuit(Vector2 place) const {
  // Looks at all hits there, not just the foremost, for a canvas object with Quit anywhere in its
  // path.
  return std::ranges::any_of(
      world.Get<Pointer>().HitsAt(place * world.Get<Drawing>().ScreenSize(), 60),
      [](const PointerHit& hit) { return hit.canvas && PathOf(*hit.object).find("Quit") != std::string::npos; });
}

void Monkey::Plan() {
  using enum InputEvent::Kind;
  // Escape stands here twice and so comes up in 2 of 13 cases.
  static constexpr Key keys[] = {Key::Escape, Key::Escape, Key::P, Key::B,     Key::Q,      Key::E,        Key::Z,
                                 Key::X,      Key::W,      Key::S, Key::Space, Key::Delete, Key::LeftShift};
  // Each limit below adds to the one before: 45 in 100 deeds press a button, the next 25 tap a
  // thing, 12 drag one, and so on down to 1 that swaps mouse and fingers.
  const float lot = world.random.Fraction();
  if (lot < 0.45f) {
    const Vector2 place = AnyButton().value_or(Anywhere());
    PlanStroke(place, place, 0);
  } else if (lot < 0.7f) {
    const Vector2 place = world.random.Fraction() < 0.7f ? AnyThing() : Anywhere();
    PlanStroke(place, place, 0);
    if (world.random.Fraction() < 0.3f) PlanStroke(place, place, 0);
  } else if (lot < 0.82f) {
    const Vector2 from = AnyThing();
    PlanStroke(from, Anywhere(), int(world.random.Between(10, 90)));
  } else if (lot < 0.85f) {
    const Vector2 from = Anywhere();
    // Goes only a tenth of the way to another random place, which keeps these drags short.
    PlanStroke(from, from + (Anywhere() - from) * 0.1f, 10,
               world.random.Fraction() < 0.5f ? Key::MouseRight : Key::MouseMiddle);
  } else if (lot < 0.93f) {
    // Cutting off the fraction gives 0 to 12; the 0.01 keeps the upper end from becoming 13, past
    // the last key.
    const Key key = keys[size_t(world.random.Between(0, std::size(keys) - 0.01f))];
    plan.insert(plan.end(), {InputEvent{Pressed, {}, key}, InputEvent{Released, {}, key}});
  } else if (lot < 0.95f) {
    const Vector2 first = AnyThing(), second = AnyButton().value_or(Anywhere());
    // Finger 0 stays down on a thing while finger 1 taps elsewhere, whatever usesFingers says.
    plan.push_back(InputEvent{TouchBegan, first, {}, 0});
    PlanPause(20);
    plan.insert(plan.end(), {InputEvent{TouchBegan, second, {}, 1}, InputEvent{TouchEnded, second, {}, 1},
                             InputEvent{TouchEnded, first, {}, 0}});
  } else if (lot < 0.97f) {
    plan.push_back(InputEvent{Wheel, {0, world.random.Between(-2, 2)}});
  } else if (lot < 0.99f) {
    plan.push_back(InputEvent{.kind = Typed, .text = "<b>旺 7"});
  } else {
    usesFingers = !usesFingers;
  }
  PlanPause(int(world.random.Between(1, 30)));
}

// With 0 frames this is a tap on the spot. Otherwise it moves evenly and arrives in the last
// frame: from 0.2 to 0.6 in 4 frames passes 0.3, 0.4 and 0.5. Fingers ignore the button.
void Monkey::PlanStroke(Vector2 from, Vector2 to, int frames, Key button) {
  using enum InputEvent::Kind;
  plan.push_back(InputEvent{usesFingers ? TouchBegan : MouseMoved, from});
  if (!usesFingers) plan.push_back(InputEvent{Pressed, {}, button});
  for (int frame = 1; frame <= frames; ++frame)
    plan.push_back(InputEvent{usesFingers ? TouchMoved : MouseMoved, Mix(from, to, float(frame) / float(frames))});
  plan.push_back(usesFingers ? InputEvent{TouchEnded, to} : InputEvent{Released, {}, button});
}

std::optional<Vector2> Monkey::AnyButton() {
  std::vector<Ref<Widget>> widgets = world.FindComponents<Widget>();
  // Taking the first that fits from a shuffled list tests no more widgets than needed.
  ListUtil::ShuffleList(widgets, world.random);
  for (const Ref<Widget>& widget : widgets)
    if (const std::optional<Aim> aim = widget->isInteractable ? AimAt(*widget->object) : std::nullopt;
        aim && !aim->cover)
      return aim->place;
  return std::nullopt;
}

// Unlike AnyButton it accepts covered things, so the press may meet something else. Without a
// registry or a visible thing it takes any place.
Vector2 Monkey::AnyThing() {
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  std::vector<Ref<Object>> things =
      registry ? registry->GetAllObjectsForTag(TagsEnum::ALL) : std::vector<Ref<Object>>();
  ListUtil::ShuffleList(things, world.random);
  for (const Ref<Object>& thing : things)
    if (const std::optional<Aim> aim = AimAt(*thing)) return aim->place;
  return Anywhere();
}
