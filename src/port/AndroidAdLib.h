#pragma once
#include "engine/scene/Component.h"
#include "port/MobileHost.h"

/// Passes wishes for videos on to the device, at most one of a kind in a second. Only on a phone does a video come that
/// the player has not asked for.
class AndroidAdLib : public Component {
 public:
  static inline Ref<AndroidAdLib> Instance;
  /// For the screens that begin with an interstitial: field guide, goals, pause and decorating.
  static void OnScreenOpened();

  std::unique_ptr<MobileHost> adLib;  // without one, all wishes are dropped

  void AdShowReward(const std::string& flag);
  /// An interstitial.
  void AdShowFailed();
  void showFullVideoAd(const std::string& flag);

  void Created() override;

 private:
  bool PassGate(bool& isOpen);

  bool canShowR = true, canShowI = true;
};

/// On a phone, asks for one kind of video or the other soon after its object is switched on, but not while the curtain
/// hides the scene.
class Iad : public Component {
 public:
  void Enabled() override;
  void Disabled() override { waiting.Stop(); }

 private:
  Routine WatingShow();

  Running waiting;
};
