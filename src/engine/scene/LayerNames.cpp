#include "engine/scene/LayerNames.h"

#include <array>
#include <sstream>

namespace {

constexpr int layerCount = 32;

/// A layer without a name goes by its number.
std::array<std::string, layerCount>& LayerNames() {
  static std::array<std::string, layerCount> names = [] {
    std::array<std::string, layerCount> numbers;
    for (int layer = 0; layer < layerCount; ++layer) numbers[layer] = std::to_string(layer);
    return numbers;
  }();
  return names;
}

}  // namespace

bool NameLayers(const std::vector<NamedValue>& names) {
  for (const NamedValue& layer : names) LayerNames().at(layer.value) = layer.name;
  return true;
}

std::string LinkText<LayerNumber>::Read(LayerNumber& layer, const std::string& text, Object*) {
  const auto found = std::ranges::find(LayerNames(), text);
  if (found == LayerNames().end()) return "no layer is named \"" + text + "\".";
  layer.number = int(found - LayerNames().begin());
  return "";
}

std::string LinkText<LayerNumber>::Write(const LayerNumber& layer, const Object*) {
  return LayerNames().at(layer.number);
}

std::string LinkText<LayerSet>::Read(LayerSet& layers, const std::string& text, Object*) {
  std::istringstream words(text);
  uint32_t bits = 0;
  for (std::string word; words >> word;) {
    LayerNumber layer;
    if (word == "all") bits = ~0u;
    else if (word == "but") continue;
    else if (std::string problem = LinkText<LayerNumber>::Read(layer, word, nullptr); !problem.empty()) return problem;
    else bits ^= 1u << layer.number;
  }
  layers = int(bits);
  return "";
}

std::string LinkText<LayerSet>::Write(const LayerSet& layers, const Object*) {
  std::string text;
  for (int layer = 0; layer < layerCount; ++layer)
    if (layers >> layer & 1) text += (text.empty() ? "" : " ") + LayerNames()[layer];
  return layers == -1 ? "all" : text;
}
