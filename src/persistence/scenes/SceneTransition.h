#pragma once
#include "core/registry/Global.h"
#include "engine/scene/World.h"

class TextLabel;

/// The curtain between scenes. It grows over the old scene, and stays over the new one until that is prepared and all
/// its dogs stand.
class SceneTransition : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::SCENE_TRANSITION;

  bool isTransitioning = false;  // from the moment that this scene is going to be left
  bool allDogsLoaded = false, preloadCompleted = false;

  void TransitionToScene(const std::string& sceneName);
  bool IsTransitioning() const { return isTransitioning; }
  /// Whether the player sees nothing but the closed curtain, and waits.
  static bool IsOnlyLoading(const World& world);

  void OnAllDogsLoaded(bool loadingFromMainMenu);
  /// The saved game cannot be read: back to the title, where the player is told.
  void OnLoadFailed();

  void Begin() override;

 private:
  Ref<Object> MakeCurtain(const Template& recipe, Vector3 scale);
  void SetLocked(bool isLocked);
  void PreloadComplete();
  void LiftWhenReady(bool loadingFromMainMenu);
  void RemoveCurtain();

  Template sceneStartGraphic, sceneEndObject;
  Ref<Object> canvasHolder;
  Ref<Object> captions;  // all that shows on the closed curtain
  Ref<TextLabel> loadingText;
  Ref<Object> portraitGenerationText;
  float graphicExpandTime = 0.75f, graphicShrinkTime = 1;
  Vector3 scaleMax{10, 10, 1}, scaleMin{0.001f, 0.001f, 1};
  FIELDS(isTransitioning, allDogsLoaded, preloadCompleted, sceneStartGraphic, sceneEndObject, canvasHolder, captions,
         loadingText, portraitGenerationText, graphicExpandTime, graphicShrinkTime, scaleMax, scaleMin)

  Routine ShowPortraitCaptionRoutine();

  Ref<Object> startCurtain;
  bool isLifting = false;
  std::optional<uint64_t> loadingTextScaleKey;
};
