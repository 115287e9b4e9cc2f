/*
 * Starts the change to the home scene and ignores the callback, so nothing may wait on it.
 */
#include "home/developer/levels/TriggerBase.h"
#include "persistence/scenes/SceneTransition.h"

/// Leaves the level, and so never finishes.
class TriggerGoHome : public TriggerBase {
 public:
  void ProcessTrigger(Callback) override { Global<SceneTransition>()->TransitionToScene(homeSceneName); }

 private:
  std::string homeSceneName = "01_home";
  FIELDS(homeSceneName)
};

COMPONENT(TriggerGoHome)
