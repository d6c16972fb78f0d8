#pragma once

#include <memory>
#include <vector>

class Bitmap;

/// Pictures of the running game put together into one, row by row: a movement at a glance.
class PictureStrip {
public:
    /// That one picture can hold.
    static int MostFrames(int width, int height);

    /// Takes the last drawn frame.
    void Add();
    std::shared_ptr<Bitmap> Whole() const;

private:
    std::vector<std::shared_ptr<const Bitmap>> _frames;
};
