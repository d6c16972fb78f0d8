#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Geometry.h"

// The layouts of the rewards and cards in a reward window. Templates set their parameters.

struct RewardPlace {
    Vector2 position;
    float scale = 1;
    float turn = 0; ///< rotation in degrees
};

/// Arranges rewards in curved rows, the first row on top. Rewards in the middle of a row are larger. Coins,
/// lives and freedom from adverts are preferred there.
struct RewardArc {
    bool forceMoneyCenter = true;
    bool forceHPCenter = true;
    bool forceNoAdsCenter = true;
    float circleRadius = 655;
    float bottomRowMargin = -840;
    float bottomRowMarginRowScaller = 110; ///< how far the last row moves down for each row after the first
    int itemsInRow = 5;
    int itemsToNextRowThreshold = 2;
    float rowsMarginX = 0;
    float rowsMarginY = 280;
    float xMn = 5.3f;
    float yMn = 6.03f;
    float maxItemScale = 0.4f;
    float lastRowDeltaCorrection = 0.4f; ///< pushes the items of a short row apart

    /// Splits this many rewards into rows, and gives the number of rewards in each.
    std::vector<int> Rows(int count) const;
    /// The indices of those rewards that are exactly in the middle of their row.
    std::vector<int> GetCenterPositions(int count) const;
    std::vector<ItemCount> MakeHardCenter(const std::vector<ItemCount>& rewards) const;
    /// Returns the positions and scales for this many rewards. Each scale must be added to that of the
    /// reward's view.
    std::vector<RewardPlace> Places(int count, float extraRadius = 0) const;

    RECORD(RewardArc);
};

/// Arranges cards in a grid that is as square as possible. The cards are as large as the window and
/// `mostScale` allow.
struct CardGrid {
    Vector2 cardSize{282, 363};
    Vector2 spacing{100, 100};
    float mostScale = 1;
    float sideThreshold = 50;
    float topThreshold = 300;
    float botThreshold = 300;

    /// The positions for this many cards, relative to the middle of the grid.
    std::vector<RewardPlace> Places(int count, Vector2 window) const;

    RECORD(CardGrid);
};

/// Arranges cards like a fan that opens in stages. The first card stays in the middle.
struct CardFan {
    Vector2 ellipse{400, 250};
    float turnAngle = 12;
    float scaleMult = 0.93f;

    static int Stages(int cards) { return cards / 2; }
    /// The position of a card after this stage of the fan's opening.
    RewardPlace Place(int card, int stage) const;

    RECORD(CardFan);
};
