#pragma once
#include "core/util/Tags.h"
#include "engine/scene/Object.h"

struct TagGrabber {
  /// All objects of a kind that are in the world.
  static std::vector<Ref<Object>> GetObjectsForTag(TagsEnum tagType);
};
