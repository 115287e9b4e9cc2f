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

void KitPiece::PointerOver(const PointerEvent&) {
  static constexpr float patience = 0.45f;  // seconds
  restedSeconds += object->world.clock.realFrame;
  if (ShouldInputInhibitTooltip(object->world.Get<Input>())) {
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

  // Above the piece if there is room, and never over the sides of the screen.
  const Vector2 screen = object->world.Get<Drawing>().ScreenSize();
  const Vector2 half = (bubble->Size() * 0.5f + Vector2{12, 12}) * shownTip->Scale().x;
  const auto corners = object->Get<CanvasArea>()->Corners();
  const Ref<Canvas> canvas = object->GetAbove<Canvas>();
  const Rect piece{canvas->PixelOf(corners[0]), canvas->PixelOf(corners[2])};
  const bool fitsAbove = piece.high.y + 2 * half.y < screen.y;
  const float x = std::max(std::min(piece.Centre().x, screen.x - half.x), half.x);
  bubble->object->SetPosition({x, fitsAbove ? piece.high.y + half.y : piece.low.y - half.y, 0});
}

void KitPiece::Disabled() {
  restedSeconds = 0;
  if (shownTip) shownTip->Remove();
}
