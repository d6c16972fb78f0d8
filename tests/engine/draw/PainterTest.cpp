/*
 * Paints draw lists into bitmaps and compares single pixels, mostly as hex colours. The fixture
 * holds one list and one painter: a test fills the list, and At paints it and reads one pixel.
 * Begin starts the list anew, so it has to come before each new case. The last test does without
 * the fixture and compares a painter that is used again and again with a fresh one.
 */
#include "engine/draw/Painter.h"

#include "EngineTest.h"

#include <random>

namespace {
/// Four quarters: red, green (top), blue, clear (bottom).
Picture Quarters() {
    auto bitmap = std::make_shared<Bitmap>(8, 8);
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x)
            bitmap->Row(y)[x] = y < 4 ? (x < 4 ? 0xffff0000 : 0xff00ff00) : (x < 4 ? 0xff0000ff : 0);
    bitmap->Finish();
    return Picture::From(bitmap);
}

/// A screen of 40 x 40 with the origin in its middle, y up.
struct PainterTest : EngineTest {
    DrawList list;
    Painter painter;

    PainterTest() { Begin(); }
    // A point (x, y) lands on pixel (20 + x * scale, 20 - y * scale): at scale 1 the point (5, 5)
    // goes to (25, 15).
    void Begin(float scale = 1) { list.Begin(40, 40, {{scale, 0}, {0, -scale}, {20, 20}}, {0, 0, 0}); }
    // Paints the list on each call without emptying it, so several pixels of one drawing can be
    // asked for in turn.
    std::string At(int x, int y) { return painter.Paint(list).At(x, y).Hex(); }
};

TEST_F(PainterTest, TurnsFlipsAndScalesPictures) {
    struct Case {
        const char* what;
        Affine place;
        Brush brush;
        const char *topLeft, *topRight, *bottomLeft, *bottomRight;
    };
    // The background is black, so half opacity turns ff into 80, and the clear quarter stays black
    // even under a full flash. A quarter turn goes against the clock as y points up: green moves
    // from top right to top left, and red from there to bottom left.
    const Case cases[] = {
        {"plain", {}, {}, "#ff0000", "#00ff00", "#0000ff", "#000000"},
        {"flipped across", {}, {.flipX = true}, "#00ff00", "#ff0000", "#000000", "#0000ff"},
        {"flipped down", {}, {.flipY = true}, "#0000ff", "#000000", "#ff0000", "#00ff00"},
        {"a negative scale", Affine::Scale({-1, 1}), {}, "#00ff00", "#ff0000", "#000000", "#0000ff"},
        {"a quarter turn, x towards y",
         Affine::Place({}, 90, {1, 1}),
         {},
         "#00ff00",
         "#000000",
         "#ff0000",
         "#0000ff"},
        {"tinted", {}, {.color = {0, 1, 1}}, "#000000", "#00ff00", "#0000ff", "#000000"},
        {"half seen", {}, {.color = {1, 1, 1, 0.5f}}, "#800000", "#008000", "#000080", "#000000"},
        {"full flash", {}, {.flash = 1}, "#ffffff", "#ffffff", "#ffffff", "#000000"},
        {"scaled to nothing", Affine::Scale({1, 0}), {}, "#000000", "#000000", "#000000", "#000000"},
    };
    // Once at the picture's own size and once enlarged three times.
    for (const Case& one : cases)
        for (const float size : {8.f, 24.f}) {
            SCOPED_TRACE(one.what + std::string(", size ") + std::to_string(size));
            Begin();
            list.SetPlace(one.place);
            list.Draw(Quarters(), {-size / 2, -size / 2, size, size}, one.brush);
            // The samples lie in the middle of each quarter and mirror each other about the
            // centre: 18 and 21 for size 8, 14 and 25 for size 24. The -1 is needed because a
            // pixel is named by its left or upper edge.
            const int quarter = static_cast<int>(size) / 4;
            EXPECT_EQ(At(20 - quarter, 20 - quarter), one.topLeft);
            EXPECT_EQ(At(20 + quarter - 1, 20 - quarter), one.topRight);
            EXPECT_EQ(At(20 - quarter, 20 + quarter - 1), one.bottomLeft);
            EXPECT_EQ(At(20 + quarter - 1, 20 + quarter - 1), one.bottomRight);
        }
}

TEST_F(PainterTest, AnEnlargedPictureIsWholeAcrossTiles) {
    auto bitmap = std::make_shared<Bitmap>(8, 8);
    for (int y = 0; y < 8; ++y) std::fill_n(bitmap->Row(y), 8, 0xffffffff);
    bitmap->Finish();
    DrawList wide; // over several tiles, from odd pixels on
    wide.Begin(301, 151, {}, {0, 0, 0});
    // Without a transform the list counts in pixels. The picture reaches from -100 to 500 across
    // and to 300 down, so it covers the whole 301 x 151, and a seam between tiles would let the
    // black background through.
    wide.Draw(Picture::From(bitmap), {-100, -100, 600, 400}, {.passing = true});
    const Bitmap& drawn = painter.Paint(wide);
    for (int y = 0; y < drawn.Height(); ++y)
        for (int x = 0; x < drawn.Width(); ++x) ASSERT_EQ(drawn.Row(y)[x], 0xffffffff) << x << ", " << y;
}

