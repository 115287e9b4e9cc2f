#include "engine/resources/Palette.h"

#include <charconv>
#include <sstream>

#include "engine/resources/Resources.h"

std::optional<Color> Palette::Find(const std::string& text) {
  std::istringstream words(text);
  std::string name;
  float opacity = 1;
  if (!(words >> name) || (!words.eof() && !(words >> opacity))) return std::nullopt;
  if (name[0] != '#') {
    const Data* all = Resources::Json("interface/Colors");
    const Data* entry = all ? all->Find(name) : nullptr;
    std::optional<Color> color = entry ? Find(entry->text) : std::nullopt;
    if (color) color->a *= opacity;
    return color;
  }
  unsigned rgb = 0;
  const char* end = name.data() + name.size();
  if (name.size() != 7 || std::from_chars(name.data() + 1, end, rgb, 16).ptr != end) return std::nullopt;
  return Color{float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, opacity};
}

Color Palette::Named(const std::string& text) {
  const std::optional<Color> color = Find(text);
  if (!color) Log::Error("There is no colour \"" + text + "\".");
  return color.value_or(Color());
}
