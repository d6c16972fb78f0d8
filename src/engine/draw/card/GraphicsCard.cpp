/*
 * Turns a DrawList into rectangles, draws them into a texture of the screen's size, bends the
 * areas under lenses and copies the result to the window. PrepareWindow must run before the window
 * is created, and the constructor then makes the context and programs. Show runs once for each
 * frame and refills `_quads` and `_batches`. Its steps rely on OpenGL's bindings, such as the
 * frame buffer and the array buffer, which stay in place from one method to the next.
 */
#include "engine/draw/card/GraphicsCard.h"

#include "engine/draw/card/Shaders.h"

#include <SDL.h>

#include <algorithm>
#include <cstddef>
#include <filesystem>
#include <stdexcept>

namespace {
constexpr const char* Devices[] = {"/dev/dri", "/dev/nvidiactl", "/dev/dxg"};
// Parts of renderer names, compared with regard to case.
constexpr const char* Imitations[] = {"llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render"};

std::uint32_t Pack(const Color& color) {
    const auto part = [](float value) {
        return static_cast<std::uint32_t>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f);
    };
    return part(color.a) << 24 | part(color.r) << 16 | part(color.g) << 8 | part(color.b);
}
} // namespace

bool GraphicsCard::MayBeThere() {
    // With an error code, a path that can't be examined counts as absent instead of throwing.
    std::error_code ignored;
    return std::ranges::any_of(Devices,
                               [&](const char* path) { return std::filesystem::exists(path, ignored); });
}

std::uint32_t GraphicsCard::PrepareWindow() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr part : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(part, 8);
    // No depth buffer is needed, since later quads simply cover earlier ones.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    return SDL_WINDOW_OPENGL;
}

GraphicsCard::Context GraphicsCard::NewContext(SDL_Window* window) {
    // Asks for a context that reports when it is lost. Not every driver offers that: the second try does
    // without.
    for (const int onReset : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION}) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, onReset);
        // Creating a context also makes it current. A null result is passed over, and the loop
        // goes on to the next option.
        if (Context context{SDL_GL_CreateContext(window), &SDL_GL_DeleteContext}) return context;
    }
    throw std::runtime_error(SDL_GetError());
}

// The members are initialised in the order of their declaration: the context must be current
// before `_gl` looks up its functions, and the programs need `_gl`.
GraphicsCard::GraphicsCard(SDL_Window* window)
    : _window(window)
    , _context(NewContext(window))
    , _quadProgram(_gl.NewProgram(Shaders::QuadCorners, Shaders::QuadPixels))
    , _lensProgram(_gl.NewProgram(Shaders::LensCorners, Shaders::LensPixels)) {
    // The result is ignored: if the driver refuses vsync, frames are shown without it.
    SDL_GL_SetSwapInterval(1);
    _gl.GenFramebuffers(1, &_frameBuffer);
    _gl.Disable(GL_DITHER);
    _gl.Enable(GL_BLEND);
    // Colours are already multiplied by their alpha, so they are added whole. A pixel with alpha 0
    // but some colour therefore only brightens what lies below.
    _gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DescribeQuads();
    _gl.Check();
}

// Tells the card how a Quad lies in memory. Locations count up with each call of `input`, so the
// order here must match the location numbers in Shaders::QuadCorners. The buffer stays bound,
// because DrawQuads fills it.
void GraphicsCard::DescribeQuads() const {
    GLuint buffer = 0, location = 0;
    _gl.GenBuffers(1, &buffer);
    _gl.BindBuffer(GL_ARRAY_BUFFER, buffer);
    const auto input = [&](std::size_t offset, int count, GLenum type) {
        _gl.EnableVertexAttribArray(location);
        // Bytes are scaled so that 255 becomes 1, while integers keep their value as floats.
        _gl.VertexAttribPointer(location, count, type, type == GL_UNSIGNED_BYTE, sizeof(Quad),
                                reinterpret_cast<const void*>(offset));
        // Moves on once for each rectangle instead of once for each corner.
        _gl.VertexAttribDivisor(location++, 1);
    };
    input(offsetof(Quad, where), 4, GL_INT);
    input(offsetof(Quad, spot), 4, GL_INT);
    input(offsetof(Quad, start), 2, GL_FLOAT);
    // Four floats also cover `yStep`, as three from `grey` on cover `flash` and `light`. These
    // members must stay adjacent.
    input(offsetof(Quad, xStep), 4, GL_FLOAT);
    input(offsetof(Quad, color), 4, GL_UNSIGNED_BYTE);
    input(offsetof(Quad, flashColor), 4, GL_UNSIGNED_BYTE);
    input(offsetof(Quad, grey), 3, GL_FLOAT);
    // A mat4 input takes four locations, here 7 to 10, one for each corner's colour.
    for (std::size_t i = 0; i < 4; ++i) input(offsetof(Quad, corners) + 4 * i, 4, GL_UNSIGNED_BYTE);
}

bool GraphicsCard::IsImitated() const {
    const auto* name = reinterpret_cast<const char*>(_gl.GetString(GL_RENDERER));
    return !name || std::ranges::any_of(Imitations, [=](const char* one) { return SDL_strstr(name, one); });
}

