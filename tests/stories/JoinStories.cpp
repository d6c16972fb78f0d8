/*
 * Joins an event while connected, ends the game, starts it again without a connection and checks
 * that the event is still there as it was and that a level won now adds points. The table gives a
 * way to join for each event, and the parameterised test takes every row through the same steps.
 * Points adds up the scores of all events, so that the test needn't know where one of them keeps
 * its own. The last story asks the same of the players in the weekly table.
 */
#include "stories/CompetitionStory.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/UserFireHunger.h"
#include "events/passes/GlobalPasses.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "net/IServiceProvider.h"
#include "net/operations/TeamOperations.h"
#include "net/records/BaseApiResponse.h"
#include "net/records/RaceKinds.h"
#include "profile/SendAndApply.h"
#include "standin/events/EventCalendar.h"

namespace {
void JoinTeam() {
    SendAndApply(CommunityEnterOperation(1));
    Hand::ReachMenu();
}

struct Joined {
    const char* type;
    void (*join)(const std::string& type);
    // Runs in the menu, before the event's run is waited for; by default it does nothing.
    void (*prepare)() = [] {};
};

const Joined Events[] = {
    {"delivery", &Competitor::Join},
    {"midnight", &Competitor::Join},
    {"tip", &Competitor::Join},
    {"picnic", &Competitor::Join},
    {"mouse", &Competitor::Join, &Hand::PlayLevel}, // which needs a bonus to begin with
    {"king", &Competitor::Join},
    {"royal", &Competitor::Join},
    {"weekly", [](const std::string&) { GlobalContests::Weekly()->StartEvent(); }},
    {"fire", [](const std::string&) { UserFireHunger::Current()->StartEvent(); }},
    {"caribbean", [](const std::string&) { Game::Global->Temples->Current()->StartEvent(); }},
    {"cafe", [](const std::string&) { GlobalPasses::CurrentCafe()->StartEvent(); }},
    {"chest", [](const std::string&) { UserEvents::CommunityEventTeamChest()->StartEvent(); }, &JoinTeam},
    {"battle", [](const std::string&) { UserEvents::CommunityEventTeamBattle()->StartEvent(); }, &JoinTeam},
};

/// In all events together, as the saved game has them.
int Points() {
    const ServerGlobalData& events = *Game::ServiceProvider->Data()->Global;
    const std::string uid = CurrentUid();
    int sum = 0;
    // An event without an entry or a room adds nothing, so one sum fits every row.
    const auto add = [&](const auto& event) {
        if (event && event->Room) sum += event->Room->UsersScores.Get(uid);
    };
    // RaceKinds holds pointers to members; the fold calls add for each race in turn.
    if (events.Races) std::apply([&](auto... kinds) { (add((*events.Races).*kinds), ...); }, RaceKinds);
    if (events.Cups) add(events.Cups->RoyalCup);
    if (events.Leagues) add(events.Leagues->LeagueData);
    if (events.Contests) add(events.Contests->Weekly);
    if (events.Hunger && events.Hunger->Fire) sum += events.Hunger->Fire->CurrentScore.value_or(0);
    if (events.Temples && events.Temples->Caribbean && events.Temples->Caribbean->LocalData)
        sum += events.Temples->Caribbean->LocalData->Picks;
    if (events.BattlePasses && events.BattlePasses->Cafe)
        sum += events.BattlePasses->Cafe->TotalCount.value_or(0);
    const ServerCommunityEvents* team = events.Community ? events.Community->Events.Get() : nullptr;
    if (team && team->TeamChestData) sum += team->TeamChestData->UsersScore.Get(uid);
    if (team && team->TeamBattleData) sum += team->TeamBattleData->CurrentCommunityUsersScore.Get(uid);
    return sum;
}

class JoinStory : public CompetitionStory, public testing::WithParamInterface<Joined> {};
} // namespace

INSTANTIATE_TEST_SUITE_P(Of, JoinStory, testing::ValuesIn(Events),
                         [](const auto& info) { return std::string(info.param.type); });

TEST_P(JoinStory, CountsWhatIsWonAfterAStartWithoutAConnection) {
    const Joined& event = GetParam();
    std::string(event.type) == "royal" ? hand.SkipToEnd() : hand.SkipTo(33);
    hand.Start();
    hand.ReachMenu();
    event.prepare();
    Competitor::WaitForRun(hand, event.type);
    hand.ReachMenu();
    hand.Wait(5);
    event.join(event.type);
    hand.Wait(1);
    // The whole text that would be sent is compared, so that a change in any field of it shows.
    const auto events = [] { return WriteJson(Game::ServiceProvider->Data()->Global->CloneToSend()); };
    const std::string joined = events();
    hand.SetOnline(false);
    hand.Kill();
    hand.Start();
    // Compared before the menu is reached, while nothing has been played since the start.
    EXPECT_EQ(events(), joined);
    hand.ReachMenu();
    const int before = Points();
    hand.PlayLevel();
    // The sum covers all events, so it is only asked to grow.
    EXPECT_GT(Points(), before);
}

TEST_F(CompetitionStory, TheRivalsOfTheWeekAreThereAfterAStartWithoutAConnection) {
    hand.StartAt(33);
    hand.ReachMenu();
    hand.Wait(5);
    GlobalContests::Weekly()->StartEvent();
    hand.Wait(1);
    // Asks Weekly() afresh at each call, as the game is restarted in between.
    const auto countPlayers = [] { return GlobalContests::Weekly()->Room.RatingData.GetUsers().size(); };
    const std::size_t players = countPlayers();
    // More than the player alone, or the equal counts at the end would say nothing of rivals.
    EXPECT_GT(players, 1u);
    hand.Kill();
    hand.Start(); // which reads the table anew
    hand.Wait(5);
    hand.SetOnline(false);
    hand.Kill();
    hand.Start();
    EXPECT_EQ(countPlayers(), players);
}
