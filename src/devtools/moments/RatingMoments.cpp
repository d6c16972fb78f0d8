// Prepared states of the game (see `Moment`) that show the ratings' tab, the weekly contest and the events of
// teams.
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/time/Clock.h"
#include "engine/ui/Moment.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEvent.h"
#include "events/teams/UserEvents.h"
#include "profile/UserSettings.h"
#include "profile/UserWinBonusData.h"
#include "social/teams/UserCommunity.h"
#include "standin/events/EventCalendar.h"
#include "standin/teams/TeamChanges.h"

namespace {
// The usual level for the contest and team moments; entries for lower levels pass their own
// number.
constexpr int RatingLevel = 27;

Hand& InRatings(int level, const char* tab = nullptr) {
    Hand& hand = PlayerMoment::AtLevel(level);
    // The server keeps its own account of the player, so its level is set too. This comes before
    // the tab is opened, so that the ratings are asked for with both sides in step.
    hand.Server().Accounts.Find(CurrentUid())->Level = level;
    Hand::Tap("RatingsButton");
    Hand::Wait(1);
    // Without a tab name, the view that opens by itself stays.
    if (tab) Hand::Tap(tab);
    return hand;
}

/// Moves the clock to the beginning of the event's present or next run, and returns the event.
UserCommunityEvent* During(Hand& hand, const char* type) {
    // Lands 60 past the start. With a start at 1000 and a present time of 400, 660 passes and the
    // clock reads 1060.
    hand.Pass(EventCalendar::Upcoming(type, Clock::Utc()).TimeStart + 60 - Clock::Utc());
    // The event reaches the player's list some time after the clock has moved, so it can't be
    // fetched at once.
    Hand::WaitUntil("the event", [type] { return Game::User->Events->All.Has(type); });
    return Game::User->Events->All.Get(type);
}

Hand& WithTeam() {
    Hand& hand = PlayerMoment::AtLevel(RatingLevel);
    // Marks the reward for joining a team as given before the player enters one.
    Game::User->Settings->WasCommunityJoinReward = true;
    // The change is made on the server's side, so the game has to learn of it; hence the wait
    // below.
    TeamChanges(hand.Server(), StandInTeams(hand.Server()).Require(1), Clock::Utc()).Enter(CurrentUid());
    Hand::WaitUntil("the team", [] { return UserCommunity::OwnTeam(); });
    return hand;
}

/// A team's event that the player has joined at its beginning. The player has won `levelsWon` levels since
/// then, and `hours` have passed.
UserCommunityEvent* Joined(const char* type, int hours, int levelsWon = 0) {
    Hand& hand = WithTeam();
    UserCommunityEvent* event = During(hand, type);
    event->StartEvent();
    Hand::WaitUntil("the start", [event] { return event->IsInited(); });
    // Levels are won before the hours pass, so they fall at the beginning of the event. In
    // `Joined("battle", 73, 1)` the win would otherwise come after 73 hours.
    for (int i = 0; i < levelsWon; ++i) Hand::PlayLevel();
    Hand::Wait(levelsWon > 0 ? 6 : 0); // time in which the server hears of the won levels
    hand.Pass(Hand::Hours(hours));
    Hand::Wait(2);
    return event;
}

const Moment KNOWN[] = {
    {"Ratings/LowLevel", [] { InRatings(8); }},
    {"Ratings/Players", [] { InRatings(14); }},
    {"Ratings/Teams", [] { InRatings(RatingLevel, "TeamsTab"); }},
    {"Ratings/Contest", [] { InRatings(RatingLevel); }},
    {"Ratings/Contest/Rogues",
     [] {
         InRatings(RatingLevel);
         UserContestBase* contest = GlobalContests::Weekly();
         EventRatingData& room = contest->Room.RatingData;
         // Picks a name by the last character of the id: '1' has the odd code 49 and gets markup,
         // a line break and a byte that is invalid in UTF-8, while '2' has code 50 and gets 500
         // letters. An id must not be empty, as `back` needs a character.
         for (const auto& [uid, user] : room.LeagueUsers)
             user->SetFirstName(uid.back() % 2 ? "<size=400%>@1</size>\n\xff" : std::string(500, 'W'));
         for (auto& [id, team] : room.UserCommunities) team.Name = std::string(60, 'W');
         // The names were changed in place, which tells no one, so the event is raised by hand.
         contest->Updated.Raise();
     }},
    {"Ratings/Contest/Locked", [] { InRatings(14, "WeeklyTab"); }},
    {"Ratings/Contest/Over", [] { InRatings(RatingLevel).Pass(Hand::Days(7)); }},
    {"Windows/ContestInfoWindow",
     [] {
         InRatings(RatingLevel);
         Hand::Tap("InfoButton");
     }},
    {"Windows/WinLevelScreen/Contest",
     [] {
         PlayerMoment::AtLevel(RatingLevel);
         // The contest must be started before the levels below are played.
         GlobalContests::Weekly()->StartEvent();
         while (!Game::User->MouseBonus->IsMax()) Hand::PlayLevel();
         // The last level is entered and won in separate steps, with the bonus already at its
         // maximum, so that the moment stops at the win window.
         Hand::EnterLevel();
         Hand::WinLevel();
         Hand::WaitUntil("the win window", [] { return Hand::Sees("WinLevelScreen"); });
     }},
    {"Ratings/Friends",
     [] {
         InRatings(8);
         // The notice marks the place: it is hidden, and the friends' view is built under the same
         // parent.
         Object* notice = Hand::FindAll("LowLevelView").front();
         notice->SetActive(false);
         Template("Ratings/Friends").Make(notice->Parent());
     }},
    {"Windows/CommunityEventEnterWindow",
     [] { During(PlayerMoment::AtLevel(RatingLevel), "battle")->OnIconClick({}); }},
    {"Windows/CommunityEventEnterWindow/InTeam",
     [] { UserCommunityEvent::ShowEnterWindow(During(WithTeam(), "chest")); }},
    {"Windows/TeamChestWindow", [] { Joined("chest", 40, 1)->ShowMainWindow({}); }},
    {"Windows/TeamChestWindow/Hint",
     [] {
         Joined("chest", 3)->ShowMainWindow({});
         Hand::Wait(0.6);
         // Several buttons can share this name, so the last one is tapped.
         Hand::Tap(Hand::FindAll("SelfButton").back());
     }},
    {"Windows/TeamChestWindow/Locked",
     [] {
         UserCommunityEvent* chest = Joined("chest", 40);
         // Joins the event's id and a zero with a colon, so id 12 gives "12:0". It is set before
         // the window opens.
         Game::User->Community->EventLockChest = std::to_string(chest->EventId) + ":0";
         chest->ShowMainWindow({});
     }},
    {"Windows/TeamBattleWindow", [] { Joined("battle", 30)->ShowMainWindow({}); }},
    {"Windows/TeamBattleWindow/Members",
     [] {
         // The tab exists once the main window is shown, so the tap comes second.
         Joined("battle", 30)->ShowMainWindow({});
         Hand::Tap("ClanTab");
     }},
    {"Windows/TeamBattleWindow/Over", [] { Joined("battle", 73, 1)->ShowMainWindow({}); }},
};
} // namespace
