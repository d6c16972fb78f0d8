/*
 * Calculates where rewards and cards stand in a window, from counts and template parameters alone,
 * without touching a view. RewardArc splits a count into rows, and both its middle indices and its
 * coordinates build on that split, so they agree on which reward is in which row. CardGrid fits a
 * whole grid into the window, while CardFan places one card at a time for a given stage.
 */
#include "ui/windows/reward/RewardLayout.h"

#include "config/items/Item.h"

#include <numbers>
#include <numeric>

RECORD_FIELDS(RewardArc, FIELD(forceMoneyCenter), FIELD(forceHPCenter), FIELD(forceNoAdsCenter),
              FIELD(circleRadius), FIELD(bottomRowMargin), FIELD(bottomRowMarginRowScaller),
              FIELD(itemsInRow), FIELD(itemsToNextRowThreshold), FIELD(rowsMarginX), FIELD(rowsMarginY),
              FIELD(xMn), FIELD(yMn), FIELD(maxItemScale), FIELD(lastRowDeltaCorrection));
RECORD_FIELDS(CardGrid, FIELD(cardSize), FIELD(spacing), FIELD(mostScale), FIELD(sideThreshold),
              FIELD(topThreshold), FIELD(botThreshold));
RECORD_FIELDS(CardFan, FIELD(ellipse), FIELD(turnAngle), FIELD(scaleMult));

namespace {
constexpr float Degree = std::numbers::pi_v<float> / 180;
constexpr float ArcSpan = 60 * Degree;

/// Distance of an item from the middle of its row or column, counted in items. Negative before the middle.
float FromMiddle(int index, int inRow) {
    // A row of 4 gives -1.5, -0.5, 0.5 and 1.5, and a row of 5 gives 0 for its middle item.
    return static_cast<float>(index) - static_cast<float>(inRow - 1) / 2;
}

bool IsMoney(const Item& item) {
    return item.IsMoney1();
}
bool IsLives(const Item& item) {
    return item.IsLive() || item.IsEternalLives() || item.IsEternalLivesAdd();
}
bool IsNoAds(const Item& item) {
    return item.IsNoAds();
}
} // namespace

// --- Rewards on the arc ---

std::vector<int> RewardArc::Rows(int count) const {
    std::vector<int> rows(static_cast<std::size_t>(count / itemsInRow), itemsInRow);
    const int rest = count % itemsInRow;
    // With rows of 5 and a threshold of 2, at most 3 leftover rewards stay together and the others
    // get one more row. So 7 rewards give rows of 5 and 2, and 9 give 5, 3 and 1.
    const int kept = std::min(rest, itemsInRow - itemsToNextRowThreshold);
    for (const int row : {kept, rest - kept})
        if (row > 0) rows.push_back(row);
    return rows;
}

std::vector<int> RewardArc::GetCenterPositions(int count) const {
    std::vector<int> centres;
    int first = 0;
    for (const int row : Rows(count)) {
        // Only an odd row has an item exactly in its middle. For 9 rewards in rows of 5, 3 and 1
        // the indices are 2, 6 and 8.
        if (row % 2) centres.push_back(first + row / 2);
        first += row;
    }
    return centres;
}

std::vector<ItemCount> RewardArc::MakeHardCenter(const std::vector<ItemCount>& rewards) const {
    std::vector<std::size_t> order(rewards.size()), favourites;
    std::iota(order.begin(), order.end(), 0);
    // The order of the pairs is the order of preference: money queues for a middle place before
    // lives, and lives before freedom from adverts.
    for (const auto& [forced, fits] :
         {std::pair{forceMoneyCenter, &IsMoney}, {forceHPCenter, &IsLives}, {forceNoAdsCenter, &IsNoAds}})
        for (const std::size_t i : order)
            if (forced && rewards[i].Item() && fits(*rewards[i].Item())) favourites.push_back(i);

    const std::vector<int> centres = GetCenterPositions(static_cast<int>(rewards.size()));
    for (std::size_t k = 0; k < std::min(favourites.size(), centres.size()); ++k) {
        std::erase(order, favourites[k]);
        order.insert(order.begin() + centres[k], favourites[k]);
    }

    std::vector<ItemCount> sorted;
    for (const std::size_t i : order) sorted.push_back(rewards[i]);
    return sorted;
}

