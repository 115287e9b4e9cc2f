#pragma once
#include <map>

#include "engine/drawing/Material.h"
#include "engine/drawing/ScreenPass.h"
#include "engine/drawing/Target.h"
#include "engine/drawing/View.h"

/// Computes a picture anew from itself, by shaders of the game's own.
class ScreenFilter {
 public:
  void Apply(const Target& picture, const View& view, const Material& material);

 private:
  std::map<std::string, ScreenPass> passes;  // by the shader's resource path
  Target before;
};
