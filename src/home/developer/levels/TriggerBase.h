#pragma once
#include "engine/scene/Scene.h"

/// A set piece of a level, which plays once when it is started.
class TriggerBase : public Component {
 public:
  virtual void ProcessTrigger(Callback finished) { currentCallback = std::move(finished); }
  /// For data, which does not ask when it ends.
  void Start() { ProcessTrigger({}); }
  CALLS(Start)

 protected:
  void FinishTrigger() {
    object->Remove();
    if (const Callback finished = std::exchange(currentCallback, {})) finished();
  }

 private:
  Callback currentCallback;
};
