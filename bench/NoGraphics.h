#pragma once

// Takes the place of OpenGL in the program that includes this, and does nothing. What is measured then is our own part
// of drawing, whatever the driver of the machine. Callers only see that all went well.

extern "C" {

#define DOES_NOTHING(call) \
  void call() {}
DOES_NOTHING(glActiveTexture)
DOES_NOTHING(glAttachShader)
DOES_NOTHING(glBindBuffer)
DOES_NOTHING(glBindBufferBase)
DOES_NOTHING(glBindBufferRange)
DOES_NOTHING(glBindFramebuffer)
DOES_NOTHING(glBindRenderbuffer)
DOES_NOTHING(glBindSampler)
DOES_NOTHING(glBindTexture)
DOES_NOTHING(glBindVertexArray)
DOES_NOTHING(glBlendFunc)
DOES_NOTHING(glBlendFuncSeparate)
DOES_NOTHING(glBlitFramebuffer)
DOES_NOTHING(glBufferData)
DOES_NOTHING(glBufferSubData)
DOES_NOTHING(glClear)
DOES_NOTHING(glClearColor)
DOES_NOTHING(glColorMask)
DOES_NOTHING(glCompileShader)
DOES_NOTHING(glDeleteBuffers)
DOES_NOTHING(glDeleteFramebuffers)
DOES_NOTHING(glDeleteProgram)
DOES_NOTHING(glDeleteRenderbuffers)
DOES_NOTHING(glDeleteSamplers)
DOES_NOTHING(glDeleteShader)
DOES_NOTHING(glDeleteTextures)
DOES_NOTHING(glDeleteVertexArrays)
DOES_NOTHING(glDepthFunc)
DOES_NOTHING(glDepthMask)
DOES_NOTHING(glDisable)
DOES_NOTHING(glDrawArrays)
DOES_NOTHING(glDrawElements)
DOES_NOTHING(glDrawElementsInstanced)
DOES_NOTHING(glEnable)
DOES_NOTHING(glEnableVertexAttribArray)
DOES_NOTHING(glFramebufferRenderbuffer)
DOES_NOTHING(glFramebufferTexture2D)
DOES_NOTHING(glFrontFace)
DOES_NOTHING(glGenerateMipmap)
DOES_NOTHING(glLinkProgram)
DOES_NOTHING(glPixelStorei)
DOES_NOTHING(glPolygonOffset)
DOES_NOTHING(glReadPixels)
DOES_NOTHING(glRenderbufferStorageMultisample)
DOES_NOTHING(glSamplerParameteri)
DOES_NOTHING(glScissor)
DOES_NOTHING(glShaderSource)
DOES_NOTHING(glTexImage2D)
DOES_NOTHING(glTexParameteri)
DOES_NOTHING(glTexSubImage2D)
DOES_NOTHING(glUniform1i)
DOES_NOTHING(glUniform2f)
DOES_NOTHING(glUniform3f)
DOES_NOTHING(glUniform4f)
DOES_NOTHING(glUniformBlockBinding)
DOES_NOTHING(glUseProgram)
DOES_NOTHING(glVertexAttribPointer)
DOES_NOTHING(glViewport)
#undef DOES_NOTHING

#define MAKES_NAMES(call)                  \
  void call(int count, unsigned* names) {  \
    static unsigned last = 0;              \
    while (count-- > 0) *names++ = ++last; \
  }
MAKES_NAMES(glGenBuffers)
MAKES_NAMES(glGenFramebuffers)
MAKES_NAMES(glGenRenderbuffers)
MAKES_NAMES(glGenSamplers)
MAKES_NAMES(glGenTextures)
MAKES_NAMES(glGenVertexArrays)
#undef MAKES_NAMES

unsigned glCreateProgram() {
  return 1;
}
unsigned glCreateShader() {
  return 1;
}
void glGetProgramiv(unsigned, unsigned, int* value) {
  *value = 1;
}
void glGetShaderiv(unsigned, unsigned, int* value) {
  *value = 1;
}
void glGetShaderInfoLog() {}
unsigned glGetUniformBlockIndex() {
  return 0;
}
int glGetUniformLocation() {
  return 0;
}
}
