/*
 * Checks how shapes are turned and laid out on the fields of a dig. A shape is a box with the
 * cells it fills, and SetRotation changes both, so cells read before turning are out of date. The
 * first tests use shapes made by hand, while the last creates whole digs from a server record and
 * rebuilds each laid item to see which cells it covers.
 */
#include "net/rules/TempleFieldGenerator.h"

#include "PlayerTest.h"
#include "config/events/TempleItemFactory.h"
#include "config/items/Items.h"

#include <set>

using Cells = std::vector<Vector2Int>;

static FieldItemData Shape(Vector2Int size, Cells cells) {
    FieldItemData shape;
    shape.Size = size;
    shape.CellsMatrix = std::move(cells);
    return shape;
}

TEST(DigShape, TurnsClockwiseWithinItsBox) {
    // One turn swaps the sides and takes (x, y) to (y, 2 - x), so (2, 0) becomes (0, 0); two turns
    // take it to (0, 1). Neither 4 nor -1 is wrapped round: both leave the shape as it was made.
    const struct {
        int rotation;
        Vector2Int size;
        Cells cells;
    } turns[] = {
        {1, {2, 3}, {{0, 2}, {0, 0}, {1, 2}}},  {2, {3, 2}, {{2, 1}, {0, 1}, {2, 0}}},
        {0, {3, 2}, {{0, 0}, {2, 0}, {0, 1}}},  {4, {3, 2}, {{0, 0}, {2, 0}, {0, 1}}},
        {-1, {3, 2}, {{0, 0}, {2, 0}, {0, 1}}},
    };
    // One shape goes through all the turns, so a rotation counts from the original cells and does
    // not add to the one before.
    FieldItemData shape = Shape({3, 2}, {{0, 0}, {2, 0}, {0, 1}});
    for (const auto& turn : turns) {
        shape.SetRotation(turn.rotation);
        EXPECT_EQ(shape.Size, turn.size) << turn.rotation;
        EXPECT_EQ(shape.CellsMatrix, turn.cells) << turn.rotation;
    }
}

TEST(DigShape, IsTurnedToFitOrNotLaidAtAll) {
    const FieldItemData pole = Shape({3, 1}, {{0, 0}, {1, 0}, {2, 0}});
    // A field one cell wide takes the pole only upright, which an odd rotation gives.
    EXPECT_EQ(TempleFieldGenerator::Generate({1, 3}, {pole}).value().front().Rotation % 2, 1);
    // The pole is longer than both sides here, and below there is room for only one of two. Both
    // give no layout instead of a partial one, while no shapes on an empty field are a success
    // with nothing in it.
    EXPECT_FALSE(TempleFieldGenerator::Generate({2, 2}, {pole}));
    EXPECT_FALSE(TempleFieldGenerator::Generate({3, 1}, {pole, pole}));
    EXPECT_TRUE(TempleFieldGenerator::Generate({0, 0}, {}).value().empty());
}

using DigFields = PlayerTest;

TEST_F(DigFields, NothingOverlapsOrSticksOut) {
    ServerTempleEventData record;
    record.Type = ServerTemples::CARIBBEAN;
    for (const Vector2Int size : Cells{{4, 2}, {3, 3}, {4, 4}, {4, 4}, {5, 4}})
        record.TempleFields.push_back({.Size = std::vector{size.x, size.y}});

    for (int round = 0; round < 20; ++round) {
        const Maybe<LocalTempleData> dig = TempleFieldGenerator::Create(record);
        ASSERT_TRUE(dig);
        // The index goes along with the fields, because each has its own list of items, and as
        // many must be laid as are listed.
        for (int index = 0; const LocalTempleField& field : dig->TempleFields) {
            const auto kinds = TempleItemFactory::Of(record.Type)->GetFieldItems(index++).value();
            ASSERT_EQ(field.Items.size(), kinds.size());
            std::set<int> used;
            for (const LocalTempleItem& item : field.Items) {
                FieldItemData shape = kinds.at(item.ItemIndex)->CreateData();
                // Turned before its positions are asked for, because they follow from the cells,
                // which the turn changes.
                shape.SetRotation(item.Rotation);
                shape.Position = {item.X, item.Y};
                for (const auto [x, y] : shape.GetPositionsInField()) {
                    EXPECT_TRUE(x >= 0 && x < field.Width && y >= 0 && y < field.Height);
                    // The set holds the cells taken on this field so far; a failed insertion means
                    // that two items share one.
                    EXPECT_TRUE(used.insert(field.GetCellId(x, y)).second);
                }
            }
        }
    }
}
