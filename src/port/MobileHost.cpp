/*
 * Stands in for a device by playing skits in the world; only a rewarded one reports back, with a
 * message once it has ended.
 */
#include "port/MobileHost.h"

#include "engine/resources/Device.h"
#include "port/AndroidCustomAPI.h"
#include "port/Skit.h"

namespace {

class LocalHost : public MobileHost {
 public:
  explicit LocalHost(World& world) : world(world) {}

  // Off a phone the network counts as reachable without asking the device.
  bool IsNetworkReachable() const override { return !isPhone || Device::IsOnline(); }
  void showVideoAd(const std::string& rewardFlag) override {
    // The flag is copied, as the skit ends long after this call.
    Skit::Play(world,
               [&world = world, rewardFlag] { world.Send(AndroidCustomAPI::receiverName, "OnReward", rewardFlag); });
  }
  void showLog() override { Skit::Play(world, nullptr); }
  void showFullVideoAd(const std::string&) override { Skit::Play(world, nullptr); }

 private:
  World& world;
};

}  // namespace

std::unique_ptr<MobileHost> MobileHost::Local(World& world) {
  return std::make_unique<LocalHost>(world);
}
