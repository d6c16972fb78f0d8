/*
 * Builds a whole playfield from a board written as text, in front of a background picture, and
 * registers it as a moment under a name.
 */
#include "devtools/BoardText.h"
#include "engine/core/Random.h"
#include "engine/data/Template.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Moment.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

namespace {
PlayfieldView* Play(const BoardText& board) {
    // Seeded before the level is made, so that the random choices that follow can be repeated from
    // run to run.
    Random::Seed(7);
    Object::New("Back")->Add<SpriteRenderer>()->picture = Picture::Load("locations/level_back");
    auto* playfield = Template("Level/Playfield").Make<PlayfieldView>();
    playfield->StartGame(Make<GameStats>(board.MakeLevel()));
    return playfield;
}

const Moment whole("Board/Whole", [] {
    Play({.rows = {"##BGRYP##", "#PBYGRYB#", "GRPYBPGRY", "YPGRGBYPR", "BGR#*#PGB", "RYB-@|GYP", "PRYB+YRBG",
                   "#GPRYGBP#", "##YBPRG##"},
          .goals = {{3, 20}}});
});
} // namespace
