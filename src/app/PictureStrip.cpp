#include "app/PictureStrip.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"

#include <algorithm>

namespace {
constexpr int MostInARow = 6;
} // namespace

PictureStrip::PictureStrip(int count)
    : _count(count)
    , _columns(std::min(count, MostInARow)) {}

void PictureStrip::Add() {
    const Bitmap& frame = Renderer::Pixels();
    const int rows = (_count + _columns - 1) / _columns;
    if (!_whole) _whole = std::make_shared<Bitmap>(frame.Width() * _columns, frame.Height() * rows);
    const int left = _added % _columns * frame.Width(), top = _added / _columns * frame.Height();
    for (int y = 0; y < frame.Height(); ++y)
        std::copy_n(frame.Row(y), frame.Width(), _whole->Row(top + y) + left);
    ++_added;
}
