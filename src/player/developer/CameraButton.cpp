/*
 * Sends its direction to MobileCtr when pressed and 0 when released, choosing by `motion` which of
 * the four camera handlers receives it.
 */
#include "engine/canvas/PointerEvent.h"
#include "player/controls/MobileCtr.h"

/// Moves or turns the camera while it is held.
class CameraButton : public Component {
 public:
  enum class Motion { ForwardOrBack, TDLR, RTD, RLR };
  Motion motion = Motion::ForwardOrBack;
  int direction = 1;  // as the flags of MobileCtr have it
  FIELDS(motion, direction)

  void PointerPressed(const PointerEvent&) override { Steer(direction); }
  void PointerReleased(const PointerEvent&) override { Steer(0); }
  // Being disabled counts as a release; otherwise a button that vanishes under a finger would
  // leave the camera moving.
  void Disabled() override { Steer(0); }

 private:
  void Steer(int way) const {
    const Ref<MobileCtr> flags = MobileCtr::Instance();
    if (!flags) return;
    switch (motion) {
      case Motion::ForwardOrBack: return flags->OnCamMoveForwardOrBack(way);
      case Motion::TDLR: return flags->OnCamMoveCamTDLR(way);
      case Motion::RTD: return flags->OnCamRTD(way);
      case Motion::RLR: return flags->OnCamRLR(way);
    }
  }
};
COMPONENT(CameraButton)
