/*
 * Plays a level to its finale three times, once watching and twice tapping it away, and compares
 * the gains. Win() does one such run with a new player and the same moves, so only the tap
 * differs. Both groups of levels feed the same test.
 */
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "devtools/DebugPanel.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferCollect.h"
#include "profile/UserData.h"
#include "ui/windows/level/win/WinLevelScreen.h"

namespace {
class FinaleStory : public StoryTest, public testing::WithParamInterface<int> {
protected:
    struct Gains {
        int chips, coins;
    };
    /// The player makes the same moves each time, and taps so many seconds after the finale allows it, if at
    /// all.
    static Gains Win(std::optional<double> tapAfter) {
        Hand player;
        player.StartAt(GetParam());
        player.ReachMenu();
        player.Offer("collect");
        // Read before the level is entered, so the result holds only what the level brought: 500
        // before and 620 after give 120.
        const int coins = Saved(Item::MONEY1);
        player.EnterLevel();
        for (int move = 0; move < 3; ++move) player.Move();
        DebugPanel::WinLevel();
        // This asks whether a time was given, not whether it is above zero: 0.0 taps as soon as
        // the finale allows it, and only an empty value watches to the end.
        if (tapAfter) {
            player.WaitUntil("the finale's bombs", [] { return Hand::Sees("TapToContinue"); });
            player.Wait(*tapAfter);
            player.TapAt();
        }
        player.WaitFor<WinLevelScreen>(90);
        return {Game::User->Offers->GetByType<UserOfferCollectBase>()->Count, Saved(Item::MONEY1) - coins};
    }
};
constexpr int Levels[] = {15, 27, 60}, AgainstTheClock[] = {38, 54};
INSTANTIATE_TEST_SUITE_P(Levels, FinaleStory, testing::ValuesIn(Levels), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(AgainstTheClock, FinaleStory, testing::ValuesIn(AgainstTheClock),
                         testing::PrintToStringParamName());
} // namespace

TEST_P(FinaleStory, BringsAPlayerWhoWatchesTheSameChipsAndNoFewerCoins) {
    const Gains watched = Win({});
    EXPECT_GT(watched.chips, 0);
    for (const double tapAfter : {0.0, 4.0}) {
        const Gains skipped = Win(tapAfter);
        EXPECT_EQ(watched.chips, skipped.chips);
        EXPECT_GE(watched.coins, skipped.coins) << "what falls in may make a bomb, which pays, too";
    }
}
