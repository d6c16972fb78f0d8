#include "app/PictureStrip.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"

#include <algorithm>

namespace {
constexpr int MostInARow = 6;
} // namespace

void PictureStrip::Add() {
    _frames.push_back(std::make_shared<Bitmap>(Renderer::Pixels()));
}

std::shared_ptr<Bitmap> PictureStrip::Whole() const {
    const int width = _frames.front()->Width(), height = _frames.front()->Height();
    const int count = static_cast<int>(_frames.size());
    const int rows = (count + MostInARow - 1) / MostInARow, columns = (count + rows - 1) / rows;
    auto whole = std::make_shared<Bitmap>(width * columns, height * rows);
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < height; ++y)
            std::copy_n(_frames[static_cast<std::size_t>(i)]->Row(y), width,
                        whole->Row(i / columns * height + y) + i % columns * width);
    return whole;
}
