#include "app/BotShow.h"

#include "app/PictureStrip.h"
#include "devtools/GameBot.h"
#include "engine/data/EnumText.h"
#include "engine/data/Files.h"
#include "engine/draw/Bitmap.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "flow/LevelSequence.h"
#include "gameplay/level/PlayfieldView.h"

#include <iostream>

namespace {
constexpr int Pictures = 12; ///< about
constexpr double SecondsAfterTheEnd = 2;
constexpr int FramesIntoMove = 24; ///< chips fly by then
constexpr int MostFrames = 60 * 600;

std::string GoalsLeft(const GameStats& stats) {
    std::string text;
    for (const auto& goal : stats.Goals())
        text +=
            (text.empty() ? "" : ", ") + std::to_string(goal->CountLeft()) + " " + EnumText(goal->ChipType);
    return text;
}
} // namespace

void BotShow::Run(const std::string& pictureFile) {
    const auto* sequence = Scene::First<LevelSequence>();
    while (!sequence->Playfield()) Engine::Frame();
    Engine::RunSeconds(1);
    const Keep<GameStats> stats = sequence->Playfield()->Stats();
    std::cout << "There is no display: the bot plays level " << stats->LevelId() << ", with " << stats->Moves
              << " moves for " << GoalsLeft(*stats) << ".\n";

    PictureStrip strip;
    strip.Add();
    const int movesPerPicture = 1 + stats->Moves / (Pictures - 1);
    int movesTold = 0, untilPicture = 0;
    const auto bot = Make<GameBot>(sequence->Playfield());
    bot->Play();
    for (int frame = 0; stats->Result == GameResult::UNDEFINED && frame < MostFrames; ++frame) {
        Engine::Frame();
        if (stats->MovesSpent() > movesTold) {
            movesTold = stats->MovesSpent();
            if (movesTold % movesPerPicture == 0) untilPicture = FramesIntoMove;
            if (movesTold % 5 == 0)
                std::cout << "After move " << movesTold << ": " << GoalsLeft(*stats) << " left.\n";
        }
        if (untilPicture > 0 && --untilPicture == 0) strip.Add();
    }
    Engine::RunSeconds(SecondsAfterTheEnd);
    strip.Add();
    if (stats->Result == GameResult::WIN)
        std::cout << "Won, with " << stats->Moves << " moves to spare.\n";
    else
        std::cout << "Lost: " << GoalsLeft(*stats) << " left.\n";
    Files::WriteBytes(pictureFile, strip.Whole()->EncodePng());
    std::cout << "Pictures of it are in " << pictureFile << "\n";
}
