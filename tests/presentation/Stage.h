#pragma once
#include <gmock/gmock.h>

#include "core/registry/ObjectRegistration.h"
#include "engine/scene/Scene.h"
#include "presentation/motion/Inchworm.h"

/// A world with a registry that knows its tween service.
class Stage : public testing::Test {
 protected:
  Stage() {
    ObjectRegistration::registryRef = registry;
    registry->RegisterGlobalObject(inchworm->object, GlobalObject::INCHWORM);
  }

  /// As many frames as fit, and one more, as their times do not add up exactly.
  void Run(float seconds) {
    for (int frames = int(std::lround(seconds / 0.02f)) + 1; frames > 0; --frames) world.Tick(0.02f);
  }
  Callback Note(const std::string& what) {
    return [this, what] { notes.push_back(what); };
  }
  std::vector<std::string> Notes() { return std::exchange(notes, {}); }

  World world;
  Ref<ObjectRegistration> registry = world.Make("Registry")->Add<ObjectRegistration>();
  Ref<Inchworm> inchworm = world.Make("Inchworm")->Add<Inchworm>();
  std::vector<std::string> notes;
};
