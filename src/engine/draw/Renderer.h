#pragma once

#include "engine/core/Color.h"
#include "engine/draw/PixelRegion.h"

class DrawList;
class Bitmap;
class Object;
class Subtree;

/// Gathers everything visible in the scene in the one drawing order and has it painted. Off by default: a
/// frame without a viewer costs nothing for drawing.
class Renderer {
public:
    static void SetOn(bool on);
    static bool On();
    /// Off while a graphics card draws the lists: then a frame is painted only if its pixels are asked for.
    static void SetPaintsEveryFrame(bool paints);
    static void SetBackground(const Color& color);

    /// The pixels of the last drawn frame. Where drawing is off, the scene is drawn for it as it stands.
    static const Bitmap& Pixels();
    /// Draws the scene as it stands, whether drawing is on or off.
    static const Bitmap& DrawNow();
    /// Only gathers it, as the next frame to be shown.
    static void ListNow();

    /// For the window: the last frame as a list, as pixels, and what changed in those since this was last
    /// asked.
    static const DrawList& LastList();
    static const Bitmap& LastFrame();
    static std::vector<PixelRect> TakeChanged();

private:
    static void List(DrawList& list);
    static void Visit(const Object& object, Subtree subtree);
    static void DrawGroup(int group);
};
