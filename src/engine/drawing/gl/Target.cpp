/*
 * Keeps the framebuffers to draw into and copies between them. Fit makes the storage, Bind directs
 * drawing to it, and Finish resolves several samples into the textures that the other methods
 * read. With one sample, drawing goes straight into those textures and Finish has nothing to do.
 * Most calls leave a framebuffer bound, so Bind is needed again before drawing goes on.
 */
#include "engine/drawing/gl/Target.h"

static void AttachTexture(GlTexture& texture, GLenum place, GLint store, GLenum format, GLenum type, GLint filter,
                          int width, int height) {
  texture.Make();
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, store, width, height, 0, format, type, nullptr);
  // There is only one level, so a filter that expects smaller ones would make the texture
  // unusable.
  for (const GLenum kind : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, kind, filter);
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
  // This attaches to whichever framebuffer is bound, so the caller binds its own first.
  glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, texture, 0);
}

static void AttachBuffer(GlRenderbuffer& buffer, GLenum place, GLenum store, int samples, int width, int height) {
  buffer.Make();
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, store, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
}

void Target::Fit(int newWidth, int newHeight, int newSamples) {
  // After a new context the size may still match, but the framebuffer no longer exists and all is
  // made anew.
  if (finished.Exists() && width == newWidth && height == newHeight && samples == newSamples) return;
  width = newWidth;
  height = newHeight;
  samples = newSamples;
  finished.Make();
  glBindFramebuffer(GL_FRAMEBUFFER, finished);
  AttachTexture(color, GL_COLOR_ATTACHMENT0, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, GL_LINEAR, width, height);
  // OpenGL ES 3 allows no linear filter on a depth texture that is read without comparison.
  AttachTexture(depth, GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, GL_NEAREST,
                width, height);
  if (samples <= 1) return;
  rough.Make();
  glBindFramebuffer(GL_FRAMEBUFFER, rough);
  AttachBuffer(roughColor, GL_COLOR_ATTACHMENT0, GL_RGBA8, samples, width, height);
  AttachBuffer(roughDepth, GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, samples, width, height);
}

void Target::Bind() const {
  glBindFramebuffer(GL_FRAMEBUFFER, samples > 1 ? rough : finished);
}

void Target::Finish(bool withDepth) const {
  if (samples <= 1) return;
  // Afterwards drawing would go to the finished framebuffer, past the samples.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, rough);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished);
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height,
                    GL_COLOR_BUFFER_BIT | (withDepth ? GL_DEPTH_BUFFER_BIT : 0), GL_NEAREST);
}

void Target::CopyDepthTo(const Target& other) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, samples > 1 ? rough : finished);
  // A blit cannot write into several samples, so the depths go to the other's finished
  // framebuffer. Both sides need the same depth format, which Fit gives every target.
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other.finished);
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
  other.Bind();
}

void Target::CopyTo(GLuint other, int otherWidth, int otherHeight) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, finished);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other);
  // At equal size each pixel is copied exactly; otherwise the picture is stretched and smoothed.
  const bool fits = otherWidth == width && otherHeight == height;
  glBlitFramebuffer(0, 0, width, height, 0, 0, otherWidth, otherHeight, GL_COLOR_BUFFER_BIT,
                    fits ? GL_NEAREST : GL_LINEAR);
}

Picture Target::Read() const {
  if (!finished.Exists()) return {};
  glBindFramebuffer(GL_READ_FRAMEBUFFER, finished);
  return ReadPixels(width, height);
}
