#include "player/hand/GrabberHighlights.h"

#include "engine/drawing/effects/Outline.h"
#include "engine/scene/Scene.h"

void GrabberHighlights::HighlightObject(Ref<Object> obj, bool secondary) {
  if (secondary) {
    if (obj && obj == marked[Primary]) RemoveHighlight();
    return Mark(Secondary, obj);
  }
  const Ref<Object> before = marked[Primary];
  if (obj == before || (obj && obj == marked[Secondary])) return;
  Mark(Primary, obj);
  if (before) ReportMouseOff(before);
  if (obj) ReportMouseOver(obj);
}

void GrabberHighlights::ClearActiveDog(Ref<Object> dog) {
  if (dog == marked[ActiveDog]) Mark(ActiveDog, nullptr);
}

void GrabberHighlights::HighlightObjectForLevitation(Ref<Object> obj) {
  std::erase_if(levitated, [](const Ref<Object>& one) { return !one; });
  levitated.push_back(obj);
  Repaint(obj);
}

void GrabberHighlights::ClearLevitationObject(Ref<Object> obj) {
  if (const auto request = std::ranges::find(levitated, obj); request != levitated.end()) levitated.erase(request);
  Repaint(obj);
}

bool GrabberHighlights::IsProtected(const Ref<Object>& obj) const {
  return std::count(marked, marked + Location, obj) || std::ranges::count(levitated, obj);
}

void GrabberHighlights::Mark(Reason reason, Ref<Object> obj) {
  if (obj == marked[reason]) return;
  Repaint(std::exchange(marked[reason], obj));
  Repaint(obj);
}

std::optional<Color> GrabberHighlights::ColorOf(const Ref<Object>& obj) const {
  const Color colors[reasonCount] = {
      breedingSelectionColorFinal, breedingSelectionColorA, breedingSelectionColorB, activeDogColor,
      locationHighlightColor,      secondaryHighlightColor, highlightColor};
  if (std::ranges::count(levitated, obj)) return levitationColor;
  for (int reason = 0; reason < reasonCount; ++reason)
    if (marked[reason] == obj) return colors[reason];
  return std::nullopt;
}

void GrabberHighlights::Repaint(Ref<Object> obj) const {
  if (!obj) return;
  const std::optional<Color> color = ColorOf(obj);
  std::vector<Ref<Outline>> outlines = obj->GetAllBelow<Outline>(Include::All);
  if (color && outlines.empty()) outlines.push_back(obj->Add<Outline>());
  for (const Ref<Outline>& outline : outlines) {
    if (color) outline->Show(*color);
    else outline->Hide();
  }
}
