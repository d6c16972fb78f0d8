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
    std::vector<std::shared_ptr<const Bitmap>> pictures;
    int width = 1, height = 1;
    for (const std::string& file : files) {
        pictures.push_back(Read(file));
        width = std::max(width, pictures.back()->Width());
        height = std::max(height, pictures.back()->Height());
    }
    const int count = static_cast<int>(pictures.size());
    const int columns = std::max(1, std::min(WidestSheet / width, count));
    const int wholeHeight = height * ((count + columns - 1) / columns);
    Bitmap whole(width * columns, wholeHeight);
    if (whole.Height() < wholeHeight) throw std::runtime_error("So many pictures don't fit on one sheet");
    for (int i = 0; const auto& picture : pictures) {
        for (int y = 0; y < picture->Height(); ++y)
            std::copy_n(picture->Row(y), picture->Width(),
                        whole.Row(i / columns * height + y) + i % columns * width);
        ++i;
    }
    Files::WriteBytes(std::filesystem::absolute(sheet).string(), whole.EncodePng());
}
