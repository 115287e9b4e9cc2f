#pragma once
#include "presentation/gui/developer/ElementLoaders.h"

/// A title whose letters, its children, pop in one by one and leave from the last to the first.
class TitleLoader : public GenericGUIElementLoaderBase {
 public:
  void AwakeBehavior() override;
  void Load(LoadCallback cb) override;
  void Unload(LoadCallback cb) override;
  /// Each letter springs back from a size of its own.
  void Bounce();
  void Show() { Load(nullptr); }
  CALLS(Bounce, Show)

 private:
  void ScaleLetters(const std::vector<Ref<Object>>& letters, float to, float seconds, Inchworm::EaseStyle ease,
                    float delay, const Callback& done);
  void CancelCurrentEases();

  float elementDelay = 0.1f, bounceTime = 0.75f;
  float bounceScaleMultMin = 0.5f, bounceScaleMultMax = 1.5f;
  FIELDS_AND(GenericGUIElementLoaderBase, elementDelay, bounceTime, bounceScaleMultMin, bounceScaleMultMax)

  std::vector<Ref<Object>> childObjects;
  std::vector<Inchworm::Segment> currentEases;
};
