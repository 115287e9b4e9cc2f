#pragma once
#include <map>
#include <span>

#include "engine/drawing/View.h"
#include "engine/drawing/meshes/Material.h"
#include "engine/drawing/meshes/Mesh.h"

/// Collects the meshes of one view and writes down the numbers that the shaders need for each.
class MeshList {
 public:
  explicit MeshList(const View& view) : view(view) {}

  const View& view;

  struct Wear {
    std::span<const std::shared_ptr<Material>>
        materials;                          // for each part; what has none is not drawn, but for the first part
    std::optional<Vector2> tiling, offset;  // in place of those of the materials
    int sortingOrder = 0;
    bool showsShadows = true;
  };
  /// `bones` are the places of the mesh's bones, or one place when it has none.
  void Add(const Mesh& mesh, std::span<const Pose> bones, const Wear& wear);

  // --- for the drawing code

  /// What holds for all that is added from now on.
  struct Role {
    bool isSeen = true, castsShadow = false;
    Object* owner = nullptr;   // whose look it is
    bool joinsCopies = false;  // solid things that differ only in their place become one item
  } role;
  size_t meshCount = 0;  // how many were added

  struct Item {
    const Mesh* mesh;
    const Material* material;
    size_t part;
    size_t place, surface;  // the first rows of its uniform blocks
    int sortingOrder, queue;
    float depth;  // of its middle, in metres in front of the eye
    bool isMirrored, isSeeThrough;
    bool isSeen, castsShadow;
    Object* owner;
    size_t copies = 1;  // each has its place where a further bone's would be
  };
  std::vector<Item> items;

  /// The uniform blocks "Place" and "Surface", one after the other, as laid out by std140.
  using Row = std::array<float, 4>;
  std::vector<Row> rows;
  static constexpr size_t mostPlaces = 32, mostPlaceRows = 1 + 3 * mostPlaces, surfaceRows = 5;
  static const char blocks[];            // the same in the language of shaders
  static constexpr size_t rowStep = 16;  // blocks begin at multiples of this, as graphics cards want it

 private:
  size_t BeginBlock();
  size_t AddPlaceBlock(const Material& material, size_t places);
  void SetPlace(size_t block, size_t index, const Pose& bone, Vector3 rest);
  void AddItem(const Mesh& mesh, size_t part, const Material& material, size_t place, const Pose& pose,
               const Wear& wear);
  void AddCopy(const Mesh& mesh, const Material& material, const Pose& pose, const Wear& wear);

  /// The item that takes further copies of a mesh in a material, and how many more it has room for.
  struct Batch {
    size_t item = 0, room = 0;
    bool isFirst = true;
  };
  std::map<std::tuple<const Mesh*, const Material*, int>, Batch> batches;
};
