/*
 * Receives the results of videos as messages; a success is only noted as a flag in VideoRewards on
 * the same object, and a failure is just logged.
 */
#include "port/AndroidCustomAPI.h"

#include "port/VideoRewards.h"

COMPONENT(AndroidCustomAPI)

void AndroidCustomAPI::OnReward(const std::string& RewardFlag) {
  Log::Info("激励回调成功，可发放奖励，param：" + RewardFlag);
  object->Get<VideoRewards>()->AndroidWidSuccess = RewardFlag;
}

void AndroidCustomAPI::OnFailure(const std::string& RewardFlag) {
  Log::Info("激励回调成功，不可发放奖励，param：" + RewardFlag);
}

void AndroidCustomAPI::OnTestCall(const std::string&) {
  Log::Info("succes testing");
}
