#pragma once

#include "engine/draw/svg/Ink.h"
#include "engine/draw/svg/Outline.h"

class Bitmap;

/// An area that is ready to be filled: its borders in pixels, each taken as closed, and its ink.
struct Patch {
    Patch(std::vector<Polyline> borders, Ink ink, bool isEvenOdd);

    std::vector<Polyline> borders;
    Ink ink;
    bool isEvenOdd; ///< what is enclosed twice is a hole
    float top;
    float bottom;
};

/// Some rows of a bitmap, in which patches are filled with soft edges. Bands share nothing that they write,
/// so each may have a core of its own.
///
/// Every edge notes, in the pixels that it crosses, by how much it changes the covered share from there to
/// the right. Summing up a row gives each pixel's exact share; between crossed pixels it stays the same, and
/// the whole stretch is filled at once. Where two edges of one patch share a pixel, their shares add up.
class Band {
public:
    static constexpr int Height = 32;

    Band(Bitmap& bitmap, int top);

    void Fill(const Patch& patch);

private:
    void AddEdge(Vector2 from, Vector2 to);
    /// The part of an edge within one row; `rise` is its height there, negative where it runs upwards.
    void AddInRow(int row, float left, float right, float rise);
    void AddInPixel(int row, int column, float middle, float rise);
    void FillRow(int row, const Patch& patch);

    Bitmap& _bitmap;
    int _top;
    int _rows;
    int _width;
    int _words; ///< of `_crossed`, for one row
    std::vector<float> _changes;
    std::vector<std::uint64_t> _crossed; ///< a bit for each of the changes that isn't 0
};
