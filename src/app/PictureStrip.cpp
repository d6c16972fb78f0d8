/*
 * Keeps a copy of the renderer's pixels for each `Add`, and lays the copies out as a grid in
 * `Whole`, which needs at least one frame and takes the first one's size for all.
 */
#include "app/PictureStrip.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"

#include <algorithm>

namespace {
int MostInARow(int width) {
    return std::min(6, Bitmap::LongestSide / width);
}
} // namespace

int PictureStrip::MostFrames(int width, int height) {
    return MostInARow(width) * (Bitmap::LongestSide / height);
}

void PictureStrip::Add() {
    _frames.push_back(std::make_shared<Bitmap>(Renderer::Pixels()));
}

std::shared_ptr<Bitmap> PictureStrip::Whole() const {
    const int width = _frames.front()->Width(), height = _frames.front()->Height();
    const int count = static_cast<int>(_frames.size());
    // Both divisions round up. With `most` 6, 7 frames give 2 rows and then 4 columns, so the rows
    // hold 4 and 3 instead of 6 and 1.
    const int most = MostInARow(width), rows = (count + most - 1) / most, columns = (count + rows - 1) / rows;
    auto whole = std::make_shared<Bitmap>(width * columns, height * rows);
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < height; ++y)
            std::copy_n(_frames[static_cast<std::size_t>(i)]->Row(y), width,
                        whole->Row(i / columns * height + y) + i % columns * width);
    return whole;
}
