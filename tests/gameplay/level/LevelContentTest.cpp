/*
 * Runs the packaged levels on a board without a screen and checks that a bot can win them, that a
 * fresh board matches its level data, and that goals and boosters have the content they need. The
 * constructor loads the levels once per test, and Start replaces the board for each game, working
 * on a copy so the loaded level stays as it was.
 */
#include "config/ConfigTest.h"
#include "config/items/CorrespondingItem.h"
#include "config/levels/LevelsData.h"
#include "engine/data/EnumText.h"
#include "gameplay/BoardAtRest.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/bot/BotPlayfieldView.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/chips/ChipBaseView.h"

/// Every level that comes with the game, on a headless board.
class LevelContentTest : public ConfigTest {
protected:
    LevelContentTest() {
        LoadPackaged();
        GamePlayConst::SetTimeScale(0);
        // Ids are read from 1 upwards until one is missing, so a level after a gap would not be
        // tested.
        for (int id = 1; const auto level = Game::Static->Levels->Get(id); ++id) levels.push_back(level);
        // Messages from loading are dropped, so the bot test counts only those that come from
        // playing.
        log->lines.clear();
    }

    void Start(const LevelData& level, int moves) {
        if (board) board->Owner()->DestroyNow();
        const auto copy = level.Clone();
        copy->TimeLevel = false;
        board = Object::New("Board")->Add<BotPlayfieldView>();
        board->StartGame(Make<GameStats>(copy, LevelStart{.moves = moves, .isTest = true}));
    }

    bool BotWins(const LevelData& level) {
        // The bot gets 40 moves whatever the level grants, and the board is checked for faults
        // before each of its moves.
        Start(level, 40);
        const auto bot = Make<GameBot>(board);
        while (board->Stats()->Result == GameResult::UNDEFINED) {
            EXPECT_EQ(FaultsAtRest(*board), "");
            bot->UserMove();
            Engine::RunFrames(3);
        }
        return board->Stats()->Result == GameResult::WIN;
    }

    std::vector<Keep<LevelData>> levels;
    Ref<PlayfieldView> board;
};

TEST_F(LevelContentTest, TheBotWinsEachOne) {
    for (const auto& level : levels) {
        SCOPED_TRACE("level " + std::to_string(level->Id));
        // Five lost games leave attempts at 6, which fails the check below.
        int attempts = 1;
        while (attempts <= 5 && !BotWins(*level)) ++attempts;
        EXPECT_LE(attempts, 5);
    }
    EXPECT_EQ(log->Count(LogKind::Warning) + log->Count(LogKind::Error) + log->Count(LogKind::Exception), 0);
}

TEST_F(LevelContentTest, ASnapshotOfAFreshBoardIsItsLevel) {
    for (const auto& level : levels) {
        Start(*level, 1);
        const auto snapshot = board->CreateNewLevelDataFromProgress();
        for (int index = 0; const LevelGridSmart* section = level->GetGridSmartData(index); ++index)
            for (int place = 0; place < section->Width * section->Height; ++place) {
                // Places run row by row: at width 5, place 7 is x 2, y 1.
                const int x = place % section->Width, y = place / section->Width;
                const CellDataPtr written = section->GetCell(x, y), seen = snapshot->GetCell(x, y, index);
                ASSERT_EQ(!written, !seen);
                for (std::size_t i = 0; written && i <= CellData::CELL_TYPE; ++i) {
                    const int wanted = written->GetParam(i), got = seen->GetParam(i);
                    // A written 0 leaves the chip open, so the board may hold any colour there,
                    // and a written NO_CHIP may come back as 0. This leniency covers CHIP_ID
                    // alone; other numbers must match exactly.
                    const bool isLeftOpen = wanted == 0
                                                ? ChipTypeUtils::IsColor(got)
                                                : wanted == static_cast<int>(ChipType::NO_CHIP) && !got;
                    if (i == CellData::CHIP_ID && isLeftOpen) continue;
                    EXPECT_EQ(got, wanted)
                        << "level " << level->Id << ", cell " << x << ", " << y << ", number " << i;
                }
            }
    }
}

TEST_F(LevelContentTest, EveryKindOfGoalIsAskedForAndDrawsPropellers) {
    for (const ChipType kind : ChipTypeUtils::ChipGoalType) {
        SCOPED_TRACE(EnumText(kind));
        EXPECT_TRUE(std::ranges::any_of(levels, [=](const auto& level) { return level->HasGoal(kind); }))
            << "No level asks for it";
        if (kind == ChipType::HIDDEN_OBJECT) continue; // the rice over it is what they fly to
        EXPECT_GT(ChipBaseView::ReadPropellerWeight(kind, "1"), 0);
    }
}

TEST_F(LevelContentTest, EveryBombHasItsBooster) {
    using enum ChipType;
    // The vertical bomb is left out because it shares the item of the horizontal one, whose chip
    // type is HORIZONTAL_BOMB.
    for (const ChipType bomb : {HORIZONTAL_BOMB, PROPELLER, TNT, LIGHTBALL})
        EXPECT_EQ(CorrespondingItem(bomb)->ChipType(), bomb);
    EXPECT_EQ(CorrespondingItem(VERTICAL_BOMB), CorrespondingItem(HORIZONTAL_BOMB));
    EXPECT_EQ(CorrespondingItem(PROPELLER_WITH_TNT), nullptr);
}
