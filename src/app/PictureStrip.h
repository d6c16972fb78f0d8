#pragma once

#include <memory>
#include <vector>

class Bitmap;

/// Collects frames of the running game, and puts them into one picture, row by row.
class PictureStrip {
public:
    /// How many frames of this size fit into one picture.
    static int MostFrames(int width, int height);

    /// Adds a picture of the game as it looks now.
    void Add();
    std::shared_ptr<Bitmap> Whole() const;

private:
    std::vector<std::shared_ptr<const Bitmap>> _frames;
};
