#pragma once

#include "engine/core/Color.h"
#include "engine/draw/PixelRegion.h"

class DrawList;
class Bitmap;
class Object;
class Subtree;

/// Lists everything visible in the scene, in drawing order, for the Painter or the graphics card. Switched
/// off by default, because most tests and tools need no pictures.
class Renderer {
public:
    static void SetOn(bool on);
    static bool On();
    /// Sets whether the Painter paints each frame. If not, it paints a frame only when the frame's pixels are
    /// asked for.
    static void SetPaintsEveryFrame(bool paints);
    static void SetBackground(const Color& color);

    /// The pixels of the last drawn frame. If there is none, or if drawing is switched off, draws the scene
    /// as it is now.
    static const Bitmap& Pixels();
    /// Draws the scene as it is now, even if drawing is switched off, and returns the pixels.
    static const Bitmap& DrawNow();
    /// Fills LastList with the scene as it is now, without painting it.
    static void ListNow();

    /// The last frame for Window: as a list, as pixels, and which parts of the pixels have changed since the
    /// last call of TakeChanged.
    static const DrawList& LastList();
    static const Bitmap& LastFrame();
    static std::vector<PixelRect> TakeChanged();

private:
    static void List(DrawList& list);
    static void Visit(const Object& object, Subtree subtree);
    static void DrawGroup(int group);
};
