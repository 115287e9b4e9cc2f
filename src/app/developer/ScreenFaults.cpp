/*
 * Goes through all text labels and gathers a line for each fault, so one label can add several.
 * Labels that cannot be seen are passed over at once. Leaving the window is judged last, because
 * labels in clipping or faded groups are let off only that.
 */
#include "app/developer/ScreenFaults.h"

#include <regex>

#include "app/developer/State.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/drawing/Drawing.h"
#include "engine/text/TextLabel.h"

/// Scrolled lists cut their texts on purpose, and what is faded out is not seen.
static bool IsPartlyHidden(Ref<Object> object) {
  for (; object; object = object->Parent())
    if (const Ref<CanvasGroup> group = object->Get<CanvasGroup>(); group && (group->clips || group->opacity < 0.5f))
      return true;
  return false;
}

std::string ScreenFaults(World& world) {
  static constexpr float slack = 1.02f;    // of an area that a text may exceed
  static constexpr float legible = 0.65f;  // of its size; the smallest texts have 24
  // The whole text has to match: "Menu/PLAY_2" is a key, but "Yes/No" is not, for its small
  // letter.
  static const std::regex key("[A-Za-z]+/[A-Z0-9_]+|.*GUI_.*");
  const Vector2 window = world.Get<Drawing>().ScreenSize();
  std::string faults;
  for (const Ref<TextLabel>& label : world.FindComponents<TextLabel>()) {
    const Ref<Canvas> canvas = label->object->GetAbove<Canvas>();
    // The two alphas multiply: 0.3 and 0.3 make 0.09, too faint to count.
    if (!label->IsActive() || !label->object->IsActive() || label->text.empty() || !canvas || !canvas->isOnScreen ||
        label->color.a * label->tint.a < 0.1f)
      continue;
    const auto Tell = [&](const std::string& fault) {
      faults += PathOf(*label->object) + " " + fault + ": \"" + label->text + "\"\n";
    };
    if (std::regex_match(label->text, key)) Tell("shows a key");
    // An area 100 wide lets its text take 102. An empty area sets no limit.
    const Vector2 taken = label->TextArea().Size(), room = label->Area().Size() * slack;
    if (!label->Area().IsEmpty() && (taken.x > room.x || taken.y > room.y)) Tell("is too long");
    if (label->ShownShare() < legible) Tell("is too small");
    if (IsPartlyHidden(label->object)) continue;
    const Pose pose = label->object->WorldPose();
    const Vector3 low = pose.Outward(Vector3{label->TextArea().low.x, label->TextArea().low.y, 0}),
                  high = pose.Outward(Vector3{label->TextArea().high.x, label->TextArea().high.y, 0});
    if (low.x < -1 || low.y < -1 || high.x > window.x + 1 || high.y > window.y + 1) Tell("is out of sight");
  }
  return faults;
}
