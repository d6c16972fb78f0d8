#pragma once

#include <vector>

/// Decides in which sizes pixels are made of something that can be drawn in any size: one picture, one font.
/// A size that stays for some frames gets pixels of its own, which are then only copied; while something
/// grows, its passing sizes share a few steps.
class SizeSteps {
public:
    /// How many pixels long to make what is to be `wanted` pixels long on the screen and `own` canvas units
    /// by itself; the answer is nearly never smaller than what is wanted.
    int Choose(float wanted, float own);

    /// How many pixels long something is that nothing scales.
    static int AtRest(float own);

    static void BeginFrame();
    static unsigned Frame();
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
