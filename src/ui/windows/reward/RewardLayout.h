#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Geometry.h"

// Where things stand in a reward window: arithmetic alone, with numbers that the templates set.

struct RewardPlace {
    Vector2 position;
    float scale = 1;
    float turn = 0; ///< degrees
};

/// Rewards in bent rows, the first row on top. The middle of a row is larger, and is kept for what the player
/// likes best. A last row that is nearly full hands its tail to a row of its own.
struct RewardArc {
    bool forceMoneyCenter = true;
    bool forceHPCenter = true;
    bool forceNoAdsCenter = true;
    float circleRadius = 655;
    float bottomRowMargin = -840;
    float bottomRowMarginRowScaller = 110; ///< the block sinks by so much for each further row
    int itemsInRow = 5;
    int itemsToNextRowThreshold = 2;
    float rowsMarginX = 0;
    float rowsMarginY = 280;
    float xMn = 5.3f;
    float yMn = 6.03f;
    float maxItemScale = 0.4f;
    float lastRowDeltaCorrection = 0.4f; ///< pushes the items of a short row apart

    /// How many of so many rewards stand in each row.
    std::vector<int> Rows(int count) const;
    /// The indices that fall on the exact middle of a row.
    std::vector<int> GetCenterPositions(int count) const;
    std::vector<ItemCount> MakeHardCenter(const std::vector<ItemCount>& rewards) const;
    /// Their scales are what is added to a view's own.
    std::vector<RewardPlace> Places(int count, float extraRadius = 0) const;

    RECORD(RewardArc);
};

/// Cards in a grid that is as square as it can be, as large as fits the window.
struct CardGrid {
    Vector2 cardSize{282, 363};
    Vector2 spacing{100, 100};
    float mostScale = 1;
    float sideThreshold = 50;
    float topThreshold = 300;
    float botThreshold = 300;

    /// Around the grid's middle.
    std::vector<RewardPlace> Places(int count, Vector2 window) const;

    RECORD(CardGrid);
};

/// A hand of cards that opens in stages: the first card stays in the middle, each stage leaves one more on
/// the left and one on the right.
struct CardFan {
    Vector2 ellipse{400, 250};
    float turnAngle = 12;
    float scaleMult = 0.93f;

    static int Stages(int cards) { return cards / 2; }
    /// Where a card is after this stage.
    RewardPlace Place(int card, int stage) const;

    RECORD(CardFan);
};
