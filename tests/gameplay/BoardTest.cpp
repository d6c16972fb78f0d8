/*
 * Drives one small board for the tests. Play replaces the board and starts a level, Swap and Tap
 * act for the player and then let Settle run frames until the board rests, and Text reads the
 * result back as letters.
 */
#include "gameplay/BoardTest.h"

#include "gameplay/chips/ChipBaseView.h"

namespace {
constexpr int MaxFrames = 60 * 60;
constexpr int RestFrames = 40; ///< a level looks twice a second whether its board rests
} // namespace

PlayfieldView& BoardTest::Play(Keep<LevelData> level, const LevelStart& start) {
    if (board) board->Owner()->DestroyNow();
    board = Object::New("Board")->Add<PlayfieldView>();
    LevelStart attempt = start;
    attempt.isTest = !withFinale;
    board->StartGame(Make<GameStats>(std::move(level), attempt));
    return *board;
}

void BoardTest::Settle() {
    if (GamePlayConst::IsHeadless()) GameBot(board).Tick();
    int restingFrames = 0;
    for (int frames = 0; restingFrames < RestFrames; ++frames) {
        Engine::Frame();
        // The resting frames must follow each other: one busy frame sets the count back to 0.
        restingFrames = board->IsAllActionsComplete() ? restingFrames + 1 : 0;
        if (frames < MaxFrames) continue;
        ADD_FAILURE() << "The board never rests. " << board->DescribeRunningActions();
        return;
    }
}

bool BoardTest::Swap(Vector2Int from, Vector2Int to) {
    const Promise<> swap = board->PlayerSwap(Grid().GetCell(from), Grid().GetCell(to));
    Settle();
    // Asked only after Settle, as the swap may need frames before its promise resolves.
    return swap.IsResolved();
}

void BoardTest::Tap(Vector2Int cell) {
    board->PlayerTap(Grid().GetCell(cell));
    Settle();
}

Rows BoardTest::Text() const {
    Rows rows;
    // The top row comes first, as in the rows a test writes: with a height of 3, y runs 2, 1, 0.
    for (int y = Grid().Height() - 1; y >= 0; --y) {
        std::string& row = rows.emplace_back();
        for (int x = 0; x < Grid().Width(); ++x) {
            const CellView& cell = *Grid().GetCell({x, y});
            char letter = cell.IsEmpty() ? '#' : '.';
            if (const ChipBaseView* chip = cell.Chip()) letter = BoardText::LetterOf(chip->Type());
            row += letter;
        }
    }
    return rows;
}
