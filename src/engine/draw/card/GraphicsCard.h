#pragma once

#include "engine/draw/DrawList.h"
#include "engine/draw/card/Gl.h"
#include "engine/draw/card/Textures.h"

#include <memory>
#include <vector>

struct SDL_Window;

/// Draws a frame's list into a window through OpenGL ES 3, to the same picture as the painter. Every look is
/// one shader's and a region only cuts rectangles smaller, so a new call is needed only for another texture.
/// Whatever goes wrong is thrown, and the object is of no use after that.
class GraphicsCard {
public:
    /// Whether the system has a device that could be one. A driver that then draws with the processor would
    /// cost some 90 MB and a good part of the start, only to be sent away.
    static bool MayBeThere();
    /// Call before the window is made; gives the flags that it needs.
    static std::uint32_t PrepareWindow();

    explicit GraphicsCard(SDL_Window* window);

    /// The driver draws with the processor, which the painter does faster.
    bool IsImitated() const;
    /// Waits for the display.
    void Show(const DrawList& list);

private:
    /// An item, or as much of it as lies in one part of its region.
    struct Quad {
        PixelRect where;
        PixelRect spot; ///< empty for a plain colour
        Vector2 start, xStep, yStep;
        std::uint32_t color, flashColor;
        float grey, flash, light;
        std::array<std::uint32_t, 4> corners;
    };
    /// Quads in a row that read one texture.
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
    Context _context; ///< takes along all that was made in it
    Gl _gl;
    Textures _textures{_gl};
    GLuint _quadProgram, _lensProgram;
    GLuint _frameBuffer = 0;
    GLuint _picture = 0; ///< what is drawn into
    GLuint _unbent = 0;  ///< a copy of it for lenses to read
    PixelRect _screen;
    std::vector<Quad> _quads;
    std::vector<Batch> _batches;
};
