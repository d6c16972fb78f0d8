#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/Game.h"
#include "devtools/DebugPanel.h"
#include "profile/UserData.h"
#include "stories/StoryTest.h"

using WholeGameStory = StoryTest;

/// Lessons are played, the rest of each level is given; everything around the levels comes as it does for
/// anybody who plays every few hours.
TEST_F(WholeGameStory, FromTheFirstStartToTheLastLevel) {
    hand.Start();
    const int last = static_cast<int>(Game::Static->Levels->Count());
    for (int level = 1; level <= last; ++level) {
        SCOPED_TRACE("level " + std::to_string(level));
        ASSERT_EQ(Game::User->Level(), level);
        if (level > 1 && !Hand::Sees("BtnPlay")) Hand::Tap("MainButton");
        Hand::EnterLevel();
        DebugPanel::WinLevel();
        Hand::WaitUntil("the level's end", [] { return !Game::PlayField || Hand::ReadyWindow(); }, 180);
        Hand::ReachMenu();
        ASSERT_TRUE(IsAtRest());
        if (level % 3 != 0) continue;
        hand.LeaveFor(Hand::Hours(7));
        hand.WaitUntilEntered();
        Hand::ReachMenu();
    }
}