std::vector<RewardPlace> RewardArc::Places(int count, float extraRadius) const {
    const std::vector<int> rows = Rows(count);
    const float radius = circleRadius + extraRadius;
    const float furtherRows = static_cast<float>(rows.size()) - 1;
    // With the default values a single row is at -840. Two rows start at -840 + 280 - 110 = -670,
    // and the second is 280 lower at -950.
    float rowY = bottomRowMargin + (rowsMarginY - bottomRowMarginRowScaller) * furtherRows;

    std::vector<RewardPlace> places;
    for (const int inRow : rows) {
        for (int i = 0; i < inRow; ++i) {
            const float off = FromMiddle(i, inRow);
            const float push =
                inRow < itemsInRow && off != 0 ? std::copysign(lastRowDeltaCorrection, off) : 0;
            // A full row spans 60 degrees. In a row of 2 with the default values, the offsets of
            // 0.5 are pushed to 0.9, which gives 0.9 / 4 * 60 = 13.5 degrees to each side.
            // itemsInRow must be above 1, or this divides by zero.
            const float angle = (off + push) / static_cast<float>(itemsInRow - 1) * ArcSpan;
            // A row of 5 gets 0, 0.5, 1, 0.5 and 0. Rows of 1 and 2 need their own values, because
            // the formula would divide zero by zero for the first and give 0 to both items of the
            // second.
            const float size = inRow == 1 ? 1 : inRow == 2 ? 0.5f : 1 - std::abs(off / FromMiddle(0, inRow));
            places.push_back(
                {{radius * std::sin(angle) * xMn + rowsMarginX, radius * std::cos(angle) * yMn + rowY},
                 size * maxItemScale});
        }
        rowY -= rowsMarginY;
    }
    return places;
}

// --- Cards ---

std::vector<RewardPlace> CardGrid::Places(int count, Vector2 window) const {
    // Without cards there would be no columns, and the row count would divide by zero.
    if (count < 1) return {};
    const int columns = static_cast<int>(std::ceil(std::sqrt(count)));
    // Rounds up, so that a partly filled row counts: 5 cards give 3 columns and (5 + 2) / 3 = 2
    // rows.
    const int rows = (count + columns - 1) / columns;
    const Vector2 cells = Vector2Int{columns, rows};
    // Spacing lies only between cards, so one is taken off: 3 columns are 3 * 382 - 100 = 1046
    // wide by default.
    const Vector2 grid = (cardSize + spacing) * cells - spacing;
    const Vector2 room = window - Vector2{2 * sideThreshold, topThreshold + botThreshold};
    const float scale = std::min({mostScale, room.x / grid.x, room.y / grid.y});

    std::vector<RewardPlace> places;
    for (int i = 0; i < count; ++i) {
        // The vertical share is negated to put the first row on top. A partly filled last row
        // starts at the left and isn't centred.
        const Vector2 share{FromMiddle(i % columns, columns) / cells.x,
                            -FromMiddle(i / columns, rows) / cells.y};
        places.push_back({grid * share * scale, scale});
    }
    return places;
}

RewardPlace CardFan::Place(int card, int stage) const {
    // Card 0 never moves, cards 1 and 2 go one step, cards 3 and 4 two. Odd cards go left and even
    // ones right. By default card 3 is at -12 degrees after stage 1 and at -24 after stage 2,
    // where it stays.
    const auto steps = static_cast<float>(std::min(stage, (card + 1) / 2));
    const float degrees = steps * turnAngle * (card % 2 ? -1.f : 1.f);
    return {ellipse * Vector2{std::sin(degrees * Degree), std::cos(degrees * Degree)},
            std::pow(scaleMult, steps), -degrees};
}
