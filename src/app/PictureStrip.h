#pragma once

#include <memory>

class Bitmap;

/// Pictures of the running game put together into one, row by row: a movement at a glance.
class PictureStrip {
public:
    explicit PictureStrip(int count);

    /// Takes the last drawn frame.
    void Add();
    const Bitmap& Whole() const { return *_whole; }

private:
    int _count;
    int _columns;
    int _added = 0;
    std::shared_ptr<Bitmap> _whole;
};
