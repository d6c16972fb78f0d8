/*
 * Builds states of the races, the cup and the league, and lists them by name in one table.
 * `During` starts a game at level 29 and waits for a run of the given type, and `Running` goes on
 * to join it, let hours pass and set the player's score. Races are then shown through `Current`,
 * the cup through `Cup` and the league through its own windows. Since each helper starts a new
 * game, an entry calls just one of them and goes on from there.
 */
#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Moment.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventDeliveryRace.h"
#include "events/races/UserEventMidnightRace.h"
#include "ui/windows/events/common/EventInfoWindow.h"
#include "ui/windows/events/cups/ChiefLeagueEnterWindow.h"
#include "ui/windows/events/cups/ChiefLeagueRankingWindow.h"
#include "ui/windows/events/races/DeliveryRaceInfoWindow.h"
#include "ui/windows/events/races/MidnightRaceInfoWindow.h"

// Moments that show races, the cup and the league.

namespace {
Hand& During(const std::string& type) {
    Hand& hand = PlayerMoment::AtLevel(29);
    Competitor::WaitForRun(hand, type);
    return hand;
}

Hand& Running(const std::string& type, int hours, int score) {
    Hand& hand = During(type);
    // Joining comes before the clock moves, so the hours count from the player's entry.
    // `Running("delivery", 5, 6)` joins, lets 5 hours pass and then sets 6 points.
    Competitor::Join(type);
    hand.Pass(Hand::Hours(hours));
    Hand::Wait(1);
    // The score is set last, so the time that passes before it can't be mistaken for time after
    // the score.
    Competitor::SetScore(type, score);
    return hand;
}

// The default is enough for what all races share, such as `OnIconClick`. Callers that need members
// of one kind name its class.
template <class Race = UserRaceBase>
Race* Current() {
    return GlobalRaces::CurrentRace<Race>();
}

UserCupBase* Cup() {
    return Game::Global->Cups->All.Get("king");
}

// The player hasn't joined here, so the click meets a race that is still on offer.
void Invitation(const char* type) {
    During(type);
    Current()->OnIconClick({});
}

/// Opens the race's window so many hours after the player has joined. The player has `score` points by then.
void Standing(const char* type, int hours, int score) {
    Running(type, hours, score);
    Current()->OnIconClick({});
    // Leaves the window time to play out, so that entries which tap afterwards find it at rest.
    Hand::Wait(9);
}

// Serves both "midnight" and "picnic", which are fetched as the same class. The caller chooses the
// view: `ShowMainWindow` for the race itself, `OnIconClick` for the cooldown.
UserEventMidnightRace* Fallen(const char* type) {
    Running(type, 3, 3);
    auto* race = Current<UserEventMidnightRace>();
    // Stores the 3 points as already viewed before the cooldown begins.
    race->SaveLastViewedScores();
    // Counts from the present game time, so a full cooldown is still ahead when the window opens.
    race->CooldownEndTime = GameTime::Now() + race->CooldownTime;
    return race;
}

// Joins with no hours and no points, so the rules appear for a race at its very start.
void StageRules(const char* type) {
    Running(type, 0, 0);
    MidnightRaceInfoWindow::Of(Current<UserEventMidnightRace>());
}

const Moment KNOWN[] = {
    {"Windows/DeliveryRaceInfoWindow", [] { Invitation("delivery"); }},
    {"Windows/DeliveryRaceInfoWindow/Tip", [] { Invitation("tip"); }},
    {"Windows/DeliveryRaceInfoWindow/Mouse", [] { Invitation("mouse"); }},
    {"Windows/DeliveryRaceInfoWindow/Midnight", [] { Invitation("midnight"); }},
    {"Windows/DeliveryRaceInfoWindow/Picnic", [] { Invitation("picnic"); }},
    {"Windows/DeliveryRaceWindow", [] { Standing("delivery", 5, 6); }},
    {"Windows/DeliveryRaceWindow/Finished", [] { Standing("delivery", 8, 10); }},
    {"Windows/DeliveryRaceWindow/Opening",
     [] {
         // With 10 points after 8 hours this is the same state as the Finished entry, taken one
         // tap further.
         Standing("delivery", 8, 10);
         Hand::Tap("BtnOpenReward");
     }},
    {"Windows/DeliveryRaceInfoWindow/Beaten", [] { Standing("delivery", 40, 4); }},
    {"Windows/MidnightRaceWindow/Joined",
     [] {
         // Joins through the window's own button, where `Running` would join without it.
         Invitation("midnight");
         Hand::Tap("PlayBtn");
         Hand::Wait(1);
     }},
    {"Windows/TipRaceWindow", [] { Standing("tip", 3, 2); }},
    {"Windows/MouseRaceWindow", [] { Standing("mouse", 4, 11); }},
    {"Windows/MouseRaceWindow/Running", [] { Standing("mouse", 4, 3); }},
    {"Windows/MouseRaceInfoWindow",
     [] {
         During("mouse");
         MouseRaceInfoWindow::Of(Current<UserEventMouseRace>());
     }},

    {"Windows/MidnightRaceWindow", [] { Standing("midnight", 2, 4); }},
    {"Windows/MidnightRaceWindow/Won", [] { Standing("midnight", 2, 5); }},
    {"Windows/MidnightRaceWindow/Fallen",
     [] {
         Fallen("midnight")->ShowMainWindow({});
         Hand::Wait(2);
     }},
    {"Windows/MidnightRaceCooldownWindow", [] { Fallen("midnight")->OnIconClick({}); }},
    {"Windows/MidnightRaceCooldownWindow/Picnic", [] { Fallen("picnic")->OnIconClick({}); }},
    {"Windows/MidnightRaceInfoWindow", [] { StageRules("midnight"); }},
    {"Windows/MidnightRaceInfoWindow/Picnic", [] { StageRules("picnic"); }},
    {"Windows/PicnicRaceWindow", [] { Standing("picnic", 2, 4); }},
    {"Windows/PicnicRaceWindow/Beaten",
     [] {
         // The rivals' score is set after the player's and before the click, so the window opens
         // with 5 points against 2.
         Running("picnic", 30, 2);
         Competitor::SetRivalsScore("picnic", 5);
         Current()->OnIconClick({});
     }},
    {"Windows/StartLevelWindow/Race",
     [] {
         Running("delivery", 5, 6);
         Game::TryStartLevel();
     }},
    {"Windows/StartLevelWindow/RaceInvitation",
     [] {
         // The player hasn't joined the race, unlike in the entry before, so starting a level
         // meets an open invitation.
         During("tip");
         Game::TryStartLevel();
     }},

    {"Windows/EventEnterWindow",
     [] {
         During("king");
         Cup()->OnIconClick({});
     }},
    {"Windows/EventInfoWindow",
     [] {
         During("king");
         EventInfoWindow::Of(Cup());
     }},
    {"Windows/RoyalCupWindow",
     [] {
         Running("king", 20, 4);
         Cup()->OnIconClick({});
     }},
    {"Windows/RoyalCupWindow/Over",
     [] {
         // Same steps as the running cup, but 73 hours go by instead of 20.
         Running("king", 73, 90);
         Cup()->OnIconClick({});
     }},
    {"Windows/ChiefLeagueEnterWindow",
     [] {
         // The league is taken from the schedule by its id, since the player hasn't joined it.
         During("royal");
         ChiefLeagueEnterWindow::Of(Game::Global->Leagues->HasAnyLeagueSchedule()->Id);
     }},
    {"Windows/ChiefLeagueRankingWindow",
     [] {
         Running("royal", 20, 18);
         ChiefLeagueRankingWindow::Of();
     }},
};
} // namespace
