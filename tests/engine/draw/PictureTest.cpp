/*
 * Checks how pictures are decoded, loaded by name and kept as pixels. Decoding must refuse
 * whatever is damaged or cut short, and pictures from outside go through DecodeForeign with
 * tighter limits. The tests about sizes call BitmapSizes::BeginFrame to let frames pass, since the
 * choice of a bitmap and the time it is kept depend on what earlier frames asked for. Weak
 * pointers show there whether pixels are still held.
 */
#include "engine/draw/Picture.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Files.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/BitmapSizes.h"
#include "engine/time/Engine.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

namespace {
const std::string Svg = R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10" viewBox="0 0 20 10">
<rect width="20" height="10" fill="#ff8000"/></svg>)";

TEST(Picture, TellsBrokenFilesFromPictures) {
    EXPECT_FALSE(Picture::Decode(""));
    EXPECT_FALSE(Picture::Decode("no picture at all"));
    const std::string png = Picture::Decode(Svg).EncodePng();
    ASSERT_FALSE(png.empty());
    // Twenty bytes end within the PNG header, so the signature is right but the size is
    // incomplete.
    EXPECT_FALSE(Picture::Decode(png.substr(0, 20)));

    const Picture again = Picture::Decode(png);
    ASSERT_TRUE(again);
    EXPECT_EQ(again.Size(), Vector2(20, 10));
    EXPECT_EQ(again.Pixels()->At(7, 7).Hex(), "#ff8000");
}

std::string EncodeJpeg(const Bitmap& bitmap) {
    std::vector<std::uint8_t> rgba = bitmap.ToRgba();
    // Room for the small bitmaps of this test; the memory stream cannot grow, so a larger JPEG
    // would fail to save.
    std::string bytes(4096, '\0');
    // The surface borrows the bytes of rgba and does not copy them, so the vector has to live
    // until the surface is freed.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(rgba.data(), bitmap.Width(), bitmap.Height(),
                                                              32, bitmap.Width() * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_RWops* memory = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    EXPECT_EQ(IMG_SaveJPG_RW(surface, memory, 0, 90), 0);
    // The position in the stream is the number of bytes written. It has to be read before closing,
    // which is why saving is told with 0 to leave the stream open.
    bytes.resize(static_cast<std::size_t>(SDL_RWtell(memory)));
    SDL_RWclose(memory);
    SDL_FreeSurface(surface);
    return bytes;
}

TEST(Picture, OneThatBreaksOffIsNone) {
    // A word about the colours stands before the picture's data, as in many a photo.
    constexpr std::string_view colours("\0\0\0\x20"
                                       "cHRM"
                                       "\0\0\x7a\x26\0\0\x80\x84\0\0\xfa\0\0\0\x80\xe8"
                                       "\0\0\x75\x30\0\0\xea\x60\0\0\x3a\x98\0\0\x17\x70"
                                       "\x9c\xba\x51\x3c",
                                       44);
    std::string png = Bitmap(3, 2).EncodePng();
    // A PNG has 8 bytes of signature and 25 of header chunk, so at 33 the new chunk stands right
    // behind the header.
    png.insert(33, colours);
    for (const std::string& whole : {png, EncodeJpeg(Bitmap(3, 2)), Svg}) {
        EXPECT_TRUE(Picture::Decode(whole));
        // Tries each shorter length, from nothing up to one byte less than the whole. A decoder
        // that fills the missing rest with blank pixels would fail here.
        for (std::size_t length = 0; length < whole.size(); ++length)
            EXPECT_FALSE(Picture::Decode(whole.substr(0, length))) << length;
    }
}

