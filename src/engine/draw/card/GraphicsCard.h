#pragma once

#include "engine/draw/DrawList.h"
#include "engine/draw/card/Gl.h"
#include "engine/draw/card/Textures.h"

#include <memory>
#include <vector>

struct SDL_Window;

/// Draws a frame's list into a window by OpenGL ES 3, with nearly the same result as the Painter. Throws if
/// the driver reports an error.
class GraphicsCard {
public:
    /// True if the system has a device that may be a graphics card. Without one, loading a driver would only
    /// delay the start.
    static bool MayBeThere();
    /// Sets OpenGL's options for the next window. Returns the flags that SDL_CreateWindow needs.
    static std::uint32_t PrepareWindow();

    explicit GraphicsCard(SDL_Window* window);

    /// True if the driver draws by the processor.
    bool IsImitated() const;
    /// Draws the list and shows the frame, usually at the display's next refresh (vsync).
    void Show(const DrawList& list);

private:
    /// A rectangle that the card draws: an item of the list, or the part of it that lies in one rectangle of
    /// its clip region.
    struct Quad {
        PixelRect where;
        PixelRect spot; ///< where the bitmap lies in its texture; empty for a plain colour
        Vector2 start, xStep, yStep;
        std::uint32_t color, flashColor;
        float grey, flash, light;
        std::array<std::uint32_t, 4> corners;
    };
    /// Successive quads that one call draws. They need the same texture, or none.
    struct Batch {
        GLuint texture;
        std::size_t first, count;
    };
    using Context = std::unique_ptr<void, void (*)(void*)>;

    static Context NewContext(SDL_Window* window);
    void DescribeQuads() const;
    void FitPicture(const PixelRect& screen);
    void Gather(const DrawList& list);
    void Add(const Quad& quad, GLuint texture);
    void DrawQuads(std::uint32_t background) const;
    void Bend(const Lens& lens);
    void Present() const;

    SDL_Window* _window;
    Context _context; ///< frees all textures and shaders when it is destroyed
    Gl _gl;
    Textures _textures{_gl};
    GLuint _quadProgram, _lensProgram;
    GLuint _frameBuffer = 0;
    GLuint _picture = 0; ///< the texture that the frame is drawn into
    GLuint _unbent = 0;  ///< a copy of `_picture`, which lenses read
    PixelRect _screen;
    std::vector<Quad> _quads;
    std::vector<Batch> _batches;
};
