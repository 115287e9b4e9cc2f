#pragma once
#include "engine/scene/Object.h"

class Camera;
class DogTroupe;
class Image;

/// A video without a network: dogs on a stage far from the home do their tricks, and a camera shows them on a card.
class Skit : public Component {
 public:
  /// `ended` is called when it has been seen to its end. One that has none can be closed before.
  static void Play(World& world, Callback ended);

  void Removed() override;

 private:
  Routine PlayRoutine(Callback ended);

  Ref<DogTroupe> troupe;
  Ref<Camera> camera;
  Ref<Image> screen, progress;
  Ref<Object> closeKnob;
  float seconds = 8;
  FIELDS(troupe, camera, screen, progress, closeKnob, seconds)
};
