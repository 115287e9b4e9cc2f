#pragma once
#include "engine/canvas/CanvasArea.h"
#include "engine/text/TextLabel.h"

struct GutFloraResource;
struct InventoryItem;

/// A box by the pointer that tells what something is. It lies on a canvas on the screen.
class Tooltip : public Component {
 public:
  Ref<TextLabel> nameText, descriptionText;
  Ref<TextLabel> fullBoxText;    // one text over all of the box
  Vector2 tooltipOffset{0, 80};  // from the pointer, in canvas units
  std::string hiddenName = "????";
  FIELDS(nameText, descriptionText, fullBoxText, tooltipOffset, hiddenName)

  /// What is not unlocked yet keeps its name to itself.
  void SetItem(const std::string& name, const std::string& description, bool unlocked = true);
  void SetItem(const InventoryItem& item, bool unlocked);
  /// What the flora does, by readable names. Effects that nobody has seen yet are masked.
  struct FloraEffect {
    std::string name;
    bool isDiscovered = false;
  };
  void SetItem(const GutFloraResource& flora, const std::vector<FloraEffect>& effects, bool unlocked);
  void SetFullBoxText(const std::string& text);

  /// Goes to the pointer, but never over the sides or the top of the screen. To be called each frame.
  void HoverBehavior();
  CALLS(HoverBehavior)

 private:
  /// Makes the box as high as its text needs.
  void FitTo(const Ref<TextLabel>& text);
};
