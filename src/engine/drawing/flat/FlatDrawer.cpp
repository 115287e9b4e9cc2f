/*
 * Gathers quads from Flats into one vertex list, cut into batches that take one draw call and up
 * to four textures each. A picture goes through Begin, then Add and Break in painting order, then
 * Upload, then Draw for the batches in ascending order. Batches hold bare texture pointers, so the
 * textures must live until Draw is done, and what is added after Upload needs another Upload.
 */
#include "engine/drawing/flat/FlatDrawer.h"

#include <algorithm>
#include <cstddef>

#include "engine/drawing/Frame.h"

// Edge and kind come flat from a single corner of a triangle, so the four corners of a quad must
// agree in them.
static const char vertexShader[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 box;
layout(location = 3) in vec3 edge;
layout(location = 4) in vec2 clip;
layout(location = 5) in vec4 color;
layout(location = 6) in vec4 kind;
out vec2 vPart, vClip;
out vec4 vBox, vColor;
flat out vec3 vEdge;
flat out vec4 vKind;
void main() {
  vPart = part;
  vBox = box;
  vEdge = edge;
  vClip = clip;
  vColor = color;
  vKind = kind;
  gl_Position = toClip * vec4(position, 1);
}
)";

// Distance is that to a rounded box, below 0 inside it; at a hard edge cover is 0.5, which smooths
// it over about a pixel. Glow lowers alpha alone, after the colour was multiplied by its opacity,
// so that blending for such colours dims less of what is behind.
static const char fragmentShader[] = R"(
in vec2 vPart, vClip;
in vec4 vBox, vColor;
flat in vec3 vEdge;
flat in vec4 vKind;  // texture unit + 1, letter, glow, silhouette
uniform sampler2D picture0, picture1, picture2, picture3;
out vec4 result;

vec4 Texel() {
  int unit = int(vKind.x * 255. + .5);
  if (unit == 0) return vec4(1);
  if (unit == 1) return texture(picture0, vPart);
  if (unit == 2) return texture(picture1, vPart);
  if (unit == 3) return texture(picture2, vPart);
  return texture(picture3, vPart);
}

void main() {
  vec4 texel = Texel();
  if (vKind.w > .5) texel = vec4(texel.a);
  float radius = vEdge.x, soft = vEdge.y, ring = vEdge.z, cover;
  if (vKind.y > .5) {
    float distance = texel.a + soft, blur = fwidth(texel.a) * .7 + .001;
    texel = vec4(1);
    cover = smoothstep(.5 - blur, .5 + blur, distance);
  } else {
    vec2 away = abs(vBox.xy) - vBox.zw + radius;
    float distance = length(max(away, 0.)) + min(max(away.x, away.y), 0.) - radius;
    float blur = max(fwidth(distance), 1e-6);
    cover = soft > 0. ? smoothstep(0., -soft, distance) : clamp(.5 - distance / blur, 0., 1.);
    if (ring > 0.) cover *= clamp(.5 + (distance + ring) / blur, 0., 1.);
  }
  cover *= step(max(abs(vClip.x), abs(vClip.y)), 1.);
  result = texel * vec4(vColor.rgb, 1) * (vColor.a * cover);  // the texture comes multiplied by its opacity
  result.a *= 1. - vKind.z;
}
)";

FlatDrawer::FlatDrawer()
    : program({"flat", Frame::text, vertexShader, fragmentShader, {"picture0", "picture1", "picture2", "picture3"}}) {}

void FlatDrawer::Begin() {
  vertices.clear();
  batches.clear();
}

// Stays with the last batch if the texture is null, already there or finds a free slot; a fifth
// texture starts a new one. Earlier batches are not tried, as that would change what covers what.
FlatDrawer::Batch& FlatDrawer::BatchWith(const Texture* texture) {
  if (!batches.empty() && !isBroken) {
    Batch& last = batches.back();
    const auto end = last.textures.begin() + last.textureCount;
    if (!texture || std::find(last.textures.begin(), end, texture) != end) return last;
    if (last.textureCount < mostTextures) {
      last.textures[last.textureCount++] = texture;
      return last;
    }
  }
  // Cleared only when a quad comes, so several breaks in a row leave no empty batch.
  isBroken = false;
  Batch& fresh = batches.emplace_back(Batch{.firstQuad = vertices.size() / 4});
  if (texture) fresh.textures[fresh.textureCount++] = texture;
  return fresh;
}

