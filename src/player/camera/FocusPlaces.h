#pragma once
#include "engine/scene/Object.h"

/// What the camera has to know about rooms, dens and dogs. No object gives no answer.
struct FocusPlaces {
  static Ref<Object> RoomWithUID(uint64_t uid);
  /// The room that something is in, or is nearest to. A room is in itself.
  static Ref<Object> RoomOf(Ref<Object> part);
  /// The point that the camera circles in a room or a den's interior, put back to where it is at first.
  static Ref<Object> CentredFocusOf(Ref<Object> place);

  /// A dog's front body, a cocoon's middle, the first body of anything else.
  static Ref<Object> FollowPointOf(Ref<Object> thing);
  static Ref<Object> DenOccupiedBy(const Object& dog);
  static bool IsHidden(Object& dog);
  /// Selects a dog, or the one in a cocoon.
  static void Select(Ref<Object> dog);
};
