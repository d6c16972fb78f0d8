#pragma once

#include <vector>

/// Helps a picture or a font to choose the sizes in which it is rendered to bitmaps. A size that stays for
/// some frames is worth an exact bitmap. While the picture or text grows or shrinks, a few rounded sizes are
/// enough.
class BitmapSizes {
public:
    /// After how many frames without a change a size counts as steady. `Much` is for a picture that already
    /// has a nearly fitting bitmap.
    enum class Patience : unsigned { Little = 3, Much = 40 };

    /// True if a length of `wanted` pixels should get an exact bitmap. `own` is the unscaled length in canvas
    /// units.
    bool IsSteady(float wanted, float own, Patience patience = Patience::Little);
    /// Rounds a length in pixels while a picture or text grows or shrinks. Each possible result is about a
    /// fifth longer than the next shorter one.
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
    /// Sets whether IsSteady always returns true, so that a single screenshot is sharp.
    static void SetExactAtOnce(bool on);

private:
    struct Asked {
        int size;
        unsigned last;
        unsigned frames;
    };
    std::vector<Asked> _asked;
};
