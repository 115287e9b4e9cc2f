/*
 * Passes wishes for videos to the host, and on a phone also asks for some unprompted. Rewarded
 * videos and interstitials each have a gate that PassGate shuts for a second. Iad reaches the
 * component through Instance, which Created sets.
 */
#include "port/AndroidAdLib.h"

#include "persistence/scenes/SceneManagerBase.h"
#include "persistence/settings/GameSettings.h"

COMPONENT(AndroidAdLib)
COMPONENT(Iad)

void AndroidAdLib::Created() {
  Instance = this;
  adLib = MobileHost::Local(object->world);
  if (!MobileHost::isPhone) return;
  Log::isOn = false;
  GameSettings::ApplyGameLanguage(Language::CHINESE_SIMP, true);
}

void AndroidAdLib::OnScreenOpened() {
  if (Instance) Instance->AdShowFailed();
}

bool AndroidAdLib::PassGate(bool& isOpen) {
  if (!std::exchange(isOpen, false)) return false;
  // The reference is used a second later, so isOpen must be a member and not a local. A wish
  // during the pause is dropped and does not prolong it.
  CallIn(1, [&isOpen] { isOpen = true; });
  return adLib != nullptr;
}

void AndroidAdLib::AdShowReward(const std::string& flag) {
  if (!PassGate(canShowR)) return;
  Log::Info("调了激励视频，传入参数是" + flag);
  adLib->showVideoAd(flag);
}

void AndroidAdLib::AdShowFailed() {
  // Off a phone this returns before the gate is touched.
  if (!MobileHost::isPhone || !PassGate(canShowI)) return;
  Log::Info("调了插屏");
  adLib->showLog();
}

void AndroidAdLib::showFullVideoAd(const std::string& flag) {
  if (!MobileHost::isPhone || !adLib) return;
  Log::Info("调了全屏视频，传入参数是" + flag);
  adLib->showFullVideoAd(flag);
}

void Iad::Enabled() {
  if (MobileHost::isPhone) waiting = Run(WatingShow());
}

Routine Iad::WatingShow() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  while (scene && !scene->HasSceneStarted()) co_await NextFrame();
  co_await Seconds(0.5f);
  // Read only after the waits, as the bridge may appear or go meanwhile.
  const Ref<AndroidAdLib> bridge = AndroidAdLib::Instance;
  if (!bridge) co_return;
  if (object->world.random.Whole(0, 10) < 4) bridge->AdShowFailed();
  else bridge->showFullVideoAd("");
}
