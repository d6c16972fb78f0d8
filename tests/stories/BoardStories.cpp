#include "stories/StoryTest.h"

#include "engine/scene/Scene.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/ParticlesView.h"

using BoardStory = StoryTest;

TEST_F(BoardStory, EachSwipeCostsOneMoveAndItsEffectsClearThemselvesAway) {
    hand.Start();
    hand.EnterLevel();
    const Keep<GameStats> stats = Game::PlayField->Stats();
    for (int i = 0; i < 3; ++i) {
        const int moves = stats->Moves;
        hand.Move();
        ASSERT_EQ(stats->Moves, moves - 1);
    }
    hand.Wait(3);
    EXPECT_TRUE(Scene::All<ParticlesView>().empty());
}
