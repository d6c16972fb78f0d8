/*
 * Finds OpenGL's functions in the driver and creates programs and textures with them, turning
 * failures into exceptions. The members of Gl call Find while it is constructed, so a single
 * lacking function makes the construction fail. An OpenGL context should be current by then.
 */
#include "engine/draw/card/Gl.h"

#include <SDL_video.h>

#include <stdexcept>
#include <string>

namespace {
/// Throws, with the driver's log, if a shader didn't compile or a program didn't link. `ask` and `readLog`
/// are the functions for that kind of object.
void Require(GLuint object, GLenum status, PFNGLGETSHADERIVPROC ask, PFNGLGETSHADERINFOLOGPROC readLog) {
    // Stays false if the query itself fails, which then counts as a refusal.
    GLint done = GL_FALSE;
    ask(object, status, &done);
    if (done) return;
    char log[1000] = "";
    readLog(object, sizeof log, nullptr, log);
    throw std::runtime_error(std::string("a shader was refused: ") + log);
}
} // namespace

void* Gl::Find(const char* name) {
    void* call = SDL_GL_GetProcAddress(name);
    if (!call) throw std::runtime_error(std::string("the driver lacks ") + name);
    return call;
}

GLuint Gl::NewProgram(const char* vertexShader, const char* fragmentShader) const {
    const GLuint program = CreateProgram();
    const auto attach = [&](GLenum kind, const char* text) {
        // GLSL accepts the version only at the very start, so the shaders' own texts must not
        // contain it. Fragment shaders have no default precision for floats.
        const char* const parts[] = {"#version 300 es\nprecision highp float;\n", text};
        const GLuint shader = CreateShader(kind);
        ShaderSource(shader, 2, parts, nullptr);
        CompileShader(shader);
        Require(shader, GL_COMPILE_STATUS, GetShaderiv, GetShaderInfoLog);
        AttachShader(program, shader);
    };
    attach(GL_VERTEX_SHADER, vertexShader);
    attach(GL_FRAGMENT_SHADER, fragmentShader);
    LinkProgram(program);
    Require(program, GL_LINK_STATUS, GetProgramiv, GetProgramInfoLog);
    return program;
}

GLuint Gl::NewTexture(int width, int height) const {
    GLuint texture = 0;
    GenTextures(1, &texture);
    BindTexture(GL_TEXTURE_2D, texture);
    // This fixes the size for good: another size needs a new texture.
    TexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
    TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    // Without clamping, filtering at an edge would mix in pixels from the opposite edge.
    TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

void Gl::Check() const {
    // Reading an error also clears it, so the next check doesn't report it again.
    if (const GLenum error = GetError())
        throw std::runtime_error("the driver reports error " + std::to_string(error));
}
