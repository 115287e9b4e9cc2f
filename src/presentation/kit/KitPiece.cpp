#include "presentation/kit/KitPiece.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/resources/Languages.h"
#include "engine/resources/Palette.h"
#include "presentation/gui/StockWidgets.h"
#include "presentation/terms/Terms.h"

COMPONENT(KitPiece)

void KitPiece::OnClick(Callback call) {
  if (button) button->SetCallback(std::move(call));
  else Log::Error(object->name + " cannot be clicked.");
}

Color KitPiece::TintFor(uint64_t id) {
  static constexpr uint64_t tints = 5;
  return Palette::Named("tint" + std::to_string(id % tints));
}

void KitPiece::Show() {
  if (button) button->SetUsable(isUsable);
  if (selectionMark) selectionMark->Activate(isSelected);
  if (iconImage) {
    iconImage->texture = icon;
    iconImage->Enable(icon != nullptr);
  }
  ShowTexts();
  ShowColors();
  ShowPress();
}

void KitPiece::ShowTexts() {
  if (valueLabel) valueLabel->text = value;
  if (badgeLabel) {
    badgeLabel->text = badge;
    badgeLabel->object->Parent()->Activate(!badge.empty());
  }
  if (!label) return;
  if (term.empty()) label->text = text;
  else if (term != shownTerm || Languages::Current() != shownLanguage) label->text = TextOfTerm(term.c_str());
  shownTerm = term;
  shownLanguage = Languages::Current();

  if (iconRoom == 0 || std::exchange(hasRoomForIcon, icon != nullptr) == (icon != nullptr)) return;
  const Ref<CanvasArea> area = label->object->Get<CanvasArea>();
  const float aside = icon ? iconRoom : -iconRoom;
  area->SetSize(area->GivenSize() - Vector2{aside, 0});
  area->SetPosition(area->Position() + Vector2{aside / 2, 0});
}

void KitPiece::ShowColors() {
  static const Color well = Palette::Named("well"), lipOfPale = Palette::Named("lip");
  static const Color shade{0.3f, 0.18f, 0.25f, 0.45f};
  const Color own = !isUsable ? well : isSelected && selectedColor ? *selectedColor : color;
  if (face) face->color = own;
  if (lip) {
    const bool isPale = std::min({own.r, own.g, own.b}) > 0.85f;
    lip->color = isPale ? lipOfPale : own * Color{0.86f, 0.8f, 0.8f, 1};
    lip->color.a = isUsable ? own.a : 0;
  }
  if (label) label->tint.a = isUsable ? 1 : 0.55f;
  if (!iconImage) return;
  iconImage->isSilhouette = isLocked;
  iconImage->tint = isLocked || isShaded ? shade : Color{1, 1, 1, isUsable ? 1 : 0.45f};
}

void KitPiece::ShowPress() {
  if (!body || !button) return;
  const Widget::State state = button->CurrentState();
  const float wanted = state == Widget::State::Pressed               ? 0.94f
                       : restedSeconds > 0 && button->isInteractable ? 1.04f
                                                                     : 1;
  if (swell == wanted) return;
  const float step = object->world.clock.realFrame * 1.2f;
  swell += std::clamp(wanted - swell, -step, step);
  body->SetLocalScale({swell, swell, 1});
}

// --- its tip

/// Who presses or drags a piece need not be told what it is. A finger has no other way to ask.
static bool ShouldInputInhibitTooltip(const Input& input) {
  const bool isMouseHeld = input.IsDown(Key::MouseLeft) || input.IsDown(Key::MouseRight);
  return (isMouseHeld && !input.IsPointerFinger()) || input.IsDown(Key::Escape);
}

