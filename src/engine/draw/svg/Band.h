#pragma once

#include "engine/draw/svg/Outline.h"
#include "engine/draw/svg/ShapePaint.h"

class Bitmap;

/// An area to fill: its borders in pixels, each closed from its last point to its first, and its ink.
struct Patch {
    Patch(std::vector<Polyline> borders, ShapePaint ink, bool isEvenOdd);

    std::vector<Polyline> borders;
    ShapePaint ink;
    bool isEvenOdd; ///< SVG's fill rule: what is enclosed twice is a hole
    float top;
    float bottom;
};

/// Some rows of a bitmap, in which patches are filled with soft edges (anti-aliasing). No two bands write to
/// the same memory, so several threads may fill one each.
///
/// In each pixel that it crosses, an edge records by how much it changes the covered share of everything to
/// the right. The sum along a row then gives the share of each pixel. Between crossed pixels, the share stays
/// the same, so these pixels are filled together.
class Band {
public:
    static constexpr int Height = 32;

    Band(Bitmap& bitmap, int top);

    void Fill(const Patch& patch);

private:
    void AddEdge(Vector2 from, Vector2 to);
    /// Records the part of an edge that lies in one row. `rise` is the height of this part, negative if the
    /// edge runs upwards.
    void AddInRow(int row, float left, float right, float rise);
    void AddInPixel(int row, int column, float middle, float rise);
    void FillRow(int row, const Patch& patch);

    Bitmap& _bitmap;
    int _top;
    int _rows;
    int _width;
    int _words; ///< how many words of `_crossed` belong to one row
    std::vector<float> _changes;
    std::vector<std::uint64_t> _crossed; ///< one bit for each of `_changes`, set if an edge has changed it
};
