/*
 * Draws small pictures and compares pixels with what geometry, gradient mixing and dash counting
 * predict. Drawn wraps the shapes in an svg element with a viewBox of 100 x 100 and hands them to
 * Svg::Draw, so shapes keep their coordinates at whatever bitmap side a test chooses. The tests
 * then read single pixels, or let InkedArea sum up the coverage.
 */
#include "engine/draw/svg/Svg.h"
#include "engine/draw/Bitmap.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {
constexpr double Pi = std::numbers::pi;

/// On a canvas of 100 x 100.
std::shared_ptr<Bitmap> Drawn(const std::string& shapes, int side = 100) {
    return Svg::Draw(R"(<svg viewBox="0 0 100 100">)" + shapes + "</svg>", side, side);
}

double InkedArea(const Bitmap& bitmap) {
    double area = 0;
    for (int y = 0; y < bitmap.Height(); ++y)
        for (int x = 0; x < bitmap.Width(); ++x) area += bitmap.At(x, y).a;
    // Scales the sum of alphas back to viewBox units, so one expected area serves both sides: a
    // full picture at 333 x 333 sums to 110889 and still gives 10000.
    return area * 100 * 100 / (bitmap.Width() * bitmap.Height());
}

TEST(Svg, ShapesCoverWhatGeometrySays) {
    const std::string pen = R"(fill="none" stroke="#000" stroke-width="10" )";
    const struct {
        std::string shapes;
        // Area in viewBox units of what lies within the canvas. For the bevelled corner, two
        // strokes of 40 x 10 share a 5 x 5 square at the bend, 800 - 25 = 775; the bevel adds 12.5
        // and the two square caps 50 each, which makes 887.5.
        double area;
        Vector2Int inside;
    } cases[] = {
        {R"(<rect x="10.5" y="10.25" width="20" height="30"/>)", 600, {20, 20}},
        {R"(<rect width="40" height="40" rx="10"/>)", 1200 + 100 * Pi, {20, 1}},
        {R"(<ellipse cx="50" cy="50" rx="40" ry="10"/>)", 400 * Pi, {85, 50}},
        {R"(<circle cx="0" cy="100" r="40"/>)", 400 * Pi, {5, 95}},
        {R"(<polygon points="-100,0 200,30 200,0"/>)", 1500, {99, 15}},
        {R"(<path d="m10 10 40 0v40h-40zm10 10h20v20h-20z" fill-rule="evenodd"/>)", 1200, {15, 15}},
        {R"(<path d="m10 10 40 0v40h-40zm10 10h20v20h-20z"/>)", 1600, {30, 30}},
        {R"(<path d="M50 50V20A30 30 0 0 1 80 50z"/>)", 225 * Pi, {68, 32}},
        {R"(<path d="M50 50V20a30 30 0 1030 30z"/>)", 675 * Pi, {30, 60}},
        {R"(<path d="M20 50A1 1 0 0 0 80 50"/>)", 450 * Pi, {50, 75}},
        {R"(<path d="M10 50Q30-10 50 50T90 50"/>)", 1600, {70, 70}},
        {R"(<path d="M10 50c0-40 40-40 40 0s40 40 40 0"/>)", 1920, {70, 70}},
        {R"-(<g transform="translate(50) scale(2)"><rect width="20" height="5" transform="rotate(90 0 0)"/></g>)-",
         400,
         {45, 35}},
        {"<circle " + pen + R"(cx="50" cy="50" r="30"/>)", 600 * Pi, {80, 50}},
        {"<path " + pen + R"(d="M20 20H60V60"/>)", 800, {64, 15}},
        {"<path " + pen + R"(d="M20 20H60V60" stroke-linejoin="bevel" stroke-linecap="square"/>)",
         887.5,
         {16, 16}},
        {"<g " + pen + R"(stroke-linejoin="round" stroke-linecap="round"><path d="M20 20H60V60"/></g>)",
         775 + 31.25 * Pi,
         {17, 20}},
        {"<path " + pen + R"(d="M20 20H80H40" stroke-linejoin="round"/>)", 600 + 12.5 * Pi, {82, 20}},
        {"<path " + pen + R"(d="M50 50h0" stroke-linecap="square"/>)", 100, {46, 46}},
        {"<line " + pen + R"(x1="0" y1="50" x2="95" y2="50" stroke-dasharray="20 10"/>)", 650, {35, 50}},
    };
    for (const auto& [shapes, area, inside] : cases) {
        EXPECT_EQ(Drawn(shapes)->At(inside.x, inside.y).a, 1) << shapes;
        // At 333 a unit is 3.33 pixels wide, so edges at whole coordinates cut through pixels, and
        // the soft edges must add up to the right area as well.
        for (const int side : {100, 333})
            EXPECT_NEAR(InkedArea(*Drawn(shapes, side)), area, area / 100) << shapes;
    }
}