TEST_F(PainterTest, SlicesKeepTheCornersAndTheirSize) {
    // Margins of 3 leave 2 of the 8 pixels for the middle, which is stretched to 34. Pixel 2 is
    // then the last of the near corner and pixel 37 the first of the far one.
    const Picture panel = Quarters().With(Margins{3, 3, 3, 3});
    list.DrawSliced(panel, {-20, -20, 40, 40}, 1);
    EXPECT_EQ(At(2, 2), "#ff0000");
    EXPECT_EQ(At(37, 2), "#00ff00");
    EXPECT_EQ(At(2, 37), "#0000ff");
    EXPECT_EQ(At(37, 37), "#000000");

    // Turned by half a turn it is put together first; smaller than its margins they shrink.
    Begin();
    list.SetPlace(Affine::Place({}, 179.9f, {1, 1}));
    list.DrawSliced(panel, {-2, -16, 4, 32}, 1);
    // The turn carries the panel's top left corner from (-2, 16) to about (2, -16), which is pixel
    // (22, 36). So red is found at the lower right and green beside it. The bound of 0.9 leaves
    // room for blending, as the angle is not quite 180.
    EXPECT_GT(painter.Paint(list).At(21, 33).r, 0.9f);
    EXPECT_GT(painter.Paint(list).At(18, 33).g, 0.9f);
}

TEST_F(PainterTest, SlicesWhoseMarginsMeetLeaveNoGap) {
    const Picture quarters = Quarters();
    // Half of 8 is 4, so the corners take up the whole picture and the middle has no pixels of its
    // own. The 32 pixels between the corners must still be filled.
    const float half = quarters.Size().x / 2;
    list.DrawSliced(quarters.With(Margins{half, half, half, half}), {-20, -20, 40, 40}, 1);
    // The stretched middle takes the colour just past the line where the margins meet: the lower
    // one on the left edge and the right one on the top edge.
    EXPECT_EQ(At(2, 20), "#0000ff");
    EXPECT_EQ(At(20, 2), "#00ff00");
}

TEST_F(PainterTest, ALineOfPixelsLeftOverBeginsNoNewTile) {
    // The area covers columns 0 to 16 and rows 23 to 39. Two tiles of 8 leave one pixel over, and
    // column 16 must still show the green end of the second tile, not the red beginning of a
    // third.
    list.DrawTiled(Quarters(), {-20, -20, 17, 17}, 1);
    EXPECT_EQ(At(1, 23), "#ff0000");
    EXPECT_EQ(At(16, 25), "#00ff00");
    EXPECT_EQ(At(1, 30), "#0000ff");
}

TEST_F(PainterTest, TilesKeepTheShapeOfTheirPicture) {
    auto wide = std::make_shared<Bitmap>(12, 4); // red over blue, with a green end
    for (int y = 0; y < 4; ++y)
        for (int x = 0; x < 12; ++x) wide->Row(y)[x] = x >= 8 ? 0xff00ff00 : y < 2 ? 0xffff0000 : 0xff0000ff;
    wide->Finish();
    // Tiles begin at the upper left. Across, 40 pixels hold three tiles of 12 and the first 4
    // pixels of a fourth, which is cut off, not squeezed; down, ten tiles of 4 fit exactly.
    list.DrawTiled(Picture::From(wide), {-20, -20, 40, 40}, 1);
    for (int y = 0; y < 40; y += 3)
        for (int x = 0; x < 40; x += 2)
            ASSERT_EQ(At(x, y), x % 12 >= 8 ? "#00ff00"
                                : y % 4 < 2 ? "#ff0000"
                                            : "#0000ff")
                << x << ", " << y;
}

TEST_F(PainterTest, ShowsOnlyInsideTheRegion) {
    // The numbers are edges, not sizes: this is a square of 20 x 20 from pixel 10 up to 30.
    PixelRegion region(PixelRect{10, 10, 30, 30});
    region.Cut({15, 15, 20, 40});
    region.Add({0, 0, 12, 12});
    list.SetRegion(&region);
    list.Fill({-20, -20, 40, 40}, {1, 1, 1, 0.5f}); // parts that overlapped would be brighter
    int lit = 0;
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 40; ++x) {
            const std::string color = At(x, y);
            EXPECT_TRUE(color == "#000000" || color == "#808080") << color;
            lit += color == "#808080";
        }
    // The cut reaches down to 40 but the square ends at 30, so it takes 5 * 15. The added square
    // shares 2 * 2 pixels with the first, which count once: 400 - 75 + 144 - 4 = 465.
    EXPECT_EQ(lit, 20 * 20 - 5 * 15 + 12 * 12 - 2 * 2);
}

