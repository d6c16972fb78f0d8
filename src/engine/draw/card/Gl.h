#pragma once

#include <GLES3/gl3.h>

/// The calls of OpenGL ES 3 that the game makes, looked up in the current context. The program is not linked
/// against a driver, so it starts where there is none.
class Gl {
    /// Throws when the driver lacks it.
    static void* Find(const char* name);

public:
#define GL_CALL(name) const decltype(&gl##name) name = reinterpret_cast<decltype(&gl##name)>(Find("gl" #name))
    GL_CALL(AttachShader);
    GL_CALL(BindBuffer);
    GL_CALL(BindFramebuffer);
    GL_CALL(BindTexture);
    GL_CALL(BlendFunc);
    GL_CALL(BlitFramebuffer);
    GL_CALL(BufferData);
    GL_CALL(Clear);
    GL_CALL(ClearColor);
    GL_CALL(CompileShader);
    GL_CALL(CopyTexSubImage2D);
    GL_CALL(CreateProgram);
    GL_CALL(CreateShader);
    GL_CALL(DeleteTextures);
    GL_CALL(Disable);
    GL_CALL(DrawArraysInstanced);
    GL_CALL(Enable);
    GL_CALL(EnableVertexAttribArray);
    GL_CALL(FramebufferTexture2D);
    GL_CALL(GenBuffers);
    GL_CALL(GenFramebuffers);
    GL_CALL(GenTextures);
    GL_CALL(GetError);
    GL_CALL(GetProgramInfoLog);
    GL_CALL(GetProgramiv);
    GL_CALL(GetShaderInfoLog);
    GL_CALL(GetShaderiv);
    GL_CALL(GetString);
    GL_CALL(GetUniformLocation);
    GL_CALL(LinkProgram);
    GL_CALL(ShaderSource);
    GL_CALL(TexParameteri);
    GL_CALL(TexStorage2D);
    GL_CALL(TexSubImage2D);
    GL_CALL(Uniform2f);
    GL_CALL(Uniform4f);
    GL_CALL(UseProgram);
    GL_CALL(VertexAttribDivisor);
    GL_CALL(VertexAttribPointer);
    GL_CALL(Viewport);
#undef GL_CALL

    /// Throws with the compiler's words when the driver doesn't take the shaders.
    GLuint NewProgram(const char* vertexShader, const char* fragmentShader) const;
    /// Smoothly sampled, of four bytes a pixel that are still undefined; it is left bound.
    GLuint NewTexture(int width, int height) const;
    /// Throws when any call has failed since the last check: the memory is full, the context lost.
    void Check() const;
};
