#pragma once
#include <memory>
#include <string>

class World;

/// What the game asks of the device that it runs on: videos, and whether there is a network to bring them. How a
/// rewarded video went is answered by a message to the object "AndroidCustomAPI".
class MobileHost {
 public:
  /// The mobile build: Simplified Chinese at every start, no log, and videos between screens. Set before the first
  /// scene.
  static inline bool isPhone = false;

  virtual ~MobileHost() = default;
  virtual bool IsNetworkReachable() const = 0;
  virtual void showVideoAd(const std::string& rewardFlag) = 0;
  /// An interstitial.
  virtual void showLog() = 0;
  virtual void showFullVideoAd(const std::string& flag) = 0;

  /// Its videos are skits that dogs play on the spot. Nothing leaves the machine.
  static std::unique_ptr<MobileHost> Local(World& world);
};
