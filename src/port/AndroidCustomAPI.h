#pragma once
#include "engine/scene/Component.h"

/// Takes the device's answers about videos. The device knows nothing but the name of its object.
class AndroidCustomAPI : public Component {
 public:
  static constexpr const char* receiverName = "AndroidCustomAPI";

  void OnReward(const std::string& RewardFlag);
  void OnFailure(const std::string& RewardFlag);
  void OnRewardCall(const std::string& /*adtype*/) {}
  void OnTestCall(const std::string&);
  CALLS(OnReward, OnFailure, OnRewardCall, OnTestCall)
};
