/*
 * Fills the texts of a tooltip, fits its height to them and places it by the pointer. The item and
 * flora variants look up their terms and end in the SetItem that takes plain strings;
 * SetFullBoxText puts a single text in place of name and description. Either way FitTo comes last,
 * since it measures the text just set.
 */
#include "presentation/gui/Tooltip.h"

#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "gut_garden/flora/GutFloraResource.h"
#include "player/inventory/InventoryItem.h"
#include "presentation/TextUtil.h"
#include "presentation/terms/Terms.h"

COMPONENT(Tooltip)

void Tooltip::SetItem(const std::string& name, const std::string& description, bool unlocked) {
  if (nameText) nameText->text = unlocked ? name : hiddenName;
  if (descriptionText) descriptionText->text = description;
  if (fullBoxText) fullBoxText->object->Deactivate();
  FitTo(descriptionText);
}

void Tooltip::SetItem(const InventoryItem& item, bool unlocked) {
  SetItem(TextOfTerm(item.itemNameLocalized.c_str()), TextOfTerm(item.itemDescriptionLocalized.c_str()), unlocked);
}

void Tooltip::SetItem(const GutFloraResource& flora, const std::vector<FloraEffect>& effects, bool unlocked) {
  std::string lines;
  // A name is readable only if the flora is unlocked and the effect discovered. A masked one still
  // gets its line.
  for (const auto& [name, isDiscovered] : effects)
    lines += (unlocked && isDiscovered ? name : TextUtil::GetHiddenString(name)) + "\n";
  SetItem(TextOfTerm(flora.floraNameLocalized.c_str()), lines, unlocked);
}

void Tooltip::FitTo(const Ref<TextLabel>& text) {
  const Ref<CanvasArea> tooltipRect = object->Get<CanvasArea>();
  const Ref<CanvasArea> room = text ? text->object->Get<CanvasArea>() : nullptr;
  if (!tooltipRect || !room) return;
  text->Fit(room->Area());
  const float height = text->text.empty() ? 0 : text->TextArea().Size().y;
  // The box changes by the difference between text and room, which keeps the margins: a box of 200
  // with a room of 120 and a text of 50 becomes 130 high. This relies on the room stretching with
  // the box, or a second call would add the difference again.
  tooltipRect->SetSize(tooltipRect->GivenSize() + Vector2{0, height - room->Size().y});
}

void Tooltip::SetFullBoxText(const std::string& text) {
  if (!fullBoxText)
    return Log::Error("Attempting to set Full Box Text on tooltip without this object assigned: " + object->name);
  fullBoxText->text = text;
  fullBoxText->object->Activate();
  // Emptied rather than deactivated, so that SetItem only has to set the texts again.
  if (nameText) nameText->text.clear();
  if (descriptionText) descriptionText->text.clear();
  FitTo(fullBoxText);
}

void Tooltip::HoverBehavior() {
  const Ref<CanvasArea> tooltipRect = object->Get<CanvasArea>();
  if (!tooltipRect) return;
  const Vector2 screen = object->world.Get<Drawing>().ScreenSize();
  const Vector2 pointer = object->world.Get<Input>().PointerInView() * screen;
  const Vector3 size = object->Scale();
  Vector3 place{pointer.x + tooltipOffset.x * size.x, pointer.y + tooltipOffset.y * size.y, object->Position().z};
  // Moved before measuring, because the corners have to be those at the new place.
  object->SetPosition(place);
  const auto corners = tooltipRect->Corners();
  const Vector3 low = corners[0], high = corners[2];
  // On a screen 1920 wide, a right edge at 1970 moves the box 50 to the left. The left edge is
  // tested first, so a box that sticks out on both sides lines up with the left.
  if (low.x < 0) place.x -= low.x;
  else if (high.x > screen.x) place.x -= high.x - screen.x;
  if (high.y > screen.y) place.y -= high.y - screen.y;
  object->SetPosition(place);
}
