#pragma once
#include "engine/text/TextLabel.h"
#include "presentation/motion/ScreenSpaceBillboard.h"

struct ReinforcementRequest;

/// What stands over a dog on the screen. DogIndicatorController decides which of its parts show.
class DogIndicatorPens : public ScreenSpaceBillboard {
 public:
  void SetDog(Ref<Object> newDog);

  void ShowNameTag(const std::string& name, const std::string& age, bool isSelected);
  void HideNameTag() { mainGUIHolder->Deactivate(); }
  /// An empty one hides it.
  void ShowAnswer(const std::string& text);
  void ShowThoughtBubble(bool isSelected);
  void HideThoughtBubble() { thoughtBubble->Deactivate(); }
  /// Runs until the meter has gone again.
  Running ShowReinforcement(const ReinforcementRequest& request);

  void EachFrame() override;

 private:
  Routine MeterRoutine(int from, int to);
  /// Pips are numbered from the middle: 1 is the first of praise, -1 the first of scolding.
  Ref<Object> Pip(int number) const;
  int PipsFor(float percentage) const;
  float HeightOfDog() const;

  Ref<Object> mainGUIHolder, currentActionUI, thoughtBubble, reinforcementHolder;
  Ref<TextLabel> dogNameText, dogAgeText, currentActionText, reinforcementPropertyText;
  std::vector<Ref<Object>> negativeReinforcementPips, positiveReinforcementPips;  // as many of each
  Color defaultDogNameColor, selectedDogNameColor;
  FIELDS_AND(ScreenSpaceBillboard, mainGUIHolder, currentActionUI, thoughtBubble, reinforcementHolder, dogNameText,
             dogAgeText, currentActionText, reinforcementPropertyText, negativeReinforcementPips,
             positiveReinforcementPips, defaultDogNameColor, selectedDogNameColor)

  Ref<Object> dog;
};
