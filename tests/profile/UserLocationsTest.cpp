/*
 * Plays quests and places for a test player and checks what is open, what it costs and what is
 * paid. The places come from a small table put into Game::Static before the player is rebuilt, so
 * the expected numbers can be worked out from it. Server records reach the same UserLocations
 * through Receive, and Restart shows what was kept. The last test loads data of its own and builds
 * a separate UserLocations.
 */
#include "PlayerTest.h"

#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"

using testing::ElementsAre;

namespace {
class UserLocationsTest : public PlayerTest {
protected:
    static std::vector<int> Ids(const std::vector<UserQuest*>& quests) {
        std::vector<int> ids;
        for (const UserQuest* quest : quests) ids.push_back(quest->Id());
        return ids;
    }

    /// Places of the test's own, in place of the packaged ones.
    UserLocations& Build() {
        // Quest 101 opens 102 and 103, 102 opens 104, and 105 waits for both 103 and 104. The
        // places cost 6, 3 and 2 stars. Both tables are set before Restart, so that the places
        // returned are built from them.
        Game::Static->Quests = Make<LocationQuests>(ReadJson<LocationQuests::Map>(R"({
            "101":{"id":101,"stars":1},"102":{"id":102,"stars":1,"prev":[101]},"103":{"id":103,"stars":1,"prev":[101]},
            "104":{"id":104,"stars":1,"prev":[102]},"105":{"id":105,"stars":2,"prev":[103,104]},
            "201":{"id":201,"stars":1},"202":{"id":202,"stars":2,"prev":[201]},"301":{"id":301,"stars":2}})"));
        Game::Static->Locations = Make<Locations>(ReadJson<Locations::Map>(R"({
            "1":{"id":1,"quests":[101,102,103,104,105],"extra_rwrd":[{"id":1,"cnt":100}]},
            "2":{"id":2,"quests":[201,202],"extra_rwrd":[{"id":1,"cnt":20}]},"3":{"id":3,"quests":[301]}})"));
        Restart();
        return *User().Locations;
    }

    // Initialised after the PlayerTest part and before the test body, so Build needs the player to
    // be usable by then.
    UserLocations& locations = Build();
};
} // namespace

TEST_F(UserLocationsTest, AQuestCostsItsStarsAndOpensThoseBehindIt) {
    UserLocation& place = *locations.Current;
    // The lists and starsToGo describe the state after each step: finishing 102 leaves 6 - 1 - 1 =
    // 4 stars to pay.
    const struct {
        int quest;
        std::vector<int> available;
        int starsToGo;
    } steps[] = {{101, {102, 103}, 5}, {102, {103, 104}, 4}, {104, {103}, 3}, {103, {105}, 2}, {105, {}, 0}};
    EXPECT_TRUE(place.FinishQuest(place.GetQuestById(101)).IsRejected());
    EXPECT_EQ(place.GetLocationProgress(true), 0);
    // Exactly the price of the place, so the stars held and the stars still needed fall together.
    Give(Stars, 6);
    for (const auto& step : steps) {
        UserQuest* quest = place.GetQuestById(step.quest);
        // Asked before the quest is finished, so it is true just for 105, whose step leaves
        // nothing to pay.
        EXPECT_EQ(Game::Checks->IsLastLocationQuest(quest), step.starsToGo == 0);
        EXPECT_FALSE(place.CanAdvance());
        ASSERT_TRUE(place.FinishQuest(quest).IsResolved());
        place.MaskOpenedQuests(quest);
        EXPECT_EQ(Ids(place.GetAvailableQuests()), step.available);
        EXPECT_EQ(std::pair(place.GetNeedStarsToFinish(), Count(Stars)),
                  std::pair(step.starsToGo, step.starsToGo));
        for (const UserQuest* open : place.GetAvailableQuests()) EXPECT_TRUE(open->NeedToShowAsNewOnce);
    }
    EXPECT_FLOAT_EQ(place.GetLocationProgress(true), 0.8f);
    ASSERT_FALSE(place.Reward.empty());
    for (const ItemCount& reward : place.Reward)
        EXPECT_EQ(Count(reward.ItemId), Profile().GetItems().Get(reward.ItemId));

    place.AdvanceLocation(false);
    Restart();
    EXPECT_EQ(User().Locations->Current->Id(), 2);
    EXPECT_TRUE(User().Locations->GetById(1)->IsFinished);
}

