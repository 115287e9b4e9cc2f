/*
 * Declares a trigger component whose label, words, confetti and sound are set from data, while the
 * rest is kept between catches.
 */
#pragma once
#include "engine/drawing/effects/Particles.h"
#include "engine/scene/Scene.h"
#include "engine/text/TextLabel.h"
#include "presentation/motion/TextScaleInEffect.h"

/// Counts what falls into its trigger and cheers.
class Basket : public Component {
 public:
  Ref<TextLabel> cheer;
  std::vector<std::string> cheers;
  Ref<Particles> confetti;
  std::string sound = "confetti_burst";
  FIELDS(cheer, cheers, confetti, sound)

  void TriggerEntered(Collider& other) override;

 private:
  Routine Cheer(std::string words);

  // Also picks the next words: with three cheers, the fourth catch shows the first again.
  int caught = 0;
  Running cheering;
  TextScaleInEffect::Key popping = 0;
};
