/*
 * Covers the scene on arrival and on departure. On arrival `Begin` closes the curtain and locks
 * input and sound, then waits for two signals that may come in either order: the scene is
 * prepared, and all dogs are loaded. The second one lifts the curtain, and the scene starts when
 * it is gone. On departure a new curtain grows from almost nothing, and the next scene is loaded
 * once it is full. A notice left in the active save file is shown after the next lifting.
 */
#include "persistence/scenes/SceneTransition.h"

#include "persistence/saving/ActiveSaveFile.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"
#include "port/DiyMsg.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/gui/GUIManagerBase.h"
#include "presentation/motion/Inchworm.h"
#include "presentation/motion/TextScaleInEffect.h"
#include "presentation/terms/Terms.h"
#include "progression/events/EventController.h"

COMPONENT(SceneTransition)

Ref<Object> SceneTransition::MakeCurtain(const Template& recipe, Vector3 scale) {
  const Ref<Object> curtain = object->world.Make(recipe, {}, canvasHolder);
  curtain->SetLocalScale(scale);
  canvasHolder->Activate();
  return curtain;
}

bool SceneTransition::IsOnlyLoading(const World& world) {
  const auto here = GlobalIfAny<SceneTransition>();
  // Ends when the lifting starts, though the curtain is still shrinking then.
  return world.IsLoadingScene() || (here && here->startCurtain && !here->isLifting);
}

// --- arriving

void SceneTransition::Begin() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  const Ref<SaveLoadManager> saves = SaveLoadManager::Current();
  if (!scene || !saves) return;
  // Loading must have been asked for before this runs, or the scene starts without a curtain.
  if (!saves->HasBegunLoading()) return scene->StartScene();  // there is nothing to wait for

  SetLocked(true);
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->SetGUIInteractiveStatus(false, LockReason::SCENE_TRANSITION);
  startCurtain = MakeCurtain(sceneStartGraphic, scaleMax);
  captions->Activate();
  loadingTextScaleKey = TextScaleInEffect::ScaleInText(loadingText, {.scaleTime = 0.5f, .letterOffset = 0.03f});
  Run(ShowPortraitCaptionRoutine());
  // Comes last, because the preload may call back within this very call, and the lifting needs the
  // curtain and its captions.
  scene->PreloadScene(IfHere(this, [this] { PreloadComplete(); }));
}

Routine SceneTransition::ShowPortraitCaptionRoutine() {
  const Ref<SaveLoadManager> saves = SaveLoadManager::Current();
  while (!saves->LoadedPlayerData()) co_await NextFrame();
  // Whether there are portraits is known from the records, hence the wait until the slot is read.
  portraitGenerationText->Activate(!saves->HasGeneratedPortraits());
}

void SceneTransition::SetLocked(bool isLocked) {
  SFXOverlord& sound = object->world.Get<SFXOverlord>();
  if (isLocked) sound.LockInWorldSFX(LockReason::SCENE_TRANSITION);
  else sound.UnlockInWorldSFX(LockReason::SCENE_TRANSITION);
  // The sound is dealt with before this, as a scene without a pen focus still needs its lock set
  // and released.
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  if (!focus) return;
  // The focus is brought up to date before input is let through again.
  if (!isLocked) focus->RefreshRoomFocus();
  focus->SetInputAllowed(!isLocked, LockReason::SCENE_TRANSITION);
}

void SceneTransition::PreloadComplete() {
  preloadCompleted = true;
  LiftWhenReady(false);
}

void SceneTransition::OnAllDogsLoaded(bool loadingFromMainMenu) {
  allDogsLoaded = true;
  LiftWhenReady(loadingFromMainMenu);
}

void SceneTransition::LiftWhenReady(bool loadingFromMainMenu) {
  // `isLifting` is set when both signals are in, and not before. A signal that comes again finds
  // it set and returns, so the curtain is lifted once.
  if (!allDogsLoaded || !preloadCompleted || std::exchange(isLifting, true)) return;
  if (loadingTextScaleKey) TextScaleInEffect::RequestEffectEnd(*loadingTextScaleKey, loadingText);
  captions->Deactivate();
  SetLocked(false);

  // At the very start the title has a cover of its own, for its warning.
  const auto events = GlobalIfAny<EventController>();
  if (loadingFromMainMenu && events && !events->HasShownWarning()) return RemoveCurtain();
  Global<Inchworm>()->RequestEaseToScale(startCurtain, scaleMin, graphicShrinkTime,
                                         {.callback = IfHere(this, [this] { RemoveCurtain(); })});
}

void SceneTransition::RemoveCurtain() {
  startCurtain->Remove();
  // If a journey began while this curtain shrank, the closing curtain hangs in the same holder,
  // which must then stay active.
  canvasHolder->Activate(isTransitioning);
  Global<SceneManagerBase>()->StartScene();
  if (const auto gui = GlobalIfAny<GUIManagerBase>(GlobalObject::GUI)) gui->OnSceneTransitionFinished();
  // Taken out as it is shown, so that it does not appear again in the scene after this one.
  if (const auto holder = GlobalIfAny<ActiveSaveFile>(); holder && !holder->notice.empty())
    DiyMsg::ShowDiyMsg(object->world, TextOfTerm(std::exchange(holder->notice, "").c_str()), false);
}

void SceneTransition::OnLoadFailed() {
  if (const auto holder = Global<ActiveSaveFile>()) holder->notice = "GUI/GUI_LOAD_FAILED";
  // Set by hand, as this goes to the title without a growing curtain; `IsTransitioning` then turns
  // other journeys away.
  isTransitioning = true;
  object->world.LoadScene(Global<SceneManagerBase>()->titleSceneName);
}

// --- leaving

void SceneTransition::TransitionToScene(const std::string& sceneName) {
  // The first journey keeps its target; a later one is logged and dropped.
  if (std::exchange(isTransitioning, true)) return Log::Error("Attempting to double-transition scenes.");
  // Runs when the curtain has its full size. The captions wait for that, as they would otherwise
  // show over the old scene.
  const Callback load = IfHere(this, [this, sceneName] {
    captions->Activate();  // but for the words, which the next scene spells out
    loadingText->object->Deactivate();
    object->world.LoadScene(sceneName);
  });
  Global<Inchworm>()->RequestEaseToScale(MakeCurtain(sceneEndObject, scaleMin), scaleMax, graphicExpandTime,
                                         {.easeStyle = Inchworm::EaseStyle::Sin, .callback = load});
}
