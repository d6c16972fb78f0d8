/*
 * Plays through closed windows that offer more moves and checks at which levels an advert is still
 * offered there. Each check works on a fresh clone of the level's data, so whatever carries over
 * from one attempt to the next lives in the player's profile and the settings. The settings are
 * set in each test before the first call.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelsData.h"
#include "gameplay/level/GameStats.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "ui/windows/level/moves/TryAgainAdvertRules.h"

namespace {
using WayOut = TryAgainAdvertRules::WayOut;

class AdvertsForMoves : public PlayerTest {
protected:
    static Keep<GameStats> Attempt(int level) {
        return Make<GameStats>(Game::Static->Levels->Get(level)->Clone());
    }
    static bool IsAllowed(int level) { return TryAgainAdvertRules::AllowsAdvert(*Attempt(level)); }
    static void Close(int level, WayOut way, int step = 0) {
        TryAgainAdvertRules::CheckClosedPositive(*Attempt(level), way, step);
    }

    static void TurnOffAfterTwoPurchases() {
        Game::Settings->BUY_MOVES_TURN_OFF_AD_LEVEL = 10;
        Game::Settings->BUY_MOVES_TURN_OFF_AD_COUNT = 2;
    }
};
} // namespace

// Only the purchase at level 5 counts at first: giving up at step 1, an advert, and a purchase
// above level 10 change nothing. The one at level 7 is the second, so adverts stop up to and
// including level 10 and return at 11.
TEST_F(AdvertsForMoves, NewcomersWhoKeepBuyingSeeNoneUpToALevel) {
    TurnOffAfterTwoPurchases();
    Close(5, WayOut::Bought);
    Close(5, WayOut::GaveUp, 1);
    Close(6, WayOut::Advert);
    Close(11, WayOut::Bought);
    EXPECT_TRUE(IsAllowed(7));

    Close(7, WayOut::Bought);
    EXPECT_FALSE(IsAllowed(10));
    EXPECT_TRUE(IsAllowed(11));
    EXPECT_EQ(Game::User->Settings->TryAgainBoughtStopCheckingLevel, 7);
}

TEST_F(AdvertsForMoves, WhoOnceGivesUpWithoutBuyingKeepsThem) {
    TurnOffAfterTwoPurchases();
    // Giving up at step 0, unlike step 1 above, outweighs both later purchases.
    Close(5, WayOut::GaveUp);
    Close(6, WayOut::Bought);
    Close(7, WayOut::Bought);
    EXPECT_TRUE(IsAllowed(8));
}

TEST_F(AdvertsForMoves, WhereRationedTheyComeForAWhileAfterThePlayerWasShortOfCoins) {
    Game::Settings->BUY_MOVES_NEW_LOGIC_TIME = -1;
    Game::Settings->BUY_MOVES_NEW_LOGIC_MAX_LEVEL = 20;
    Game::Settings->BUY_MOVES_NEW_LOGIC_TRY_COUNT = 2;
    Game::Settings->BUY_MOVES_NEW_LOGIC_AD_TIME = 600;
    for (int window = 0; window < 3; ++window) EXPECT_FALSE(IsAllowed(5));
    EXPECT_TRUE(IsAllowed(21));

    Game::User->Items->Set(1, 0);
    // Asking is not free of effects: with a try count of 2, two calls are refused and the third is
    // allowed. After 602 seconds, past the limit of 600, refusal returns.
    EXPECT_FALSE(IsAllowed(5));
    EXPECT_FALSE(IsAllowed(5));
    EXPECT_TRUE(IsAllowed(5));
    Pass(602);
    EXPECT_FALSE(IsAllowed(5));
}