TEST(Picture, AJpegBecomesClearInSoManyStepsAtMost) {
    const auto bytes = [](std::initializer_list<int> list) { return std::string(list.begin(), list.end()); };
    const std::string begin = bytes({0xFF, 0xD8, 0xFF, 0xDB, 0, 67, 0}) + std::string(64, 1) +
                              bytes({0xFF, 0xC2, 0, 11, 8, 0, 1, 0, 1, 1, 1, 0x11, 0}) +
                              bytes({0xFF, 0xC4, 0, 20, 0, 1}) + std::string(15, 0) +
                              bytes({9, 0xFF, 0xDA, 0, 8, 1, 1, 0, 0, 0, 1, 0x48, 0x3F});
    const std::string step = bytes({0xFF, 0xDA, 0, 8, 1, 1, 0, 0, 0, 0x10, 0x7F});
    const auto isPicture = [&](int steps) {
        // The beginning and the end are the same in both files, so the number of steps alone
        // decides: 10 are accepted and 1000 refused.
        std::string jpeg = begin;
        for (int i = 0; i < steps; ++i) jpeg += step;
        return bool(Picture::Decode(jpeg + bytes({0xFF, 0xD9})));
    };
    EXPECT_TRUE(isPicture(10));
    EXPECT_FALSE(isPicture(1000));
}

TEST(Picture, PngKeepsHalfClearPixels) {
    const std::uint8_t bytes[] = {255, 0, 0, 255, 10, 200, 30, 128, 0, 0, 0, 0, 1, 2, 3, 255};
    const auto bitmap = Bitmap::FromRgba(2, 2, bytes);
    const auto again = Bitmap::Decode(bitmap->EncodePng());
    ASSERT_TRUE(again);
    EXPECT_EQ(again->ToRgba(), bitmap->ToRgba());
    // The second pixel is half clear, yet its green reads as 200 of 255 and not as the 100 that
    // opacity would leave. The tolerance is about two and a half steps of 255.
    EXPECT_NEAR(again->At(1, 0).g, 200 / 255.f, 0.01f);
}

TEST(Picture, LoadsOnlyFromItsFolder) {
    const Picture chip = Picture::Load("chips/chip_1");
    ASSERT_TRUE(chip);
    EXPECT_EQ(chip, Picture::Load("chips/chip_1"));
    EXPECT_EQ(chip.WorldSize(), Vector2(0.9f, 0.9f));
    // The last path would lead back to the very file loaded above and is still refused, as is the
    // one that leaves the folder and returns.
    for (const char* path : {"", "chips/none", "../img/chips/chip_1", "/etc/passwd", "chips/../chips/chip_1"})
        EXPECT_FALSE(Picture::Load(path)) << path;
}

TEST(Picture, ABrokenFileIsNamedOnce) {
    const TemporaryFolder folder;
    const auto log = Make<LogRecorder>();
    Files::MakeFolder(folder / "img");
    Files::WriteBytes(folder / "img/torn.png", "half a picture");
    // Makes Load look in the temporary folder. Declared after it, so it is gone before the folder
    // is.
    const OtherAssets assets(folder.path);
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(Picture::Load("torn"));
    // Three attempts leave one line, so a file drawn in each frame does not fill the log.
    ASSERT_EQ(log->lines.size(), 1u);
    EXPECT_TRUE(log->lines[0].place.ends_with("img/torn.png"));
}

TEST(Picture, IsDrawnForTheSizeThatStays) {
    BitmapSizes::SetDensity(1);
    BitmapSizes::SetExactAtOnce(false);
    const Picture picture = Picture::Decode(Svg);
    const auto width = [&](float scale) { return picture.ForScale(scale)->Width(); };
    EXPECT_EQ(width(1), 20);
    BitmapSizes::BeginFrame();
    // 20 * 1.7 makes 34 exactly. A size seen for the first time may be drawn up to 42 wide, but
    // not smaller than needed.
    const int passing = width(1.7f);
    EXPECT_GE(passing, 34);
    EXPECT_LE(passing, 42);
    // The same scale in several frames running counts as one that stays, and the exact width
    // follows.
    for (int frame = 0; frame < 3; ++frame) {
        BitmapSizes::BeginFrame();
        width(1.7f);
    }
    EXPECT_EQ(width(1.7f), 34);
    for (int frame = 0; frame < 30; ++frame) { // it breathes
        BitmapSizes::BeginFrame();
        // Ten frames at 1.75 and ten at 1.65 ask for 35 and 33 pixels. Such small changes must
        // keep the bitmap of 34 instead of drawing a new one each time.
        EXPECT_EQ(width(frame / 10 % 2 ? 1.65f : 1.75f), 34);
    }
    // The width keeps within bounds: at least one pixel at scale 0, and no more than 2560 however
    // large the scale.
    EXPECT_GE(width(0), 1);
    EXPECT_LE(width(1e9f), 2560);
}