void FlatDrawer::Add(const Flat& flat, size_t firstQuad, size_t count) {
  for (size_t quad = firstQuad; quad < firstQuad + count; ++quad) {
    const Texture* texture = flat.textures[quad];
    // Must come before the corners are added, since a fresh batch takes its first quad from the
    // vertex count.
    Batch& batch = BatchWith(texture);
    ++batch.count;
    // 0 means no texture; slot 2 becomes 3, which the shader reads from picture2.
    const auto unit = texture ? std::ranges::find(batch.textures, texture) - batch.textures.begin() + 1 : 0;
    for (size_t corner = 0; corner < 4; ++corner)
      vertices.emplace_back(flat.vertices[quad * 4 + corner]).kind[0] = uint8_t(unit);
  }
}

void FlatDrawer::Upload() {
  if (vertices.empty()) return;
  const bool isNew = layout.Make();
  glBindVertexArray(layout);
  vertexBuffer.Make();
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Flat::Vertex)), vertices.data(), GL_STREAM_DRAW);
  // The vertex array remembers these settings along with the buffer bound now, so once is enough.
  if (isNew) {
    const auto Read = [](GLuint place, GLint count, GLenum type, size_t offset) {
      glEnableVertexAttribArray(place);
      glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Flat::Vertex),
                            reinterpret_cast<void*>(offset));
    };
    Read(0, 3, GL_FLOAT, offsetof(Flat::Vertex, position));
    Read(1, 2, GL_FLOAT, offsetof(Flat::Vertex, part));
    // Reads inside and half as one, as the next line does radius, soft and ring, so these must
    // stay neighbours in Vertex.
    Read(2, 4, GL_FLOAT, offsetof(Flat::Vertex, inside));
    Read(3, 3, GL_FLOAT, offsetof(Flat::Vertex, radius));
    Read(4, 2, GL_FLOAT, offsetof(Flat::Vertex, clip));
    Read(5, 4, GL_UNSIGNED_BYTE, offsetof(Flat::Vertex, color));
    Read(6, 4, GL_UNSIGNED_BYTE, offsetof(Flat::Vertex, kind));
    for (const auto& [sampler, filter] : {std::pair{&smooth, GL_LINEAR}, {&points, GL_NEAREST}}) {
      sampler->Make();
      glSamplerParameteri(*sampler, GL_TEXTURE_MAG_FILTER, filter);
      glSamplerParameteri(*sampler, GL_TEXTURE_MIN_FILTER, filter == GL_LINEAR ? GL_LINEAR_MIPMAP_LINEAR : filter);
      glSamplerParameteri(*sampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
      glSamplerParameteri(*sampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
  }
  const size_t quads = vertices.size() / 4;
  // The indices suit any picture, so the buffer only grows: 600 quads make room for 1200. It is
  // bound while layout is, which remembers it for Draw.
  if (indexBuffer.Make() || quads > indexedQuads) {
    indexedQuads = std::max<size_t>(quads * 2, 1024);
    std::vector<uint32_t> indices;
    // The second triangle collapses when the last two corners coincide, which is how a quad shows
    // a triangle.
    for (uint32_t first = 0; first < indexedQuads * 4; first += 4)
      for (const uint32_t corner : {0, 1, 2, 2, 1, 3}) indices.push_back(first + corner);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
  }
}

void FlatDrawer::Draw(size_t index) {
  const Batch& batch = batches[index];
  if (!batch.count || !program.Use()) return;
  for (size_t unit = 0; unit < batch.textureCount; ++unit) {
    const Texture& texture = *batch.textures[unit];
    texture.Bind(int(unit));
    glBindSampler(GLuint(unit), texture.HasPoints() ? points : smooth);
  }
  glBindVertexArray(layout);
  // The offset is in bytes: a batch from quad 10 on starts at 10 * 6 * 4 = 240.
  glDrawElements(GL_TRIANGLES, GLsizei(batch.count * 6), GL_UNSIGNED_INT,
                 reinterpret_cast<void*>(batch.firstQuad * 6 * sizeof(uint32_t)));
  // A bound sampler overrides a texture's own settings, so it would also change what is drawn with
  // these units next.
  for (size_t unit = 0; unit < batch.textureCount; ++unit) glBindSampler(GLuint(unit), 0);
}
