/*
 * Checks what the server tells a player about rating the game, and what others see on a player's
 * card. Journal records go straight into `HearJournal`, and cards are built from accounts or
 * invented players, so no device takes part.
 */
#include "standin/StandInTest.h"

#include "config/items/Items.h"
#include "standin/InventedPlayers.h"
#include "standin/StandInRules.h"

using ReviewTest = StandInTest;

TEST_F(ReviewTest, IsAskedForOnceAfterAPlaceIsFinished) {
    StandInAccount& account = server->Accounts.Create();
    // Each call is a fresh answer to a single record; what carries over between calls is the
    // account, so the order of the expectations below is part of the test.
    const auto isAskedAfter = [&](const char* record) {
        StandInCall call{*server.Get(), account, GameTime::Now()};
        BaseApiResponse answer;
        server->HearJournal(call, {Json::Parse(record)}, answer);
        return answer.User && answer.User->ShowRateUsOnNextWin.value_or(false);
    };
    const char* level = R"({"req": {"action": "lvlend"}})";
    EXPECT_FALSE(isAskedAfter(level));
    EXPECT_TRUE(isAskedAfter(R"({"req": {"action": "loc_advance"}})"));
    EXPECT_TRUE(isAskedAfter(level)) << "the game's wish holds for one level";
    EXPECT_FALSE(isAskedAfter(R"({"req": {"action": "fllogs", "act": "RateUs: call"}})"));
    EXPECT_FALSE(isAskedAfter(level));
}

using InventedPlayersTest = StandInTest;

TEST_F(InventedPlayersTest, SomeHaveGoldenNamesAndWhoHasWonAllLevelsWearsAHat) {
    int golden = 0;
    for (const InventedPlayer& player : InventedPlayer::All()) {
        const int last = server->Rules.LastLevel;
        for (const int level : {last, last + 40}) {
            const ServerUser card = player.Card(level, GameTime::Now(), server->Rules);
            EXPECT_EQ(card.GetLevelShow(), level);
            // At the last level the score is max(0, -1) = 0, and 40 levels later it is 39.
            EXPECT_EQ(card.RoyalScore.value_or(0), std::max(0, level - last - 1));
            golden += card.Info->GoldenNameTime.value_or(0) > GameTime::Now();
        }
    }
    EXPECT_GT(golden, 2);
    // Each player is counted at two levels, so this bound means that fewer than half of the cards
    // are golden.
    EXPECT_LT(golden, std::ssize(InventedPlayer::All()));
}

using CardTest = StandInTest;

TEST_F(CardTest, OthersSeeAGoldenNameAndFrameForAsLongAsTheyLast) {
    const auto& items = *server->Rules.Items;
    const int name = items.GoldenName()->Id, frame = items.Get("frame_gold")->Id;
    const std::string uid = server->Accounts.Create().Uid;
    // One round ends in a minute, the other ended a minute ago. The name's end is told either way,
    // but an expired frame becomes 0.
    for (const int left : {60, -60}) {
        StandInAccount& account = *server->Accounts.Find(uid);
        const std::int64_t end = StandInServer::Now() + left;
        account.FrameId = frame;
        ServerItems& owned = account.Profile.Make().Items.Make();
        owned[name] = owned[frame] = end;
        const Maybe<ServerUser> card = server->CardOf(uid);
        EXPECT_EQ(card->Info->GoldenNameTime, end);
        EXPECT_EQ(card->Info->AvatarFrameId, left > 0 ? frame : 0);
    }
}
