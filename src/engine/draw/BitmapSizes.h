#pragma once

#include <vector>

/// Decides in which sizes something scalable, one picture or one font, is rendered to bitmaps. A size that
/// stays for some frames gets a bitmap of exactly that size, which can then be copied. While the thing grows
/// or shrinks, its sizes are rounded to a few steps.
class BitmapSizes {
public:
    /// For how many frames a size must stay before it gets an exact bitmap. `Much` is for a picture that
    /// already has a nearly fitting bitmap: one that slowly pulsates keeps each size for several frames, and
    /// would otherwise be rendered for each.
    enum class Patience : unsigned { Little = 3, Much = 40 };

    /// True if the drawn length `wanted`, in pixels, has stayed the same for enough frames in a row, or is
    /// the length without scaling. Always true after SetExactAtOnce(true). `own` is the length in canvas
    /// units. Must be called in each frame in which the picture or letter is drawn.
    bool IsSteady(float wanted, float own, Patience patience = Patience::Little);
    /// Rounds a length in pixels to a step, for something that grows or shrinks. The steps are counted from
    /// its length at rest; there are four from one length to its double.
    static int Step(float wanted, float own);
    static int Whole(float size);

    /// Returns the length in pixels of something that is `own` canvas units long, if nothing scales it.
    static int AtRest(float own);

    /// Converts a memory limit for bitmaps on a screen of 720 x 1280 to the present screen, where a canvas
    /// unit may have more pixels.
    static std::size_t RoomFor(std::size_t bytes);

    static void BeginFrame();
    static unsigned Frame();
    /// Counts the frames until old bitmaps are freed (see Forgotten). Called in each frame, even if nothing
    /// is drawn.
    static void CountFrame();
    /// Returns the number of a frame once in 3600 frames, which take about a minute, and otherwise 0. Bitmaps
    /// that weren't drawn after that frame are to be freed. The last drawn frame is never returned, so what
    /// it showed is kept.
    static unsigned Forgotten();
    /// Sets how many screen pixels one canvas unit has. All steps are computed from this.
    static void SetDensity(float density);
    /// Sets whether every size gets its exact bitmap at once. Used for single screenshots, where no later
    /// frame could become sharp.
    static void SetExactAtOnce(bool on);

private:
    struct Asked {
        int size;
        unsigned last;
        unsigned frames;
    };
    std::vector<Asked> _asked;
};
