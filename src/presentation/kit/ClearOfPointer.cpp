#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Pointer.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "presentation/kit/Entrance.h"

/// On an answer that loses something. Where it would appear under the pointer, which has just opened the question, the
/// sheet around it lies higher, so that a second press there does not give that answer, however slow it is.
class ClearOfPointer : public Component {
 public:
  void Enabled() override { isNew = true; }

  void AfterFrame() override {
    if (!std::exchange(isNew, false)) return;
    World& world = object->world;
    const Pointer& pointer = world.Get<Pointer>();
    const Ref<Object> sheet = object->GetAbove<Entrance>()->object, screen = sheet->Parent();
    object->GetAbove<Canvas>()->Update();  // the window may have changed since the question was last open
    Vector2 pixel = world.Get<Input>().PointerInView() * world.Get<Drawing>().ScreenSize();
    for (const Touch& touch : world.Get<Input>().Touches())
      if (touch.hasEnded) pixel = touch.position;  // any finger can have opened it
    const Vector2 place = pointer.PlaceOn(*screen, pixel);

    // Where it will be when the sheet has grown to its full size.
    const Vector3 middle = sheet->LocalPose().position - Vector3{0, lift, 0};
    const std::array<Vector3, 4> corners = object->Get<CanvasArea>()->Corners();
    const Vector3 low = middle + sheet->WorldPose().Inward(corners[0]);
    const Vector3 high = middle + sheet->WorldPose().Inward(corners[2]);
    const float reach = pointer.ReachOfFinger() / screen->Scale().x;
    const Rect near{{low.x - reach, low.y - reach}, {high.x + reach, high.y + reach}};
    lift = near.Contains(place) ? place.y - near.low.y : 0;
    sheet->SetLocalPosition(middle + Vector3{0, lift, 0});
  }

 private:
  bool isNew = false;  // until the end of the frame, when all of the question is there
  float lift = 0;      // from where the sheet lies otherwise
};
COMPONENT(ClearOfPointer)
