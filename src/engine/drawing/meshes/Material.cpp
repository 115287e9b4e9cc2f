/*
 * Keeps the named values and textures of a material and moves whole materials from and to data.
 * Load holds one shared Material for each path for as long as the program runs, while a material
 * described in place becomes a new one without a path. LinkText relies on that difference when it
 * writes: a path is written as it is, anything else as full JSON.
 */
#include "engine/drawing/meshes/Material.h"

#include <algorithm>
#include <map>

#include "engine/resources/Resources.h"

static auto Named(auto& list, std::string_view name) {
  return std::ranges::find_if(list, [&](const auto& entry) { return entry.name == name; });
}

void Material::Set(std::string_view name, Color value) {
  const auto found = Named(values, name);
  if (found == values.end()) values.push_back({std::string(name), value});
  else found->value = value;
}

void Material::Set(std::string_view name, std::shared_ptr<Texture> map) {
  const auto found = Named(maps, name);
  if (found == maps.end()) maps.push_back({std::string(name), std::move(map)});
  else found->texture = std::move(map);
}

// A name that was not set gives all zeros, opacity included.
Color Material::Get(std::string_view name) const {
  const auto found = Named(values, name);
  return found == values.end() ? Color{0, 0, 0, 0} : found->value;
}

std::shared_ptr<Material> Material::Load(const std::string& path) {
  static std::map<std::string, std::shared_ptr<Material>> loaded;
  std::shared_ptr<Material>& material = loaded[path];
  if (material) return material;
  material = std::make_shared<Material>();
  material->path = path;
  const Data* data = Resources::Json(path);
  if (data) DataReader{.file = path + ".json"}.Read(*data, TypeOf<Material>(), material.get());
  else material->color = {0.7f, 0.68f, 0.7f, 1};
  return material;
}

std::string LinkText<std::shared_ptr<Material>>::Read(std::shared_ptr<Material>& material, const std::string& text,
                                                      Object*) {
  material = nullptr;
  // A brace begins a description; other text is a path, and empty text means no material.
  if (text.starts_with('{')) {
    material = std::make_shared<Material>();
    DataReader{.file = "a material"}.Read(Data::Parse(text, "a material"), TypeOf<Material>(), material.get());
  } else if (!text.empty()) {
    material = Material::Load(text);
  }
  return "";
}

std::string LinkText<std::shared_ptr<Material>>::Write(const std::shared_ptr<Material>& material, const Object*) {
  if (!material) return "";
  return material->Path().empty() ? ToJson(*material) : material->Path();
}
