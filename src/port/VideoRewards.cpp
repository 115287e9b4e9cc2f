/*
 * Asks the device for a reward video, then polls a flag that is filled from outside until it names
 * the reward, and hands the egg or the crossing out. Being offline or waiting too long ends in a
 * message instead.
 */
#include "port/VideoRewards.h"

#include "core/cheats/CheatEngine.h"
#include "port/AndroidAdLib.h"
#include "port/DiyMsg.h"
#include "presentation/terms/Terms.h"

COMPONENT(VideoRewards)

static constexpr const char* rewardFlag = "GetItem";

void VideoRewards::ShowVideo(Reward reward) {
  AndroidAdLib& bridge = *object->Get<AndroidAdLib>();
  if (bridge.adLib && !bridge.adLib->IsNetworkReachable()) return Tell("GUI/GUI_VIDEO_OFFLINE", false);
  bridge.AdShowReward(rewardFlag);
  Run(CheckCNADEnd(reward));
}

Routine VideoRewards::CheckCNADEnd(Reward reward) {
  static constexpr float interval = 0.5f, patience = 50;  // seconds
  for (float waited = 0; waited < patience; waited += interval) {
    // Looked at before the first wait, so a flag left by an earlier request pays at once. Clearing
    // it keeps one video from paying twice.
    if (AndroidWidSuccess == rewardFlag) {
      AndroidWidSuccess.clear();
      co_return Grant(reward);
    }
    co_await Seconds(interval);
  }
  Tell("GUI/GUI_VIDEO_BUSY", false);
}

void VideoRewards::Grant(Reward reward) {
  if (reward == Reward::Egg) {
    CheatEngine::AddUnfertilizedEggToInventory(1, true);
    Tell("GUI/GUI_VIDEO_EGG", true);
    eggGranted();
  } else if (reward == Reward::Crossing) {
    // Whoever listens to the signal answers through this reference; if nobody sets it, the player
    // is told nothing.
    bool isOpened = false;
    crossingEarned(isOpened);
    if (isOpened) Tell("GUI/GUI_VIDEO_CROSSING", true);
  }
}

void VideoRewards::Tell(const char* term, bool autoClose) {
  DiyMsg::ShowDiyMsg(object->world, TextOfTerm(term), autoClose);
}