/// Above a piece if there is room, and never over the sides of the screen. Where that would hide another piece of the
/// same canvas, as in a column of knobs, it may stand below or beside it. Where all places do, as among boxes, it at
/// least hides no text. What lies on another piece, as on a dog's card, hides nothing of that either.
static Vector2 PlaceForTip(const Object& piece, Vector2 half, Vector2 screen) {
  const Ref<Canvas> canvas = piece.GetAbove<Canvas>();
  const auto RoomOf = [&](const Object& what) -> Rect {
    const Ref<CanvasArea> area = what.Get<CanvasArea>();
    if (!area) return {};  // a whole screen
    return {canvas->PixelOf(area->Corners()[0]), canvas->PixelOf(area->Corners()[2])};
  };
  const Rect own = RoomOf(piece);
  const auto HoldsPiece = [&](const Rect& room) { return room.Contains(own.low) && room.Contains(own.high); };
  const Ref<Object> parent = piece.Parent();
  const Ref<KitPiece> holder = parent ? parent->GetAbove<KitPiece>() : nullptr;
  const Rect outer = holder && holder->object != canvas->object ? RoomOf(*holder->object) : own;
  const Rect whole = HoldsPiece(outer) ? outer : own;
  const Vector2 centre = own.Centre();
  const float x = std::max(std::min(centre.x, screen.x - half.x), half.x);
  const Vector2 above{x, whole.high.y + half.y}, below{x, whole.low.y - half.y}, right{whole.high.x + half.x, centre.y},
      left{whole.low.x - half.x, centre.y};

  std::vector<Rect> pieces, texts;
  for (const auto& other : canvas->object->GetAllBelow<KitPiece>()) pieces.push_back(RoomOf(*other->object));
  for (const auto& text : canvas->object->GetAllBelow<TextLabel>()) texts.push_back(RoomOf(*text->object));
  const auto IsFree = [&](Vector2 place, const std::vector<Rect>& taken) {
    const Rect room{place - half, place + half};
    return room.Within({{0, 0}, screen}) == room && std::ranges::none_of(taken, [&](const Rect& theirs) {
             return !HoldsPiece(theirs) && !theirs.Within(room).IsEmpty();
           });
  };
  for (const Vector2 place : {above, below, right, left})
    if (IsFree(place, pieces)) return place;
  for (const Vector2 place : {right, left, below})
    if (IsFree(place, texts)) return place;
  return above.y + half.y < screen.y ? above : below;
}

/// A finger that was pressed elsewhere carries or drags something, and asks nothing.
void KitPiece::PointerEntered(const PointerEvent& event) {
  const Input& input = object->world.Get<Input>();
  const bool isHeld = input.IsDown(Key::MouseLeft) && !input.WasPressed(Key::MouseLeft);
  if (event.finger == 0 && isHeld) restedSeconds = -std::numeric_limits<float>::infinity();
}

void KitPiece::PointerOver(const PointerEvent&) {
  static constexpr float patience = 0.45f;  // seconds
  restedSeconds += object->world.clock.realFrame;
  if (ShouldInputInhibitTooltip(object->world.Get<Input>())) {
    // Until the pointer comes back. Who presses what cannot be pressed learns why.
    restedSeconds = isUsable ? -std::numeric_limits<float>::infinity() : 0;
    if (shownTip) shownTip->Remove();
    return;
  }
  if (shownTip || restedSeconds < patience || (tip.empty() && tipText.empty())) return;

  shownTip = object->world.Make(Template("interface/Tip"));
  const Ref<CanvasArea> bubble = shownTip->Find("Bubble")->Get<CanvasArea>();
  const Ref<TextLabel> words = bubble->object->GetBelow<TextLabel>();
  words->text = tip.empty() ? tipText : TextOfTerm(tip.c_str());
  const Vector2 margin{44, 24};
  bubble->SetSize(words->TextArea().Size() + margin);
  const Ref<CanvasArea> wordsArea = words->object->Get<CanvasArea>();
  wordsArea->SetSize({wordsArea->GivenSize().x, bubble->GivenSize().y});

  const Vector2 half = (bubble->Size() * 0.5f + Vector2{12, 12}) * shownTip->Scale().x;
  const Vector2 place = PlaceForTip(*object, half, object->world.Get<Drawing>().ScreenSize());
  bubble->object->SetPosition({place.x, place.y, 0});
}

void KitPiece::Disabled() {
  restedSeconds = 0;
  if (shownTip) shownTip->Remove();
}
