/*
 * Runs a Dear ImGui context of its own and paints its output with OpenGL. The constructor hooks
 * Show into the drawing's beforeShowing; Show hands over size, time and input, opens a frame, lets
 * the listeners of draw fill it, and passes the triangles to Paint. Paint binds no framebuffer, so
 * the panels land in whichever one is bound at that moment.
 */
#include "engine/drawing/developer/Panels.h"

#include <imgui/imgui.h>

#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"

// Turns pixels counted from the upper left into clip space, where y points up: on a screen of 800
// by 600, (200, 150) becomes (-0.5, 0.5).
static const char* const vertexShader = R"(
uniform vec2 screen;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 color;
out vec2 at;
out vec4 tint;
void main() {
  at = texturePlace;
  tint = color;
  gl_Position = vec4(place.x / screen.x * 2.0 - 1.0, 1.0 - place.y / screen.y * 2.0, 0.0, 1.0);
}
)";
static const char* const fragmentShader = R"(
uniform sampler2D letters;
in vec2 at;
in vec4 tint;
out vec4 result;
void main() { result = tint * texture(letters, at); }
)";

Panels::Panels(World& world)
    : world(world),
      context(ImGui::CreateContext()),
      program({.name = "panels",
               .defines = "",
               .vertex = vertexShader,
               .fragment = fragmentShader,
               .textures = {"letters"}}) {
  // CreateContext makes the new context current only if there was none, so it is chosen explicitly
  // before its settings are touched.
  ImGui::SetCurrentContext(context);
  ImGuiIO& io = ImGui::GetIO();
  // Keeps ImGui from storing window places in a file.
  io.IniFilename = nullptr;
  for (const auto& [own, key] : {std::pair(ImGuiKey_Enter, Key::Return),
                                 {ImGuiKey_Backspace, Key::Backspace},
                                 {ImGuiKey_Delete, Key::Delete},
                                 {ImGuiKey_LeftArrow, Key::Left},
                                 {ImGuiKey_RightArrow, Key::Right},
                                 {ImGuiKey_Tab, Key::Tab}})
    io.KeyMap[own] = int(key);
  ImGui::GetStyle().WindowRounding = 6;
  world.Get<Drawing>().beforeShowing.push_back([this] { Show(); });
}

Panels::~Panels() {
  ImGui::DestroyContext(context);
}

// Must run before NewFrame, which evaluates this state.
void Panels::HandOverInput() {
  const Input& input = world.Get<Input>();
  ImGuiIO& io = ImGui::GetIO();
  // The pointer is counted from the bottom, ImGui counts from the top: 150 in a window 600 high
  // becomes 450.
  io.MousePos = {input.Pointer().x, input.windowSize.y - input.Pointer().y};
  io.MouseDown[0] = input.IsDown(Key::MouseLeft);
  io.MouseDown[1] = input.IsDown(Key::MouseRight);
  io.MouseWheel = input.Axis("Mouse ScrollWheel") * 10;
  for (int key = 0; key < keyCount; ++key) io.KeysDown[key] = input.IsDown(Key(key));
  for (const InputEvent& event : input.Typing())
    if (event.kind == InputEvent::Kind::Typed) io.AddInputCharactersUTF8(event.text.c_str());
}

void Panels::Show() {
  ImGui::SetCurrentContext(context);
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {world.Get<Input>().windowSize.x, world.Get<Input>().windowSize.y};
  // ImGui demands a time above zero, also when the clock stands still.
  io.DeltaTime = std::max(world.clock.realFrame, 0.0001f);
  // True when the texture has just been made. Fetching the pixels also builds the font atlas,
  // which NewFrame needs.
  if (letters.Make()) {
    unsigned char* pixels;
    int width, height;
    io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
    glBindTexture(GL_TEXTURE_2D, letters);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    // The default filter expects mipmaps, and there are none.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  }
  HandOverInput();
  ImGui::NewFrame();
  draw();
  ImGui::Render();
  if (ImGui::GetDrawData()->CmdListsCount) Paint(*ImGui::GetDrawData());
}

void Panels::Paint(const ImDrawData& data) {
  if (!program.Use()) return;
  glUniform2f(program.Place("screen"), data.DisplaySize.x, data.DisplaySize.y);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, letters);
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // The lists come in painting order, so later triangles simply cover earlier ones.
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_SCISSOR_TEST);
  glViewport(0, 0, int(data.DisplaySize.x), int(data.DisplaySize.y));

  vertices.Make();
  indices.Make();
  const bool isNew = layout.Make();
  // The index buffer's binding is stored in the vertex array, so the array must be bound first.
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
  // Done once: the attributes remember the buffer, and glBufferData below replaces its contents
  // but not its name.
  if (isNew) {
    const auto Part = [](GLuint place, int size, GLenum type, bool isShare, size_t offset) {
      glEnableVertexAttribArray(place);
      glVertexAttribPointer(place, size, type, isShare, sizeof(ImDrawVert), reinterpret_cast<void*>(offset));
    };
    Part(0, 2, GL_FLOAT, false, offsetof(ImDrawVert, pos));
    Part(1, 2, GL_FLOAT, false, offsetof(ImDrawVert, uv));
    // Colour bytes are scaled from 0..255 to 0..1.
    Part(2, 4, GL_UNSIGNED_BYTE, true, offsetof(ImDrawVert, col));
  }
  for (int i = 0; i < data.CmdListsCount; ++i) {
    const ImDrawList& list = *data.CmdLists[i];
    glBufferData(GL_ARRAY_BUFFER, list.VtxBuffer.size_in_bytes(), list.VtxBuffer.Data, GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, list.IdxBuffer.size_in_bytes(), list.IdxBuffer.Data, GL_STREAM_DRAW);
    for (const ImDrawCmd& command : list.CmdBuffer) {
      const ImVec4& clip = command.ClipRect;
      // The clip rectangle holds left, top, right and bottom from the top edge; OpenGL wants the
      // lower left corner and a size. At height 600, (10, 20, 110, 70) becomes (10, 530, 100, 50).
      glScissor(int(clip.x), int(data.DisplaySize.y - clip.w), int(clip.z - clip.x), int(clip.w - clip.y));
      static_assert(sizeof(ImDrawIdx) == 2);
      glDrawElements(GL_TRIANGLES, GLsizei(command.ElemCount), GL_UNSIGNED_SHORT,
                     reinterpret_cast<void*>(size_t(command.IdxOffset) * sizeof(ImDrawIdx)));
    }
  }
  glDisable(GL_SCISSOR_TEST);
  // Unbound so that later index buffers do not end up in this layout.
  glBindVertexArray(0);
}
