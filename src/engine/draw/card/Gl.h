#pragma once

#include <GLES3/gl3.h>

/// The functions of OpenGL ES 3 that the program calls. They are looked up at run time, so that the program
/// also starts on a computer without a graphics driver.
class Gl {
    /// Returns the address of an OpenGL function. Throws if the function isn't found.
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

    /// Compiles two shaders and links them. Throws, with the driver's message, if that fails.
    GLuint NewProgram(const char* vertexShader, const char* fragmentShader) const;
    /// Creates a texture with linear filtering and 4 bytes for each pixel, and leaves it bound. Its pixels
    /// are undefined.
    GLuint NewTexture(int width, int height) const;
    /// Throws if an OpenGL call has failed since the last check.
    void Check() const;
};