TEST(Svg, GradientsAndOpacitiesMix) {
    const std::string stops = R"(<stop offset="0" stop-color="#f00"/><stop offset="1" stop-color="#00f"/>)";
    const std::string inks = R"(<defs><linearGradient id="across">)" + stops + "</linearGradient>" +
                             R"(<linearGradient id="down" x2="0%" y2="100%">)" + stops + "</linearGradient>" +
                             R"(<radialGradient id="out">)" + stops + "</radialGradient></defs>";
    const auto at = [&](const std::string& look, int x, int y) {
        return Drawn(inks + R"(<g opacity=".5"><rect x="20" y="20" width="80" height="80" )" + look +
                     "/></g>")
            ->At(x, y);
    };
    // The box starts at 20 and is 80 wide, so the middle of pixel 40 lies 20.5 / 80 = 0.256 of the
    // way to blue. The group's opacity must not halve that: the colour read here is not multiplied
    // by alpha.
    EXPECT_NEAR(at(R"-(fill="url(#across)")-", 40, 90).b, 0.25, 0.02);
    EXPECT_NEAR(at(R"-(fill="url(#down)")-", 40, 80).b, 0.75, 0.02);
    EXPECT_NEAR(at(R"-(fill="url(#out)")-", 60, 80).b, 0.5, 0.02);
    // This pixel lies beyond the gradient's radius of 40, where the last stop goes on, and the two
    // opacities multiply to 0.25.
    EXPECT_NEAR(at(R"-(fill="url(#out)" fill-opacity=".5")-", 21, 21).a, 0.25, 0.01);
    EXPECT_EQ(at(R"-(fill="url(#none)")-", 60, 60).a, 0);

    // The painter skips what lies under a solid picture: soft edges on it must not make it any less so.
    EXPECT_TRUE(
        Drawn(R"(<rect width="100" height="100"/><circle r="77" fill="#fc3" opacity=".3"/>)", 257)->Opaque());
}

TEST(Svg, CountlessDashesBecomeALine) {
    const auto gap = [](const std::string& end) {
        return Drawn(R"(<path stroke="#000" stroke-width="4" stroke-dasharray="5" d="M0 50H)" + end +
                     R"("/>)")
            ->At(7, 50);
    };
    // Dashes and gaps are 5 long, so pixel 7 lies in the first gap, from 5 to 10.
    EXPECT_EQ(gap("1000").a, 0);
    EXPECT_EQ(gap("99999").a, 1);

    std::string many;
    // Each turn ends one path and opens the next, giving ten lines of about 1000 dashes each. The
    // first still has its gaps; by the last, the picture's common count has run out.
    for (int y = 1; y < 100; y += 10)
        many += "M0 " + std::to_string(y) +
                R"(H9999" stroke="#000" stroke-width="2" stroke-dasharray="5"/><path d=")";
    const auto lines = Drawn(R"(<path d=")" + many + R"("/>)");
    EXPECT_EQ(lines->At(7, 1).a, 0);
    EXPECT_EQ(lines->At(7, 91).a, 1) << "all shapes of a picture are counted together";
}

TEST(Svg, NonsenseStaysWithinTheBitmap) {
    for (const char* shapes :
         {R"(<path d="M0 0L1e38 1e38-1e38 5C1e30 1 2" stroke="#000"/>)",
          R"(<path d="z 5 L A 0 0 0 1 1 nan 5 x"/>)", R"(<path d="M0 0A1e-30 1e30 9 1 1 5 5"/>)",
          R"-(<circle r="1e38" transform="scale(1e38)" stroke="#000"/>)-",
          R"(<path d="M0 0H1e9" stroke="#000" stroke-dasharray="1e-9 0"/>)",
          R"(<rect width="-5" height="5" rx="-1"/>)",
          R"(<path d="M5 5H9" stroke="#000" stroke-width="1e30" stroke-linecap="round"/>)", "<g><path"}) {
        const auto bitmap = Drawn(shapes);
        // Reads the pixels just beside the left and right edges, from the row above the bitmap to
        // the row below it. Anything drawn past an edge would leave a value other than 0 there.
        for (int y = -1; y <= 100; ++y) EXPECT_EQ(bitmap->Row(y)[-1] | bitmap->Row(y)[100], 0u) << shapes;
    }
}
} // namespace
