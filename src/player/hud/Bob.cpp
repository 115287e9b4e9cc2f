/*
 * Moves the object along half a sine wave per period: 0.35 s into the default 0.7 s gives share
 * 0.5 and the full height of 18.
 */
#include "player/hud/Bob.h"

#include "engine/scene/Scene.h"

COMPONENT(Bob)

void Bob::EachFrame() {
  const auto share = float(std::fmod(object->world.clock.realNow, seconds) / seconds);
  object->SetLocalPosition({0, height * std::sin(pi * share), 0});
}