TEST(Picture, PixelsThatWereSeenLongestAgoMakeRoom) {
    BitmapSizes::SetDensity(1);
    std::vector<Picture> backdrops;
    // Weak, so that watching the pixels does not keep them alive.
    std::vector<std::weak_ptr<const Bitmap>> pixels;
    for (int i = 0; i < 6; ++i) {
        backdrops.push_back(Picture::Decode(R"(<svg width="2000" height="2000"></svg>)"));
        BitmapSizes::BeginFrame();
        // The first picture is seen again in each round. That leaves the second as the one unseen
        // for longest, so it goes although the first is older.
        backdrops.front().ForScale(1);
        pixels.push_back(backdrops.back().ForScale(1));
    }
    EXPECT_FALSE(pixels[0].expired());
    EXPECT_TRUE(pixels[1].expired());
    EXPECT_FALSE(pixels[4].expired());
    // Losing its pixels does not harm a picture: they are drawn again when asked for.
    EXPECT_EQ(backdrops[1].ForScale(1)->Width(), 2000);
}

TEST(Picture, PixelsThatWereNotSeenForMinutesGo) {
    Engine::Reset();
    const Picture shown = Picture::Decode(Svg), hidden = Picture::Decode(Svg);
    const std::weak_ptr<const Bitmap> kept = shown.ForScale(1), gone = hidden.ForScale(1);
    for (int second = 0; second < 150; ++second) {
        Engine::RunSeconds(1);
        BitmapSizes::BeginFrame();
        // Being asked for once a second keeps these pixels, while the hidden picture rests for 150
        // seconds.
        shown.ForScale(1);
    }
    EXPECT_FALSE(kept.expired());
    EXPECT_TRUE(gone.expired());
    Engine::Reset();
}
} // namespace

TEST(ForeignPictures, AreSmallPhotosOrNothing) {
    EXPECT_EQ(Picture::DecodeForeign(Bitmap(40, 30).EncodePng()).Size(), Vector2(40, 30));
    // The longer side is brought down to 512, here by a quarter, and the shape is kept. In the
    // next case a quarter of height 1 would be nothing, so it stays at 1.
    EXPECT_EQ(Picture::DecodeForeign(Bitmap(1024, 2048).EncodePng()).Size(), Vector2(256, 512));
    EXPECT_EQ(Picture::DecodeForeign(Bitmap(2048, 1).EncodePng()).Size(), Vector2(512, 1));
    // One pixel over 2048 is refused, not made smaller.
    EXPECT_FALSE(Picture::DecodeForeign(Bitmap(2049, 1).EncodePng()));
    EXPECT_FALSE(Picture::DecodeForeign(Svg));
    EXPECT_FALSE(Picture::DecodeForeign("/* XPM */\nstatic char* a[] = {\"1 1 1 1\", \"a c red\", \"a\"};"));

    const std::string_view jpeg("\xFF\xD8\xFF\xE0\0\4JF\xFF\xC0\0\x11\x08\x20\0\0\x30", 17);
    // The size is read from the header alone, where the height stands before the width.
    // DecodeForeign turns the file away at any length, the full one included.
    EXPECT_EQ(Bitmap::PhotoSize(jpeg), (Vector2Int{48, 8192}));
    for (std::size_t length = 0; length <= jpeg.size(); ++length)
        EXPECT_FALSE(Picture::DecodeForeign(jpeg.substr(0, length)));
}