void GraphicsCard::Show(const DrawList& list) {
    if (list.Bounds().Empty()) return;
    // Present leaves the window bound for drawing, so this is needed in each frame, and before
    // FitPicture attaches its texture.
    _gl.BindFramebuffer(GL_FRAMEBUFFER, _frameBuffer);
    FitPicture(list.Bounds());
    Gather(list); // also uploads the bitmaps that the card lacks
    DrawQuads(list.Background());
    // Each lens copies the picture anew, so a later lens also bends what an earlier one has drawn.
    for (const Lens& lens : list.Lenses()) Bend(lens);
    Present();
    _textures.Tidy();
}

void GraphicsCard::FitPicture(const PixelRect& screen) {
    if (screen == _screen) return;
    _screen = screen;
    // OpenGL ignores the deletion of texture 0, which is what both are at the first frame.
    _gl.DeleteTextures(1, &_picture);
    _gl.DeleteTextures(1, &_unbent);
    // Makes Bend create the copy in the new size, but only once a lens needs it.
    _unbent = 0;
    _picture = _gl.NewTexture(screen.Width(), screen.Height());
    _gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _picture, 0);
}

void GraphicsCard::Gather(const DrawList& list) {
    _quads.clear();
    _batches.clear();
    for (const DrawList::Item& item : list.Items()) {
        const Textures::Spot spot = item.bitmap ? _textures.Find(*item.bitmap) : Textures::Spot();
        Quad quad{.spot = spot.rect,
                  .start = item.start,
                  .xStep = item.xStep,
                  .yStep = item.yStep,
                  .color = item.color,
                  .flashColor = item.flashColor,
                  .grey = static_cast<float>(item.grey),
                  .flash = static_cast<float>(item.flash) / 256,
                  .light = static_cast<float>(item.light)};
        // White corners leave the colour as it is when the shader multiplies by them.
        quad.corners.fill(0xffffffff);
        if (item.corners >= 0) std::ranges::transform(list.CornersOf(item), quad.corners.begin(), Pack);
        for (const PixelRect& part : list.RegionOf(item)) {
            // `start` belongs to the screen's origin, not to the rectangle's corner, so cutting
            // the rectangle doesn't shift the bitmap in it.
            quad.where = item.bounds & part;
            if (!quad.where.Empty()) Add(quad, spot.texture);
        }
    }
}

// Keeps the order of the quads, since later ones cover earlier ones. Textures 5, 0, 5, 7 give two
// batches, of three quads and one. A batch that begins with a plain colour has texture 0, so the
// next bitmap starts another.
void GraphicsCard::Add(const Quad& quad, GLuint texture) {
    // A plain colour needs no texture, so it fits into any batch.
    if (_batches.empty() || (texture && texture != _batches.back().texture))
        _batches.push_back({texture, _quads.size(), 0});
    _quads.push_back(quad);
    ++_batches.back().count;
}

void GraphicsCard::DrawQuads(std::uint32_t background) const {
    const auto part = [=](int shift) { return static_cast<float>(background >> shift & 255) / 255; };
    _gl.Viewport(0, 0, _screen.Width(), _screen.Height());
    // Alpha starts at 1 and blending keeps it there: a + 1 * (1 - a) = 1.
    _gl.ClearColor(part(16), part(8), part(0), 1);
    _gl.Clear(GL_COLOR_BUFFER_BIT);
    _gl.UseProgram(_quadProgram);
    _gl.Uniform2f(_gl.GetUniformLocation(_quadProgram, "screen"), static_cast<float>(_screen.Width()),
                  static_cast<float>(_screen.Height()));
    for (const Batch& batch : _batches) {
        _gl.BindTexture(GL_TEXTURE_2D, batch.texture);
        // Each batch replaces the buffer's content from the start, so the offsets set in
        // DescribeQuads hold for all batches.
        _gl.BufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(batch.count * sizeof(Quad)),
                       &_quads[batch.first], GL_STREAM_DRAW);
        _gl.DrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<GLsizei>(batch.count));
    }
}

void GraphicsCard::Bend(const Lens& lens) {
    const PixelRect bounds = lens.Bounds(_screen);
    if (!_unbent) _unbent = _gl.NewTexture(_screen.Width(), _screen.Height());
    _gl.BindTexture(GL_TEXTURE_2D, _unbent);
    // Copies from the bound frame buffer. The copy is needed because a shader can't reliably read
    // the texture that it draws into.
    _gl.CopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, _screen.Width(), _screen.Height());
    // Limits the drawing to the lens, because its vertex shader fills the whole viewport.
    _gl.Viewport(bounds.left, bounds.top, bounds.Width(), bounds.Height());
    _gl.UseProgram(_lensProgram);
    _gl.Uniform4f(_gl.GetUniformLocation(_lensProgram, "lens"), lens.middle.x, lens.middle.y, lens.radius,
                  lens.power);
    _gl.DrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, 1);
}

void GraphicsCard::Present() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(_window, &width, &height);
    // Only the target changes: `_frameBuffer` stays bound for reading. If the window's size
    // differs from the picture's, the copy is scaled.
    _gl.BindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // Copies the frame upside down, because a window's row 0 is at the bottom in OpenGL.
    _gl.BlitFramebuffer(0, 0, _screen.Width(), _screen.Height(), 0, height, width, 0, GL_COLOR_BUFFER_BIT,
                        GL_NEAREST);
    // Checks before the swap, so that a frame with an error throws instead of being shown.
    _gl.Check();
    SDL_GL_SwapWindow(_window);
}
