#pragma once

#include <vector>

/// Decides in which sizes a picture or a font is rendered to bitmaps. A size that stays for some frames gets
/// a bitmap of exactly that size. While the picture or text grows or shrinks, its sizes are rounded to a few
/// steps.
class BitmapSizes {
public:
    /// For how many frames a size must stay before it gets an exact bitmap. `Much` is for a picture that
    /// already has a nearly fitting bitmap.
    enum class Patience : unsigned { Little = 3, Much = 40 };

    /// True if a length of `wanted` pixels should get an exact bitmap, mostly because it has stayed the same
    /// for enough frames. `own` is the length in canvas units. Must be called in each frame that draws the
    /// picture or text.
    bool IsSteady(float wanted, float own, Patience patience = Patience::Little);
    /// Rounds a length in pixels to a step, for something that grows or shrinks. Each fourth step doubles the
    /// length.
    static int Step(float wanted, float own);
    static int Whole(float size);

    /// Returns the length in pixels of something that is `own` canvas units long, if nothing scales it.
    static int AtRest(float own);

    /// Raises a memory limit for bitmaps if a canvas unit has more than one pixel on this screen.
    static std::size_t RoomFor(std::size_t bytes);

    static void BeginFrame();
    static unsigned Frame();
    /// Counts the frames until old bitmaps are freed (see Forgotten). Called in each frame, even if nothing
    /// is drawn.
    static void CountFrame();
    /// Mostly returns 0, but once in 3600 frames the number of an earlier frame. Bitmaps that weren't drawn
    /// after that frame are to be freed.
    static unsigned Forgotten();
    /// Sets how many screen pixels one canvas unit has.
    static void SetDensity(float density);
    /// Sets whether every size gets its exact bitmap at once, as a single screenshot needs it.
    static void SetExactAtOnce(bool on);

private:
    struct Asked {
        int size;
        unsigned last;
        unsigned frames;
    };
    std::vector<Asked> _asked;
};
