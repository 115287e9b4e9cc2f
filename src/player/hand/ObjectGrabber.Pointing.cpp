// What the empty hand does with the thing under the pointer.
#include "player/hand/ObjectGrabber.h"
#include "core/objects/ObjectUtil.h"
#include "core/util/Tags.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "gut_garden/liquids/LiquidPuddle.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "player/camera/PenFocus.h"
#include "player/controls/MobileCtr.h"
#include "player/cursor/CursorController.h"
#include "player/hand/ClickableObject.h"
#include "player/ring/ObjectIndicatorManager.h"

bool ObjectGrabber::IsTagDraggable(const std::string& tag) {
  static constexpr const char* grabAndClickTags[] = {Tags::POOP,        Tags::EGG,        Tags::TOY,     Tags::FOOD,
                                                     Tags::DOG,         Tags::DIRT_CLUMP, Tags::CAPSULE, Tags::DOG_CORE,
                                                     Tags::SEED_PACKET, Tags::DEN_UPGRADE};
  return std::ranges::count(grabAndClickTags, tag) > 0;
}

static bool IsClickableTag(const std::string& tag) {
  static constexpr const char* others[] = {Tags::DRAGGABLE, Tags::COCOON, Tags::CLICKABLE_OBJECT, Tags::PUDDLE};
  return ObjectGrabber::IsTagDraggable(tag) || IsFixtureTag(tag) || std::ranges::count(others, tag);
}

/// The machine that a press on this part would work.
static Ref<ClickableObject> MachineOf(Object& part) {
  if (part.tag == Tags::CLICKABLE_OBJECT) return part.GetAbove<ClickableObject>();
  return part.Root().tag == Tags::CLICKABLE_OBJECT ? part.Root().Get<ClickableObject>() : nullptr;
}

static bool IsFloorInView(Object& part) {
  const auto wall = part.GetAbove<WallBase>();
  const Ref<PenFocus> focus = PenFocus::Of(part.world);
  if (!wall || wall->wallDirection != WallDirection::DOWN || !focus) return false;
  const Ref<Object> room = &part.Root();
  return room == focus->GetFocusedRoom() || room == focus->GetRoomForFocusedObject();
}

static CursorController::CursorType CursorOver(Object& part) {
  using enum CursorController::CursorType;
  const std::string& tag = part.Root().tag;
  if (ObjectGrabber::IsTagDraggable(tag)) return CLICKABLE;
  if (part.tag == Tags::CLICKABLE_OBJECT || tag == Tags::CLICKABLE_OBJECT) {
    const auto machine = MachineOf(part);
    return machine && machine->CanHighlight() ? CLICKABLE : LOCKED_CLICKABLE;
  }
  if (IsFixtureTag(tag)) return CLICKABLE;
  return tag == Tags::PUDDLE ? BLOWDRY : part.Root().Get<RoomBase>() ? DEFAULT : GRABBABLE;
}

std::optional<Hit> ObjectGrabber::GetHitTarget() const {
  const Input& input = object->world.Get<Input>();
  const bool isLifted = input.IsPointerFinger() && !input.IsDown(Key::MouseLeft) && !input.WasReleased(Key::MouseLeft);
  const auto cursor = GlobalIfAny<CursorController>();
  const auto flags = MobileCtr::Instance();
  if (isLifted || (cursor && cursor->HasOverrideUIElement()) || (flags && flags->IsPointerForCamera())) return {};
  const std::optional<Hit> hit = CastUnderPointer();
  if (!hit) return {};
  Object& part = *hit->object;
  return IsClickableTag(part.Root().tag) || part.tag == Tags::CLICKABLE_OBJECT || IsFloorInView(part) ? hit
                                                                                                      : std::nullopt;
}

bool ObjectGrabber::IsHoldingOrHighlightingObject() const {
  using enum CursorController::CursorType;
  if (GetHighlightedObject() || IsHoldingObject()) return true;
  const Input& input = object->world.Get<Input>();
  if (!DragEnabled() || !input.IsPointerFinger() || !input.WasPressed(Key::MouseLeft)) return false;
  const std::optional<Hit> hit = GetHitTarget();
  const CursorController::CursorType look = hit ? CursorOver(*hit->object) : DEFAULT;
  return look != DEFAULT && look != LOCKED_CLICKABLE;
}

