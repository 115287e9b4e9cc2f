#pragma once
#include "engine/scene/Template.h"
#include "presentation/motion/Inchworm.h"

class CanvasGroup;

/// The title: once a run its warning, then the logo and the buttons, one after the other.
class MainMenu : public Component {
 public:
  void OnTitleClicked();
  void OnStartButtonClicked();
  void OnOptionsButtonClicked() { ShowPanel(optionsGUI); }
  void CloseOptions() { ShowPanel(nullptr); }
  void OnLanguageButtonClicked() { ShowPanel(languageGUI); }
  void CloseLanguage() { ShowPanel(optionsGUI); }
  void OnCreditsButtonClicked() { ShowPanel(creditsGUI); }
  void CloseCredits() { ShowPanel(nullptr); }
  void OnQuitButtonClicked();
  CALLS(OnTitleClicked, OnStartButtonClicked, OnOptionsButtonClicked, CloseOptions, OnLanguageButtonClicked,
        CloseLanguage, OnCreditsButtonClicked, CloseCredits, OnQuitButtonClicked)

  void Begin() override;
  void EachFrame() override;

 private:
  Routine OpeningRoutine();
  Routine WarningRoutine();
  void OnWarningRoutineComplete();
  Inchworm::Segment Grow(Ref<Object> element, float seconds, float delay);
  void ShowPanel(Ref<Object> panel);

  Ref<Object> titleBounceRef;  // the logo
  std::vector<Ref<Object>> buttonList;
  Ref<Object> buttonHolder;
  Template fileSelectGUI;
  Ref<Object> optionsGUI, languageGUI, creditsGUI;
  Ref<CanvasGroup> initialBacking;  // covers the room until the warning has gone
  Ref<CanvasGroup> foodWarningPopup;
  float initialScaleInTime = 1, initialStartDelay = 0.75f, buttonDelay = 0.1f;
  float clickScaleTime = 0.5f;
  Vector3 clickScale{0.5f, 0.5f, 0.5f};
  Inchworm::EaseStyle scaleStyle = Inchworm::EaseStyle::ElasticOut;
  std::string bounceSound = "mainMenu_titleBounce", anyKeySound = "mainMenu_anyKeyPressed";
  FIELDS(titleBounceRef, buttonList, buttonHolder, fileSelectGUI, optionsGUI, languageGUI, creditsGUI, initialBacking,
         foodWarningPopup, initialScaleInTime, initialStartDelay, buttonDelay, clickScaleTime, clickScale, scaleStyle,
         bounceSound, anyKeySound)

  Inchworm::Segment currentTitleEase;
  Ref<Object> fileSelect;
};
