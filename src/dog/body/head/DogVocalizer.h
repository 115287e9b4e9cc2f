#pragma once
#include "engine/scene/Object.h"

class DogLooks;
class Graphic;

/// The little arcs in front of a mouth, which swell and fade with what it says. A ghost glows with them.
class DogVocalizer : public Component {
 public:
  /// `amplitude`: the mean size of the samples; `time`: how far the sound has come, 0 to 1. At 0 nothing shows.
  void UpdateEffect(float amplitude, float time);
  /// Switches it off for good.
  void Lock() { object->Deactivate(); }

  void Created() override;

 private:
  Ref<Object> scaler;
  FIELDS(scaler)

  std::vector<Ref<Graphic>> allImages;
  Ref<DogLooks> looksRef;
};
