/*
 * Draws the items of a MeshList with shader programs built to suit their materials. Upload must
 * come first, because an item only says at which rows of the shared buffer its numbers begin. Draw
 * then gets a program from ProgramFor, sets the material's textures and values, and leaves the
 * rest to DrawTriangles; DrawShape does the same with one plain program and a colour. Programs are
 * built on first use and kept.
 */
#include "engine/drawing/meshes/MeshDrawer.h"

#include "engine/drawing/Frame.h"
#include "engine/drawing/meshes/MeshShader.h"
#include "engine/resources/Resources.h"

static const char shapeShader[] = R"(
uniform vec4 shapeColor;
out vec4 result;
void main() { result = shapeColor; }
)";

/// The units of the textures that every material may have. Those of the game's own shaders come after them.
static const std::vector<std::string> units{"picture", "crease", "secondCrease", "shadowMap"};

static std::string Defines(const std::string& features) {
  return features + Frame::text + MeshList::blocks;
}

MeshDrawer::MeshDrawer() : shape({"shape", Defines("#define TEXTURE 0\n"), meshVertexShader, shapeShader, {}}) {}

void MeshDrawer::Upload(const MeshList& list) {
  // Only its size matters. DrawTriangles binds mostPlaceRows rows for each item, however few it
  // fills, and without this room at the end the last item's range could reach beyond the buffer.
  static constexpr MeshList::Row nothing[MeshList::mostPlaceRows] = {};
  const size_t size = list.rows.size() * sizeof(MeshList::Row);
  numbers.Make();
  glBindBuffer(GL_UNIFORM_BUFFER, numbers);
  glBufferData(GL_UNIFORM_BUFFER, GLsizeiptr(size + sizeof nothing), nullptr, GL_STREAM_DRAW);
  glBufferSubData(GL_UNIFORM_BUFFER, 0, GLsizeiptr(size), list.rows.data());
}

Program& MeshDrawer::ProgramFor(const Material& material, const std::string& piece) {
  const int texture = !material.texture ? 0 : material.tile > 0 ? 2 : 1;
  const bool hasCreases = material.crease || material.secondCrease;
  // The kind of texture takes the two lowest bits, the switches one each, and the taps come last
  // because they need several. An ordinary texture, lit, with 4 taps gives 1 + 8 + 128 = 137.
  // Whatever alters the defines below must be part of the key, or items would share a wrong
  // program.
  const int features = texture | hasCreases << 2 | material.isLit << 3 | hasFlecks << 4 | shadowTaps << 5;
  const std::pair key(features, piece);
  if (const auto found = programs.find(key); found != programs.end()) return found->second;

  std::string defines;
  for (const auto& [name, value] : {std::pair<const char*, int>{"TEXTURE", texture},
                                    {"CREASES", hasCreases},
                                    {"LIT", material.isLit},
                                    {"FLECKS", hasFlecks},
                                    {"TAPS", shadowTaps},
                                    {"PAINT", !piece.empty()}})
    defines += std::string("#define ") + name + " " + std::to_string(value) + "\n";
  std::string fragment = meshFragmentShader;
  // When the file is missing, a Paint that does nothing takes its place.
  if (!piece.empty()) fragment += Resources::ReadFile(piece + ".glsl").value_or("void Paint(inout Skin skin) {}");
  const std::string name = piece.empty() ? "mesh" : piece + ".glsl";
  return programs.try_emplace(key, Program::Sources{name, Defines(defines), meshVertexShader, fragment, units})
      .first->second;
}

void MeshDrawer::DrawTriangles(const MeshList::Item& item) {
  const auto Bind = [&](GlBlock block, size_t row, size_t count) {
    // OpenGL wants the offset to be a multiple of its uniform buffer alignment, so an item's rows
    // have to begin at such places.
    glBindBufferRange(GL_UNIFORM_BUFFER, GLuint(block), numbers, GLintptr(row * sizeof(MeshList::Row)),
                      GLsizeiptr(count * sizeof(MeshList::Row)));
  };
  Bind(GlBlock::Place, item.place, MeshList::mostPlaceRows);
  Bind(GlBlock::Surface, item.surface, MeshList::surfaceRows);
  // Mirroring turns the clockwise corners of a triangle the other way round; without the switch,
  // culling would remove the outer sides.
  glFrontFace(item.isMirrored ? GL_CCW : GL_CW);
  (item.material->isTwoSided ? glDisable : glEnable)(GL_CULL_FACE);
  item.mesh->Bind();
  const MeshData::Part part = item.mesh->Part(item.part);
  // The pointer is an offset in bytes into the bound index buffer: a part that begins at index 6
  // starts at byte 24.
  glDrawElementsInstanced(GL_TRIANGLES, GLsizei(part.count), GL_UNSIGNED_INT,
                          reinterpret_cast<void*>(size_t(part.first) * sizeof(uint32_t)), GLsizei(item.copies));
}

void MeshDrawer::Draw(const MeshList::Item& item) {
  const Material& material = *item.material;
  Program* program = &ProgramFor(material, material.shader);
  if (!program->Use()) program = &ProgramFor(material, "");  // without the game's own piece, which is faulty
  if (!program->Use()) return;
  int unit = 0;
  // The order is that of the names in units. The unit moves on even without a texture, so that a
  // crease stays at 1 when there is no picture.
  for (const Texture* texture : {material.texture.get(), material.crease.get(), material.secondCrease.get()}) {
    if (texture) texture->Bind(unit);
    ++unit;
  }
  for (const Material::Value& value : material.values)
    glUniform4f(program->Place(value.name.c_str()), value.value.r, value.value.g, value.value.b, value.value.a);
  // The game's own maps begin after the fixed units, at 4, which leaves the shadow map at 3 alone.
  // A map without a texture takes no unit.
  unit = int(units.size());
  for (const Material::Map& map : material.maps)
    if (map.texture) {
      glUniform1i(program->Place(map.name.c_str()), unit);
      map.texture->Bind(unit++);
    }
  DrawTriangles(item);
}

// The material's colours and textures play no part here, but its isTwoSided still decides about
// culling in DrawTriangles.
void MeshDrawer::DrawShape(const MeshList::Item& item, Color color) {
  if (!shape.Use()) return;
  glUniform4f(shape.Place("shapeColor"), color.r, color.g, color.b, color.a);
  DrawTriangles(item);
}
