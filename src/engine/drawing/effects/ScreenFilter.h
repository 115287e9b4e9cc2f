#pragma once
#include <map>

#include "engine/drawing/View.h"
#include "engine/drawing/gl/ScreenPass.h"
#include "engine/drawing/gl/Target.h"
#include "engine/drawing/meshes/Material.h"

/// Computes a picture anew from itself, by shaders of the game's own.
class ScreenFilter {
 public:
  void Apply(const Target& picture, const View& view, const Material& material);

 private:
  std::map<std::string, ScreenPass> passes;  // by the shader's resource path
  Target before;
};
