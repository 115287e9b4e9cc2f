#include "engine/scene/Component.h"

/// Takes what a phone's shop would want to know about its videos. Nobody is told, since nothing leaves the machine.
class UmToolManager : public Component {
 public:
  static inline Ref<UmToolManager> Instance;
  static inline std::string appkey;

  void FullVd() {}
  void RVd() {}
  void SetFireworksName(const std::string&) {}
  CALLS(FullVd, RVd, SetFireworksName)

  void Created() override { Instance = this; }
};

COMPONENT(UmToolManager)
