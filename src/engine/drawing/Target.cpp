/*
 * Manages an offscreen framebuffer with colour and depth, and copies or reads what was drawn
 * there. Fit must come first, as it creates the storage; Bind then directs drawing to it, and
 * CopyTo or Read take the result out. These calls leave their framebuffer bindings in place, so
 * whoever draws next has to bind its own target.
 */
#include "engine/drawing/Target.h"

static void MakeTexture(GlTexture& texture, GLenum store, GLenum format, GLenum type, GLint filter, int width,
                        int height) {
  texture.Make();
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GLint(store), width, height, 0, format, type, nullptr);
  // Only level 0 exists, so the filter must be one without mipmaps, or the texture would be
  // incomplete.
  for (const GLenum kind : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, kind, filter);
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
}

void Target::Fit(int newWidth, int newHeight, int newSamples) {
  // Cheap to call each frame, but it then binds nothing: only a change of size or samples goes on
  // to Bind.
  if (framebuffer.Exists() && width == newWidth && height == newHeight && samples == newSamples) return;
  width = newWidth, height = newHeight, samples = newSamples;
  framebuffer.Make();
  Bind();
  if (samples <= 1) {
    MakeTexture(color, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, GL_LINEAR, width, height);
    MakeTexture(depth, GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, GL_NEAREST, width, height);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color, 0);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
    return;
  }
  // Multisampled storage lives in renderbuffers, which shaders cannot sample; a blit resolves it.
  const auto Attach = [&](GlRenderbuffer& buffer, GLenum store, GLenum place) {
    buffer.Make();
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, store, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
  };
  Attach(manyColor, GL_RGBA8, GL_COLOR_ATTACHMENT0);
  Attach(manyDepth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
}

void Target::Bind() const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glViewport(0, 0, width, height);
}

void Target::CopyTo(const Target& other, bool withDepth) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other.framebuffer);
  // Depth may only be blitted with GL_NEAREST. An enabled scissor test would crop the copy.
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height,
                    GL_COLOR_BUFFER_BIT | (withDepth ? GL_DEPTH_BUFFER_BIT : 0), GL_NEAREST);
}

void Target::CopyTo(GLuint other, int otherWidth, int otherHeight) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other);
  // Smooth filtering is needed only when the size changes. OpenGL refuses to scale from a
  // multisampled framebuffer, so such a target needs equal sizes here.
  const bool fits = otherWidth == width && otherHeight == height;
  glBlitFramebuffer(0, 0, width, height, 0, 0, otherWidth, otherHeight, GL_COLOR_BUFFER_BIT,
                    fits ? GL_NEAREST : GL_LINEAR);
}

Picture Target::Read() const {
  if (!framebuffer.Exists()) return {};
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
  return ReadPixels(width, height);
}
