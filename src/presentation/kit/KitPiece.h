#pragma once
#include "engine/canvas/Image.h"
#include "engine/text/TextLabel.h"

class CoreButtonStockGUI;

/// What a screen says about a piece of the kit (a button, knob, box, row, window ...) without knowing how it is made.
/// The fields can be set at any time, in data or code; they show from the end of the frame on. A piece ignores those
/// that it has no place for. data/interface/README.md lists the pieces.
class KitPiece : public Component {
 public:
  std::string term;  // of its caption
  std::string text;  // the caption when there is no term: names, numbers
  std::string value;
  std::shared_ptr<Texture> icon;
  Color color;
  std::string tip;      // the term of what it tells a pointer that rests on it
  std::string tipText;  // the same when there is no term
  std::string badge;    // "!" or a count; empty for none
  bool isSelected = false;
  bool isLocked = false;  // its icon is a silhouette
  bool isShaded = false;  // its icon is dark, but can be made out
  bool isUsable = true;   // when not, it lies flat and cannot be pressed

  void SetIcon(const std::string& path) { icon = path.empty() ? nullptr : Texture::Load(path); }
  /// What a click does; on a window, a click on its close knob.
  void OnClick(Callback call);

  /// One of the pale colours behind pictures, always the same for an id.
  static Color TintFor(uint64_t id);

  static constexpr int order = 100;  // after the screens that set its fields
  void Enabled() override { Show(); }
  void AfterFrame() override { Show(); }
  void Disabled() override;
  void PointerOver(const PointerEvent& event) override;
  void PointerEntered(const PointerEvent& event) override;
  void PointerLeft(const PointerEvent&) override { Disabled(); }

 private:
  void Show();
  void ShowTexts();
  void ShowColors();
  void ShowPress();

  // How it is made; the kit's own business.
  Ref<CoreButtonStockGUI> button;
  Ref<TextLabel> label, valueLabel, badgeLabel;
  Ref<Image> iconImage, face, lip;
  Ref<Object> body;           // gives way under a press
  Ref<Object> selectionMark;  // is there while it is selected
  std::optional<Color> selectedColor;
  float iconRoom = 0;  // by which the caption moves aside for an icon
  FIELDS(term, text, value, icon, color, tip, tipText, badge, isSelected, isLocked, isShaded, isUsable, button, label,
         valueLabel, badgeLabel, iconImage, face, lip, body, selectionMark, selectedColor, iconRoom)

  std::string shownTerm, shownLanguage;
  bool hasRoomForIcon = false;
  float restedSeconds = 0, swell = 1;
  Ref<Object> shownTip;
};
