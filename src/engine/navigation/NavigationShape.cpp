#include "engine/navigation/NavigationShape.h"

#include "engine/drawing/meshes/MeshData.h"
#include "engine/navigation/Navigation.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"

COMPONENT(NavigationShape)

void NavigationShape::Enabled() {
  object->world.Get<Navigation>().shapes.push_back(this);
}

void NavigationShape::Disabled() {
  std::erase(object->world.Get<Navigation>().shapes, Ref<NavigationShape>(this));
}

GroundShapes NavigationShape::Shapes() const {
  GroundShapes shapes;
  if (mesh.empty()) {
    shapes.AddBox(object->WorldPose(), box, isWalkable);
    return shapes;
  }
  static std::map<std::string, MeshData> meshes;
  const auto [entry, isNew] = meshes.try_emplace(mesh);
  if (isNew) {
    const std::optional<std::string> bytes = Resources::ReadFile(mesh + ".mesh");
    if (const auto read = bytes ? MeshData::FromBytes(*bytes) : std::nullopt) entry->second = *read;
    else Log::Error("The ground of \"" + object->name + "\" needs the mesh \"" + mesh + "\", which cannot be read.");
  }
  std::vector<Vector3> points;
  for (const MeshData::Vertex& vertex : entry->second.vertices) points.push_back(vertex.position);
  shapes.AddMesh(object->WorldPose(), points, entry->second.indices, isWalkable);
  return shapes;
}
