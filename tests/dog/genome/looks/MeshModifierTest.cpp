/*
 * Joins two copies of a triangle, one of them mirrored into a ceiling, and then removes the one
 * that faces up.
 */
#include "dog/genome/developer/MeshModifier.h"

#include <gmock/gmock.h>

TEST(MeshModifier, PlacedTrianglesKeepTheirOutsideAndCanBeDroppedByIt) {
  constexpr Vector3 up{0, 1, 0}, down{0, -1, 0};
  const MeshData floor{.vertices = {{{0, 0, 0}, up}, {{0, 0, 1}, up}, {{1, 0, 0}, up}}, .indices = {0, 1, 2}};
  const MeshData meshes[] = {floor, floor};
  // The negative scale turns the triangle over, so (1, 0, 0) lands at (2, 3, 0) with its normal
  // down.
  const Pose poses[] = {{}, {.position = {0, 3, 0}, .scale = {2, -1, 1}}};
  MeshData room = MeshModifier::CombineMeshes(meshes, poses);
  EXPECT_EQ(room.vertices.at(5).position, (Vector3{2, 3, 0}));
  EXPECT_EQ(room.vertices[5].normal, down);

  MeshModifier::RemoveFaces(room, {&up, 1});
  // The indices still start at 3: removing faces leaves the vertices in place.
  EXPECT_THAT(room.indices, testing::UnorderedElementsAre(3, 4, 5));
  EXPECT_EQ(room.vertices.at(5).normal, down) << "also by the order of its corners";
}
