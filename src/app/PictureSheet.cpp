/*
 * Joins picture files into one PNG in two passes. The first decodes each file and decides its
 * place, which also yields the size of the sheet; the second copies the pixels into a bitmap of
 * that size. Nothing is written until all files are decoded and the height is checked.
 */
#include "app/PictureSheet.h"

#include "engine/data/Files.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Picture.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace {
constexpr int WidestSheet = 2000;

std::shared_ptr<const Bitmap> Read(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    const Picture picture = Picture::Decode(std::string(std::istreambuf_iterator<char>(stream), {}));
    if (!picture) throw std::runtime_error(file + " is no picture");
    return picture.Pixels();
}
} // namespace

void PictureSheet::Write(const std::string& sheet, const std::vector<std::string>& files) {
    struct Placed {
        std::shared_ptr<const Bitmap> picture;
        int left, top;
    };
    std::vector<Placed> placed;
    int width = 1, height = 0, left = 0, top = 0;
    for (const std::string& file : files) {
        const auto picture = Read(file);
        // Three pictures 800 pixels wide make two rows, since 1600 + 800 exceeds 2000. A picture
        // wider than the limit still gets a place, because the first of a row is exempt.
        if (left > 0 && left + picture->Width() > WidestSheet) {
            left = 0;
            // `height` is the lower edge of the tallest picture so far, so rows can't overlap.
            top = height;
        }
        placed.push_back({picture, left, top});
        left += picture->Width();
        width = std::max(width, left);
        height = std::max(height, top + picture->Height());
    }
    if (height > Bitmap::LongestSide) throw std::runtime_error("So many pictures don't fit on one sheet");
    Bitmap whole(width, height);
    for (const Placed& one : placed)
        for (int y = 0; y < one.picture->Height(); ++y)
            std::copy_n(one.picture->Row(y), one.picture->Width(), whole.Row(one.top + y) + one.left);
    Files::WriteBytes(std::filesystem::absolute(sheet).string(), whole.EncodePng());
}
