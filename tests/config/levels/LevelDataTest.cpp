/*
 * Reads levels from JSON text and checks how the grid, the chip groups and the files with one
 * level per line turn into objects. GridText writes the grid column by column with the same kind
 * of cell across a row, because border rows and empty rows are what divide a level into sections.
 */
#include "config/levels/LevelsData.h"
#include "core/ChipType.h"
#include "engine/data/Files.h"
#include "engine/data/Records.h"

#include <gtest/gtest.h>

namespace {
Keep<LevelData> Read(std::string_view text) {
    auto level = Make<LevelData>();
    ReadJsonInto(text, level.Get(), kindOf<LevelData>, {});
    return level;
}

/// Columns of plain cells: `rows` of them, the ones with a border and the empty ones told by `kindOfRow`.
std::string GridText(int columns, int rows, char (*kindOfRow)(int)) {
    std::string text = "[";
    for (int x = 0; x < columns; ++x) {
        text += x ? ",[" : "[";
        for (int y = 0; y < rows; ++y) {
            const char kind = kindOfRow(y);
            text += y ? "," : "";
            text += kind == 'b'   ? "[0,0,0,0,0,0,0,0,0,0,1]"
                    : kind == '.' ? "null"
                                  : "[" + std::to_string(y) + "]";
        }
        text += "]";
    }
    return text + "]";
}
} // namespace

TEST(LevelDataTest, CutsTheGridIntoSectionsAndPutsItTogetherAgain) {
    // Rows 0 to 6 make the first section of 7. Rows 7 and 16 are borders with empty ones between,
    // so the second section starts at row 17 and has 11 rows, of which hp - h = 2 are predefined,
    // leaving a Height of 9.
    const auto rowOf = [](int y) { return y == 7 || y == 16 ? 'b' : y > 7 && y < 16 ? '.' : 'c'; };
    const std::string grid = GridText(3, 28, rowOf);
    const auto level = Read(R"({"id":3,"w":3,"h":26,"hp":28,"g":)" + grid + "}");

    ASSERT_EQ(level->Grid.size(), 2u);
    EXPECT_EQ(level->Grid[0].Height, 7);
    EXPECT_EQ(level->Grid[0].HeightWithPredefined, 7);
    EXPECT_EQ(level->Grid[1].Height, 9);
    EXPECT_EQ(level->Grid[1].HeightWithPredefined, 11);
    EXPECT_EQ(level->Grid[1].GetCell(2, 0)->ItemId(), 17);
    EXPECT_EQ(level->Grid[1].GetCell(2, 11), nullptr);

    const auto copy = level->Clone();
    // With the raw grid emptied, the sections are the only source left to rebuild it from, borders
    // and gaps included.
    copy->GridRaw.clear();
    copy->ParseGridListToRaw();
    EXPECT_EQ(WriteJson(copy->GridRaw), WriteJson(level->GridRaw));
    EXPECT_EQ(copy->Height, 26);
    EXPECT_EQ(copy->HeightWithPredefined, 28);

    copy->SetCell(0, 0, 0, nullptr);
    EXPECT_TRUE(level->GetCell(0, 0, 0)) << "a copy has sections of its own";
}

TEST(LevelDataTest, SurvivesGridsThatFitNothing) {
    EXPECT_EQ(Read("{}")->Grid.size(), 1u);
    EXPECT_EQ(Read(R"({"h":-5,"g":[[[1],[1]],[]]})")->Grid[0].Height, 0);
    // The border begins a second section, but no cell follows it, so it has no height.
    const auto cutOff = Read(R"({"h":3,"g":[[[1],[0,0,0,0,0,0,0,0,0,0,1],null]]})");
    ASSERT_EQ(cutOff->Grid.size(), 2u);
    EXPECT_EQ(cutOff->Grid[1].Height, 0);
}

TEST(LevelDataTest, KeepsWhatAGroupSaysOfFalling) {
    // The first group is silent about CanFall and counts as falling, which is written out as true.
    const auto level =
        Read(R"({"r":[{"id":1,"c":[3,20],"prc":10,"f":1},{"id":2,"c":[23],"CanFall":false}]})");
    EXPECT_TRUE(level->HasFallingChip(ChipType::COOKIE));
    EXPECT_FALSE(level->HasFallingChip(ChipType::EGG));
    EXPECT_EQ(WriteJson(level->Groups),
              R"([{"id":1,"c":[3,20],"prc":10,"f":1,"CanFall":true},{"id":2,"c":[23],"CanFall":false}])");
}

TEST(LevelsDataTest, TakesTheLastLineOfANumberAndReadsItOnce) {
    LevelsData levels(
        LevelsData::ReadLines("{\"id\":1,\"m\":5}\r\n\n   \nnonsense\n{}\n{\"id\":2}\n{\"id\":1,\"m\":6}"));
    EXPECT_EQ(levels.Count(), 2u);
    const auto level = levels.Get(1);
    ASSERT_TRUE(level);
    EXPECT_EQ(level->Move, 6);
    EXPECT_EQ(levels.Get(1).Get(), level.Get());
    EXPECT_FALSE(levels.Get(3));
}
