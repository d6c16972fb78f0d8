/*
 * Puts a level on the screen directly: both public methods prepare the level data and leave the
 * rest to Start, which creates the playfield and switches the HUD.
 */
#include "devtools/moments/LevelMoment.h"

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/core/Random.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/hud/HUDController.h"

PlayfieldView& LevelMoment::Packaged(int level, const LevelStart& start) {
    PlayerMoment::AtLevel(level);
    // Plays a clone, so that the packaged level keeps its data.
    return Start(Game::Static->Levels->Get(level)->Clone(), start);
}

PlayfieldView& LevelMoment::Of(Keep<LevelData> level, const LevelStart& start) {
    constexpr int seasoned = 30;
    if (!Game::Static) PlayerMoment::AtLevel(seasoned);
    level->Id = 0; // a level without a number has no lesson
    return Start(std::move(level), start);
}

PlayfieldView& LevelMoment::Start(Keep<LevelData> level, const LevelStart& start) {
    // Seeds before the playfield exists, so the board draws the same numbers each time.
    Random::Seed(7);
    Game::PlayField = Template("Level/Playfield").Make<PlayfieldView>();
    Game::PlayField->StartGame(Make<GameStats>(level, start));
    Game::CurrentLevelReactive = level;
    Game::HUD->SetGame();
    return *Game::PlayField;
}
