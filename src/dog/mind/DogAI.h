#pragma once
#include "engine/scene/Component.h"

/// Decides what a dog does next. It sits on the dog's root.
class DogAI : public Component {
 public:
  bool AIEnabled = true;

  /// `fromCheat`: asked for by the developer settings.
  void SetEnabled(bool enabledVal, bool fromCheat);

  /// The dog has hit something hard, or something has hit it. So far it does not mind.
  void OnStrongCollision(Ref<Object> collidingObject);
};
