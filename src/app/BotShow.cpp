/*
 * Plays one level from its start to its end without a display. Progress goes to the standard
 * output, and pictures taken at even intervals are gathered in a strip, which is written as one
 * PNG after the return to the menu.
 */
#include "app/BotShow.h"

#include "app/PictureStrip.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "engine/data/Files.h"
#include "engine/draw/Bitmap.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <iostream>

namespace {
constexpr int Pictures = 10; ///< approximate number of pictures of the level
constexpr double SecondsAfterTheEnd = 2;
} // namespace

void BotShow::Run(int level, const std::string& pictureFile) {
    Hand hand;
    PictureStrip strip;
    hand.StartAt(level);
    if (level > 1) Hand::ReachMenu();
    Hand::EnterLevel();
    // Kept here because the play field may be gone when the loop ends, while the result is still
    // to be printed.
    const Keep<GameStats> stats = Game::PlayField->Stats();
    std::cout << "There is no display: the bot plays level " << stats->LevelId() << ", with " << stats->Moves
              << " moves for " << BotGameStats::GoalsLeft(*stats) << ".\n";

    // With 25 moves this is 1 + 2 = 3, so a full game gives 9 pictures, before moves 0, 3 and so
    // on to 24. The 1 prevents a division by zero in levels of fewer than 10 moves.
    const int movesPerPicture = 1 + stats->Moves / Pictures;
    for (int move = 0; Game::PlayField && !Game::PlayField->IsFinished(); ++move) {
        if (move % movesPerPicture == 0) strip.Add();
        if (move % 5 == 0 && move > 0)
            std::cout << "After move " << move << ": " << BotGameStats::GoalsLeft(*stats) << " left.\n";
        Hand::Move();
    }
    std::cout << (stats->IsWin() ? "Won.\n" : "Lost: " + BotGameStats::GoalsLeft(*stats) + " left.\n");
    Hand::WaitUntil("the level's end", [] { return !Game::PlayField || Hand::ReadyWindow(); }, 180);
    Hand::Wait(SecondsAfterTheEnd);
    strip.Add();
    Hand::ReachMenu();
    strip.Add();
    Files::WriteBytes(pictureFile, strip.Whole()->EncodePng());
    std::cout << "Pictures of it are in " << pictureFile << "\n";
}
