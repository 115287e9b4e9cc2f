/*
 * Keeps the list of renderers that Drawing goes through, and counts one as seen until the frame
 * after its mark; a mark of 0 means never.
 */
#include "engine/drawing/Renderer.h"

#include "engine/scene/Scene.h"

Renderer::Renderer() {
  all.push_back(this);
}

Renderer::~Renderer() {
  all.erase(std::ranges::find(all, this));
}

bool Renderer::IsSeen() const {
  return seenInFrame && seenInFrame + 1 >= object->world.clock.frameNumber;
}