void ObjectGrabber::HoverAndPress() {
  using enum CursorController::CursorType;
  if (frameWait > 0) {
    --frameWait;
    return;
  }
  const Input& input = object->world.Get<Input>();
  const std::optional<Hit> hit = GetHitTarget();
  const CursorController::CursorType look = hit ? CursorOver(*hit->object) : DEFAULT;
  if (const auto cursor = GlobalIfAny<CursorController>()) cursor->SetCursor(look);
  if (look == LOCKED_CLICKABLE) return RemoveHighlight();

  if (input.WasPressed(Key::MouseLeft)) {
    if (hit) return Press(*hit);
    ReportClick(nullptr);
    RemoveHighlight();
  } else if (touchedFixture) {
    FollowFinger(touchedFixture);
    if (input.IsDown(Key::MouseLeft)) return;
    if (IsValidClick()) ReportClick(touchedFixture);
    touchedFixture = nullptr;
  } else if (input.IsDown(Key::MouseLeft)) {
    if (const auto puddle = look == BLOWDRY ? hit->object->Root().Get<LiquidPuddle>() : nullptr) puddle->OnCleanup();
  } else if (look == DEFAULT) {
    RemoveHighlight();
  } else if (!CurrentDogSelectionCallback) {
    const auto machine = MachineOf(*hit->object);
    HighlightObject(machine ? machine->object : &hit->object->Root());
  }
}

void ObjectGrabber::Press(const Hit& hit) {
  Object& root = hit.object->Root();
  const Ref<ClickableObject> machine = MachineOf(*hit.object);
  if (!machine && root.Get<RoomBase>()) {
    if (const auto indicators = GlobalIfAny<ObjectIndicatorManager>()) indicators->ReportFloorClick(hit.point);
    return;
  }
  if (CheckDoubleClick(root)) return DeactivateIndicator();
  if (root.tag == Tags::DOG && object->world.Get<Input>().IsDown(Key::LeftControl)) return;
  if (IsFixtureTag(root.tag)) PressFixture(root);
  else if (machine) machine->OnClick();
  else if (hit.body) PickupObject(hit.body->object, hit.point);
}

/// Its ring opens at once, but a finger may also have come to see its tag.
void ObjectGrabber::PressFixture(Object& root) {
  if (!object->world.Get<Input>().IsPointerFinger()) return ReportClick(&root);
  DeactivateIndicator();
  touchedFixture = &root;
  OpenClick();
}

bool ObjectGrabber::CheckDoubleClick(Object& root) {
  const auto dogs = GlobalIfAny<DogRegistration>();
  const bool isDog = dogs && !IsInBreedingCenter() && (root.tag == Tags::DOG || root.tag == Tags::COCOON);
  const std::optional<uint64_t> dogID = isDog ? std::optional(dogs->GetIDFromDog(&root)) : std::nullopt;
  const double now = object->world.clock.realNow;
  const bool isSecond = dogID && dogID == lastClickedDogID && now - lastClickTime <= doubleClickWindow;
  lastClickedDogID = isSecond ? std::nullopt : dogID;
  lastClickTime = now;
  if (!isSecond) return false;
  dogs->SelectDog(dogID, true);
  object->world.Get<Sound>().Play("contextMenu_click_default");
  if (doubleClickParticles) Make(doubleClickParticles, ObjectUtil::GetObjCenter(&root));
  return true;
}

void ObjectGrabber::ReportClick(Ref<Object> obj) {
  if (const auto indicators = GlobalIfAny<ObjectIndicatorManager>()) indicators->ReportClick(obj);
}

// --- choosing a dog in the breeding centre

void ObjectGrabber::EnterDogSelectionMode(DogSelectionCallback callback) {
  if (CurrentDogSelectionCallback) return Log::Error("Attempting to double enter dog selection mode.");
  CurrentDogSelectionCallback = std::move(callback);
  dogSelectionEnterFrame = object->world.clock.frameNumber;
}

void ObjectGrabber::ExitDogSelectionMode() {
  if (std::exchange(CurrentDogSelectionCallback, nullptr)) DropObject();
}

void ObjectGrabber::ChooseDog() {
  if (object->world.clock.frameNumber <= dogSelectionEnterFrame + 1) return;
  const std::optional<Hit> hit = GetHitTarget();
  const Ref<Object> dog = hit && hit->object->Root().tag == Tags::DOG ? &hit->object->Root() : nullptr;
  if (!dog || IsProtected(dog)) return RemoveHighlight();
  HighlightObject(dog);
  if (!object->world.Get<Input>().WasReleased(Key::MouseLeft)) return;
  const DogSelectionCallback chosen = CurrentDogSelectionCallback;
  ExitDogSelectionMode();
  chosen(*hit);
}