TEST_F(UserLocationsTest, PlacesAreFinishedSilentlyAsFarAsTheStarsReach) {
    Give(Stars, locations.All[0]->GetNeedStarsToFinish() + locations.All[1]->GetNeedStarsToFinish() + 1);
    const auto ending = locations.TryEndAllLocationsSilent();
    ASSERT_TRUE(ending.IsResolved());
    // Places 1 and 2 take 6 + 3 of the 10 stars, and the one left cannot pay for place 3, which
    // costs 2.
    EXPECT_EQ(std::pair(locations.Current->Id(), Count(Stars)), std::pair(3, 1));
    // Finds the first entry of coins, so the coins gained in both places must be summed in that
    // one.
    const auto coins = std::ranges::find(ending.Get(), Coins, &ItemCount::ItemId);
    ASSERT_NE(coins, ending.Get().end());
    EXPECT_EQ(Count(Coins), 500 + coins->Count);
}

TEST_F(UserLocationsTest, ARefusedQuestEndsTheSilentRun) {
    Receive(R"({"user":{"items":{"2":50}}})"); // the saved profile knows nothing of them
    EXPECT_TRUE(locations.TryEndAllLocationsSilent().IsRejected());
    // A single request: the run must stop at the first refusal and not go on to another quest.
    EXPECT_EQ(server->Sent(), "quest_end");
}

TEST_F(UserLocationsTest, RecordsOnlyAddAndAnUnknownPlaceChangesNothing) {
    Receive(R"({"user":{"locations":{"current":2,"locs":{"2":{"q":[201]}}}}})");
    Receive(R"({"user":{"locations":{"current":999,"locs":{"2":{"q":[7,202]},"999":{}}}}})");
    EXPECT_EQ(locations.Current->Id(), 2);
    // 201 comes from the first record and 202 from the second, while 7 is skipped. Quests are
    // counted, not stars, which would make 3.
    EXPECT_EQ(locations.Current->GetLocationProgressInt(), 2);
    EXPECT_TRUE(log->Has("quest id=7 not found!"));
}

TEST_F(UserLocationsTest, QuestsAreListedAndOrdered) {
    Load(
        R"({"locations":{"1":{"id":1,"quests":[5,3,4]},"2":{"id":2,"quests":[1,2,3,5,6,7]},"3":{"id":3,"quests":[8,9]}},
        "quests":{"1":{"id":1},"2":{"id":2},"3":{"id":3},"4":{"id":4,"prev":[5]},"5":{"id":5},"6":{"id":6},"7":{"id":7},
                  "8":{"id":8,"prev":[9]},"9":{"id":9,"prev":[8]}}})");
    const auto places = Make<UserLocations>();
    // Ordered by id, except that a quest follows the one it waits for: 4 comes after 5.
    EXPECT_THAT(Ids(places->All[0]->GetLocationQuestsInOrder()), ElementsAre(3, 5, 4));
    // 8 and 9 wait for each other, and both must still be listed.
    EXPECT_THAT(Ids(places->All[2]->GetLocationQuestsInOrder()), ElementsAre(8, 9));
    for (const int id : {2, 7}) {
        UserQuest* quest = places->All[1]->GetQuestById(id);
        quest->IsFinished = quest->NeedToShowAsFinishedOnce = true;
    }
    // 2 and 7 carry the same marks, yet the expected list ends after five entries, without 7.
    EXPECT_THAT(Ids(places->All[1]->GetAvailableQuestsSorted()), ElementsAre(1, 2, 3, 5, 6));
}
