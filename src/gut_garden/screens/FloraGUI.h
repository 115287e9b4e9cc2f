#pragma once
#include "engine/scene/Template.h"
#include "player/hud/HudScreen.h"

class FloraEffectList;
class KitPiece;
class TextLabel;
struct FloraUnlockInfo;

/// The field guide: a page with all species, and one for each. Looking at a page is what makes its news old.
class FloraGUI : public HudScreen {
 public:
  void OnGUIOpened() override;
  void OpenAllFloraPage();
  void OnLeftFloraButtonPressed() { Cycle(-1); }
  void OnRightFloraButtonPressed() { Cycle(1); }
  CALLS(OpenAllFloraPage, OnLeftFloraButtonPressed, OnRightFloraButtonPressed)

  void Created() override;
  static constexpr int order = -60;  // on a species' page, Escape is its own before the window asks for it
  void EachFrame() override;
  void Removed() override;

 private:
  void CloseGUI();
  void PopulateFloraList();
  void OpenSpecificFloraPage(int index);
  void CreateOccurances(const FloraUnlockInfo& known);
  void Cycle(int step);

  Ref<Object> pageAllFlora, pageSpecificFlora, floraListHolderTransform, occuranceInfoTransform;
  Template floraIconBlueprint, occuranceBlueprint;
  Ref<TextLabel> completionPercentageText, floraNameHeaderText, floraDescriptionText;
  Ref<KitPiece> floraPortrait;
  Ref<FloraEffectList> effectList;
  std::string panelCloseSound = "field_guide_close", floraCycleSound = "field_guide_cycle";
  std::string panelBubbleSound = "field_guide_bubble";
  float bounceOffset = 0.025f;  // seconds from one pair of icons to the next
  FIELDS(pageAllFlora, pageSpecificFlora, floraListHolderTransform, occuranceInfoTransform, floraIconBlueprint,
         occuranceBlueprint, completionPercentageText, floraNameHeaderText, floraDescriptionText, floraPortrait,
         effectList, panelCloseSound, floraCycleSound, panelBubbleSound, bounceOffset)

  std::optional<int> activeFlora;  // its place in the catalogue; none on the first page
};