TEST_F(PainterTest, NeighboursTouchAtAnyScale) {
    auto solid = std::make_shared<Bitmap>(10, 10);
    for (int y = 0; y < 10; ++y) std::fill_n(solid->Row(y), 10, 0xffffffff);
    solid->Finish();
    const Picture cell = Picture::From(solid);
    for (const float scale : {1.f, 1.03f, 0.97f}) {
        Begin(scale);
        // Nine cells in three rows of three, from -15 to 15. At scale 1.03 an inner edge falls at
        // 5.15, within a pixel, where two half-covered neighbours could let the background
        // through.
        for (int i = 0; i < 9; ++i) list.Draw(cell, {-15 + i % 3 * 10.f, -15 + i / 3 * 10.f, 10, 10});
        // At the smallest scale the cells still reach from 5.45 to 34.55, so pixels 6 to 33 lie
        // inside at all three.
        for (int y = 6; y < 34; ++y)
            for (int x = 6; x < 34; ++x) ASSERT_EQ(At(x, y), "#ffffff") << scale << ": " << x << ", " << y;
    }
}

TEST_F(PainterTest, NeighboursThatMeetInTheMiddleOfAPixelTouch) {
    auto solid = std::make_shared<Bitmap>(10, 10);
    for (int y = 0; y < 10; ++y) std::fill_n(solid->Row(y), 10, 0xffffffff);
    solid->Finish();
    // This one ends at 20.4999 on the screen and the next begins at 20.5001, on either side of the
    // middle of pixel 20. Neither may leave that pixel to the other.
    list.Draw(Picture::From(solid), {-9.5001f, -5, 10, 10});
    list.Draw(Picture::From(solid), {0.5001f, -5, 10, 10});
    EXPECT_EQ(At(20, 20), "#ffffff");
}

/// What is left as it was must be what would have been drawn: any list painted after any other gives the same
/// picture as on a new screen.
TEST(Painter, LeavesOnlyWhatHasNotChanged) {
    // A fixed seed, so a round that fails can be run again.
    std::mt19937 random(7);
    const auto pick = [&](int count) { return static_cast<int>(random() % count); };
    const Picture pictures[] = {Quarters(), Quarters().With(Margins{2, 2, 2, 2})};
    struct Thing {
        Affine place;
        Rect rect;
        Brush brush;
        int kind;
        bool cut;
    };
    std::vector<Thing> things;
    DrawList list;
    Painter painter;
    for (int round = 0; round < 60; ++round) {
        const Thing thing{
            Affine::Place({pick(400) - 200.f, pick(300) - 150.f}, pick(3) * 15.f, {1, 1 - 2.f * pick(2)}),
            {-float(pick(200)), -50, 20.f + pick(400), 20.f + pick(200)},
            {.color = {1, 0.5f, 1, pick(2) ? 1 : 0.4f}, .light = pick(4) == 0},
            pick(4),
            pick(3) == 0};
        // After twelve rounds the list stays at twelve things and one of them is replaced each
        // time. Most of the picture then stays as it was, which is where a painter that keeps old
        // pixels could go wrong.
        if (things.size() < 12)
            things.push_back(thing);
        else
            things[pick(12)] = thing;
        list.Begin(400, 300, {{1, 0}, {0, -1}, {200, 150}}, {0.2f, 0.3f, 0.4f});
        // Lets everything through but the square from 100 to 200, so things may be clipped in the
        // middle of the screen as well.
        const PixelRegion hole = [] {
            PixelRegion region(PixelRect{0, 0, 400, 300});
            region.Cut({100, 100, 200, 200});
            return region;
        }();
        for (const Thing& one : things) {
            list.SetPlace(one.place);
            list.SetRegion(one.cut ? &hole : nullptr);
            if (one.kind == 0) list.Fill(one.rect, one.brush.color);
            if (one.kind == 1) list.Draw(pictures[0], one.rect, one.brush);
            if (one.kind == 2) list.DrawSliced(pictures[1], one.rect, 1, one.brush);
            if (one.kind == 3) list.DrawTiled(pictures[0], one.rect, 2, one.brush);
        }
        // Has no earlier picture to keep anything from, so its result is the measure for the
        // painter in use.
        Painter fresh;
        ASSERT_EQ(painter.Paint(list).ToRgba(), fresh.Paint(list).ToRgba()) << round;
    }
    // Taking the changes also clears them, so painting the same list again must leave nothing to
    // take.
    EXPECT_FALSE(painter.TakeChanged().empty());
    painter.Paint(list);
    EXPECT_TRUE(painter.TakeChanged().empty());
}
} // namespace
