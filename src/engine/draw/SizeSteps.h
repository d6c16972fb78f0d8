#pragma once

#include <vector>

/// Decides in which sizes pixels are made of something that can be drawn in any size: one picture, one font.
/// A size that stays for some frames gets pixels of its own, which are then only copied; while something
/// grows, its passing sizes share a few steps.
class SizeSteps {
public:
    /// In frames. What breathes stays in each size for several: who has pixels that are nearly right does
    /// well to wait longer.
    enum class Patience : unsigned { Little = 3, Much = 40 };

    /// Whether it has been `wanted` pixels long on the screen for long enough; it is `own` canvas units by
    /// itself. To be asked in every frame in which it is drawn.
    bool IsSteady(float wanted, float own, Patience patience = Patience::Little);
    /// The next of the shared sizes; there are four from one size to its double.
    static int Step(float wanted, float own);
    static int Whole(float size);

    /// How many pixels long something is that nothing scales.
    static int AtRest(float own);

    /// For pixels that take so many bytes on a screen of 720 x 1280: a finer one needs more.
    static std::size_t RoomFor(std::size_t bytes);

    static void BeginFrame();
    static unsigned Frame();
    /// Called in each frame of the game, whether it is drawn or not.
    static void CountFrame();
    /// Not 0 once a minute: pixels that were last drawn up to this frame aren't worth their room any more.
    /// What was seen last is.
    static unsigned Forgotten();
    /// Screen pixels for one canvas unit; steps are counted from there.
    static void SetDensity(float density);
    /// For pictures that are drawn only once: every size is a steady one.
    static void SetExactAtOnce(bool on);

private:
    struct Asked {
        int size;
        unsigned last;
        unsigned frames;
    };
    std::vector<Asked> _asked;
};
