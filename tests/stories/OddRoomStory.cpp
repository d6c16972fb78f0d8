/*
 * Feeds the rooms of eight contests with unusual score tables and checks that the game comes to
 * rest after each one. Join brings the player into a room, then every oddity is applied to a copy
 * of the usual scores and told to the room through Tell. The odd table arrives once while the menu
 * is up and, if the window opens, again beneath it, after the usual scores have been put back.
 */
#include "stories/StoryTest.h"

#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "ui/framework/windows/WindowsController.h"

namespace {
using Scores = OrderedMap<std::string, int>;

/// What a server may say of a room, and the stand-in never does.
const struct {
    const char* name;
    void (*make)(Scores&);
} Oddities[] = {
    {"a tie",
     [](Scores& scores) {
         for (auto& [uid, score] : scores) score = 1;
     }},
    {"strangers", [](Scores& scores) { scores["nobody"] = scores["nobody else"] = 2; }},
    {"scores below nothing",
     [](Scores& scores) {
         for (auto& [uid, score] : scores) score = -3;
     }},
    {"without the player", [](Scores& scores) { scores.Remove(CurrentUid()); }},
    {"alone", [](Scores& scores) { scores = {{CurrentUid(), 1}}; }},
    {"empty", [](Scores& scores) { scores = {}; }},
    {"all rivals far beyond the goal",
     [](Scores& scores) {
         for (auto& [uid, score] : scores) score = uid == CurrentUid() ? 0 : 2'000'000'000;
     }},
};

struct Contest {
    std::string type;
    const char* opener;
};

class OddRoom : public StoryTest, public testing::WithParamInterface<Contest> {
protected:
    void Join() {
        const std::string& type = GetParam().type;
        type == "royal" ? hand.SkipToEnd() : hand.SkipTo(29);
        // The weekly contest has no run to wait for here: its room is entered by opening the
        // ratings and waiting until the contest is inited, so both Competitor calls are left out
        // for it.
        if (type != "weekly") Competitor::WaitForRun(hand, type);
        hand.Start();
        hand.ReachMenu();
        if (type != "weekly") return Competitor::Join(type);
        hand.Tap("RatingsButton");
        hand.WaitUntil("the room", [] { return GlobalContests::Weekly()->IsInited(); });
        hand.ReachMenu();
    }
    /// Null for the league, which is no event.
    static UserRoomEvent* Event() {
        if (GetParam().type == "royal") return nullptr;
        if (GetParam().type == "weekly") return GlobalContests::Weekly();
        if (GetParam().type == "king") return Game::Global->Cups->HasActiveCup();
        return GlobalRaces::CurrentRace();
    }
    static EventRatingData& Rating() {
        return (Event() ? Event()->Room : GlobalLeagues::Joined()->Room).RatingData;
    }
    // The scores go in first because the rank is worked out on what the room then holds, and the
    // event is raised last so that listeners find both in place. The league has no event to raise.
    static void Tell(const Scores& scores) {
        Rating().UsersScores = scores;
        Rating().CalculateRank();
        if (Event()) Event()->Updated.Raise();
    }
};
} // namespace

TEST_P(OddRoom, IsShownWhetherItComesBeforeTheWindowOrUnderIt) {
    Join();
    // A copy, since Tell overwrites the room's own table and a reference would turn odd with it.
    const Scores usual = Rating().UsersScores;
    for (const auto& [name, make] : Oddities) {
        SCOPED_TRACE(name);
        Scores odd = usual;
        make(odd);
        Tell(odd);
        hand.Tap(GetParam().opener);
        hand.Wait(3);
        for (const Scores& scores : {usual, odd}) {
            // With no window open there is nothing to update beneath; the weekly room is told
            // regardless of CurrentScreen.
            if (!Game::Windows->CurrentScreen.Get() && GetParam().type != "weekly") break;
            Tell(scores);
            hand.Wait(3);
        }
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
    }
}

INSTANTIATE_TEST_SUITE_P(
    , OddRoom,
    testing::Values(Contest{"delivery", "RaceDeliveryIcon/Button"}, Contest{"tip", "RaceTipIcon/Button"},
                    Contest{"mouse", "RaceMouseIcon/Button"}, Contest{"midnight", "RaceMidnightIcon/Button"},
                    Contest{"picnic", "RacePicnicIcon/Button"}, Contest{"king", "RoyalCupIcon/Button"},
                    Contest{"royal", "ButtonRoyalLeague"}, Contest{"weekly", "RatingsButton"}),
    [](const auto& row) { return row.param.type; });
