/*
 * Fits the board between the panels of the level screen. ScaleFor compares the visible world with
 * the size of the largest section and takes the tighter direction, and PlaceFor uses such a scale
 * to centre one section. Both ask anew whether a banner takes up space at the bottom.
 */
#include "gameplay/level/BoardPlacement.h"

#include "engine/draw/Camera.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/level/LevelScreens.h"

#include <algorithm>

namespace {
// Space that the panels above and below the board need, and the free border at the edges of the screen.
constexpr float HudTopHeight = 3;
constexpr float HudBottomHeight = 2.5f;
constexpr float BannerHeight = 0.5f;
constexpr float BorderWidth = 0.1f;
constexpr float FrameColumns = 0.25f; ///< room for the board's frame, in cells
constexpr float ClothShiftUp = 0.7f;

float BottomHudHeight() {
    return HudBottomHeight + (LevelScreens::IsBannerLoaded() ? BannerHeight : 0);
}
} // namespace

float BoardPlacement::ScaleFor(const SectionsContainerView& sections, bool isScroll) {
    const Camera& camera = Camera::Main();
    const Vector2 room = Vector2(camera.ViewToWorld({1, 1}) - camera.ViewToWorld({0, 0})) -
                         Vector2(BorderWidth, BorderWidth + BottomHudHeight() - HudBottomHeight);
    // Starting from the standard size gives all smaller boards the same scale; only a larger
    // section shrinks it.
    int columns = GamePlayConst::MAX_WIDTH, height = GamePlayConst::MAX_HEIGHT;
    for (const auto& section : sections.Grids()) {
        columns = std::max(columns, section->Width());
        height = std::max(height, section->Height());
    }
    auto rows = static_cast<float>(height);
    // Each row above the threshold costs more than the one before: two extra rows add 1.5 + 2.5 =
    // 4 rows to the height.
    if (isScroll)
        for (int i = 1; i <= height - GamePlayConst::SCROLL_TRASHOLD_HEIGHT; ++i)
            rows += static_cast<float>(i) + 0.5f;
    return std::min(room.x / (static_cast<float>(columns) + FrameColumns),
                    room.y / (rows + HudTopHeight + BottomHudHeight()));
}

Vector3 BoardPlacement::PlaceFor(const GridView& section, float scale, bool isRaised) {
    // Measured between the centres of the outer cells, hence one less than the count. Nine columns
    // at scale 1 span 8, so the board starts at x = -4.
    const Vector2 size(static_cast<float>(section.Width() - 1), static_cast<float>(section.Height() - 1));
    const float shift = isRaised ? ClothShiftUp : 0;
    return {-scale * size.x / 2, (BottomHudHeight() - HudTopHeight - scale * size.y) / 2 + shift -
                                     scale * section.SectionsContainer()->RiseOf(section.GridIndex())};
}
