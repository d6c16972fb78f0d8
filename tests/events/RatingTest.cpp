/*
 * Checks how pages of the team and player ratings are joined into one list, and when a contest
 * calls for attention. Answer wraps a table as the server would send it, and Listed turns the
 * result into short text such as "6@1 5@2", an id and its place. Pages build on those before them
 * until a first page starts the list over, so the order of the calls is part of each test.
 */
#include "PlayerTest.h"

#include "events/ratings/GlobalContests.h"
#include "events/ratings/GlobalRating.h"
#include "foundation/Format.h"

namespace {
class RatingTest : public PlayerTest {
protected:
    static GlobalRating& Rating() { return *Game::Global->Rating.Get(); }
    static std::string Answer(const std::string& table) { return R"({"global":{"rating":{)" + table + "}}}"; }

    static std::string Listed(const GlobalRating::TeamPages::Entries& teams) {
        std::string text;
        for (const auto& team : teams) text += Format("{}@{} ", team->Id, team->Place);
        return text;
    }
    static std::string Listed(const GlobalRating::UserPages::Entries& users) {
        std::string text;
        for (const auto& user : users) text += Format("{}@{} ", user->Info->Uid, user->Place);
        return text;
    }
    // The uid is written both as the key and inside the info; Listed reads the one in the info.
    static std::string Player(const std::string& uid, int place) {
        return '"' + uid + R"(":{"info":{"uid":")" + uid + R"("},"place":)" + std::to_string(place) + "}";
    }
};
} // namespace

TEST_F(RatingTest, ATeamKeepsItsPlaceUntilAFirstPageComes) {
    const auto page = [](const std::string& body) { Receive(Answer(R"("cmmnt_world":{)" + body + "}")); };
    // The keys "a" and "b" return on the next page for other places, so a team is known by its id
    // and not by its key. Team 5 comes again with place 51 and keeps its 2.
    page(R"("from":1,"data":{"a":{"id":5,"place":2},"b":{"id":6,"place":1}})");
    page(R"("from":51,"data":{"a":{"id":5,"place":51},"b":{"id":7,"place":52}})");
    EXPECT_EQ(Listed(Rating().CommunityByRating(true)), "6@1 5@2 7@52 ");
    // Only what the last page added is new: team 7, and not team 5, which was listed already.
    EXPECT_EQ(Listed(Rating().NewCommunityByRating(true)), "7@52 ");
    // The pages went to the world table, so the other list stays empty.
    EXPECT_EQ(Listed(Rating().CommunityByRating(false)), "");

    page(R"("from":1,"data":{"a":{"id":7,"place":1}})");
    EXPECT_EQ(Listed(Rating().CommunityByRating(true)), "7@1 ");
}

TEST_F(RatingTest, APlayerMovesWithALaterPageAndOnlyAnAnsweredFirstPageBeginsAnew) {
    // This answer does not say where it begins, so the page is known from the request alone.
    // Players differ from teams: 21 moves from place 1 to 52 when the later page says so.
    const auto page = [&](int from, const std::string& players) {
        server->Answers["getrating"] = Answer(R"("users_country":{"data":{)" + players + "}}");
        Rating().GetData(false, false, from, from + 49);
    };
    page(1, Player("20", 2) + "," + Player("21", 1));
    page(51, Player("21", 52) + "," + Player("22", 51));
    EXPECT_EQ(Listed(Rating().UserByRating(false)), "20@2 22@51 21@52 ");
    EXPECT_EQ(Listed(Rating().NewUserByRating(false)), "22@51 ");

    server->Answers["getrating"] = R"({"error":"busy"})";
    // Asking for the first page must not clear the list yet. The request is refused, and the three
    // players are still there.
    EXPECT_TRUE(Rating().GetData(false, false, 1, 50).IsRejected());
    EXPECT_EQ(Rating().UserByRating(false).size(), 3u);

    page(1, Player("22", 1));
    EXPECT_EQ(Listed(Rating().UserByRating(false)), "22@1 ");
}

TEST_F(RatingTest, AContestEndsWithItsRoomAndWantsThePlayerOnlyToJoinAndToEnd) {
    Receive(R"({"global":{"contests":{"schedule":[{"id":3,"type":"weekly","stime":0,"etime":)" + In(1000) +
            "}]}}}");
    // The plain pointer is used through the rest of the test, so joining has to fill this same
    // object.
    const UserContestBase* contest = GlobalContests::Weekly();
    ASSERT_TRUE(contest);
    EXPECT_TRUE(contest->NeedShowNotification());

    // The room ends after 100 seconds and the run after 1000. The contest is complete at 100, and
    // the notification, silent since joining, returns. Being first does not by itself give a prize
    // to take.
    Receive(R"({"global":{"contests":{"weekly":{"id":1,"room":{"sc":{"7":2},"etm":)" + In(100) +
            R"(},"users":{"data":{"7":{}}}}}}})");
    EXPECT_FALSE(contest->NeedShowNotification());
    Pass(100);
    EXPECT_TRUE(contest->IsCompleted() && contest->NeedShowNotification());
    EXPECT_EQ(contest->Room.Place(), 1);
    EXPECT_FALSE(contest->CanTakeReward());
}
