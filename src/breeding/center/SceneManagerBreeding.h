#pragma once
#include "persistence/scenes/SceneManagerBase.h"

class BreedingGUI;

/// Puts up the screen of the breeding centre behind the curtain, and begins the first cross when that has gone.
class SceneManagerBreeding : public SceneManagerBase {
 public:
  void PreloadScene(PreloadCallback callback) override;
  void StartScene() override;
  Ref<BreedingGUI> GetBreedingGUIRef() const { return breedingRef; }

 private:
  Ref<BreedingGUI> breedingRef;
};
