#pragma once
#include <cstdint>

#include "engine/base/Fields.h"

// Data names the layers of objects. What they are called is the game's business: it tells once, before main.

/// Answers true, so that it can initialise a constant.
bool NameLayers(const std::vector<NamedValue>& names);

/// One layer, by its name.
struct LayerNumber {
  int number = 0;
};

/// One bit a layer. In data "GUILayer stageLayer", "all" or "all but GUILayer".
struct LayerSet {
  constexpr LayerSet(int bits = -1) : bits(bits) {}
  constexpr operator int() const { return bits; }
  int bits;
};

template <>
struct LinkText<LayerNumber> {
  static std::string Read(LayerNumber& layer, const std::string& text, Object*);
  static std::string Write(const LayerNumber& layer, const Object*);
};

template <>
struct LinkText<LayerSet> {
  static std::string Read(LayerSet& layers, const std::string& text, Object*);
  static std::string Write(const LayerSet& layers, const Object*);
};
