#pragma once
#include "engine/scene/Template.h"

/// Gives its object a paper tag and a ring of actions, both of which the ObjectIndicatorManager shows.
class ObjectIndicatorController : public Component {
 public:
  struct Texts {
    std::string name, description, label;
  };
  /// As they are now, in the player's language. Dogs and most furniture have none.
  std::optional<Texts> GetTexts() const;

  /// What the tag and the ring stay by, and how far above it.
  Ref<Object> GetFollowTransform() const;
  Vector3 GetWorldspaceOffset() const;

  /// The template has a ScreenSpaceBillboard. The arrow gives way to the tag and the ring.
  void EnableTutorialArrow(const Template& arrow);
  void DisableTutorialArrow();
  void SetIndicated(bool isOn);
  bool GetIndicatorStatus() const { return indicatorEnabled; }

  void Removed() override { DisableTutorialArrow(); }

 private:
  bool indicatorEnabled = false;
  Ref<Object> tutorialArrowIndicator;
};
