/*
 * Walks a figure round a list of places without end. Begin adds the link for the hop and starts
 * Stroll, which asks for a path to each place in turn and goes corner by corner, with WalkTo on
 * the level and HopTo where the height changes. Both move the object frame by frame and turn it
 * with Face.
 */
#include "app/developer/playground/Stroller.h"

#include "engine/sound/Sound.h"

COMPONENT(Stroller)

void Stroller::Begin() {
  Navigation& navigation = object->world.Get<Navigation>();
  navigation.RebuildNow();
  // Added before the first path is sought, and kept so that Removed can take it out again.
  if (hop.from && hop.to) link = navigation.AddLink({hop.from->Position(), hop.to->Position()});
  Run(Stroll());
}

void Stroller::Removed() {
  object->world.Get<Navigation>().RemoveLink(link);
}

Routine Stroller::Stroll() {
  Navigation& navigation = object->world.Get<Navigation>();
  for (size_t next = 0; !places.empty(); ++next) {
    const Ref<Object> goal = places[next % places.size()];
    // A place that is gone gives an empty path, so the figure just rests and tries the next one.
    const NavigationPath path =
        goal ? navigation.FindPath(object->Position(), goal->Position(), bodyRadius) : NavigationPath();
    for (const Vector3 corner : path.corners) {
      // A corner more than half a metre higher or lower is taken for the far end of the link.
      const bool isHop = std::abs(corner.y - object->Position().y) > 0.5f;
      if (isHop) co_await HopTo(corner);
      else co_await WalkTo(corner);
    }
    co_await Seconds(object->world.random.Between(0.6f, 2));
  }
}

void Stroller::Face(Vector3 way) {
  way.y = 0;
  if (way.Length() < 0.01f) return;
  // The model looks to -x.
  const Quaternion towards = Quaternion::Looking(way) * Quaternion::About({0, 1, 0}, 90);
  // Turns by a share of what is left, at most all of it, so a long frame cannot turn too far.
  object->SetRotation(Quaternion::Slerp(object->Rotation(), towards, std::min(10 * FrameSeconds(), 1.f)));
}

Routine Stroller::WalkTo(Vector3 corner) {
  float walked = 0;
  while (true) {
    const Vector3 left = corner - object->Position();
    const float stride = speed * FrameSeconds();
    // Stops within one stride of the corner, or the figure would step past it and back; the rest
    // is made up after the loop.
    if (left.Length() <= stride) break;
    Face(left);
    const Vector3 place = object->Position() + left.Normalized() * stride;
    walked += stride;
    // Seven degrees to either side, by the way walked and not by time, so it keeps pace with the
    // speed. One full sway takes about 0.7 metres.
    const Quaternion sway = Quaternion::About({1, 0, 0}, 7 * std::sin(walked * 9));
    object->SetPosition(place);
    if (const Ref<Object> figure = object->Child(0)) figure->SetLocalRotation(sway);
    co_await NextFrame();
  }
  object->SetPosition(corner);
}

Routine Stroller::HopTo(Vector3 end) {
  static constexpr float seconds = 0.7f, height = 1.1f;
  if (!sound.empty()) object->world.Get<Sound>().PlayWith(sound, object);
  const Vector3 from = object->Position();
  for (float time = 0; time < seconds; time += FrameSeconds()) {
    const float share = time / seconds;
    Face(end - from);
    // The last part is an arc that is 0 at both ends and highest in the middle: at half the time 4
    // * 1.1 * 0.5 * 0.5 = 1.1.
    object->SetPosition(from + (end - from) * share + Vector3{0, 4 * height * share * (1 - share), 0});
    co_await NextFrame();
  }
  object->SetPosition(end);
}
