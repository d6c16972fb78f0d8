/*
 * Steers a player through a competition by moving the device's clock, joining a room and writing
 * scores into the saved game. A run has to be reached with `WaitForRun` before `Join`, and the
 * scores need the room that joining brings, which `IsInSavedGame` can confirm. The type's text
 * selects the record in each step, and types without a branch of their own are treated as races.
 */
#include "devtools/hand/Competitor.h"

#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "engine/time/Clock.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeagues.h"
#include "net/operations/EventOperations.h"
#include "net/records/BaseApiResponse.h"
#include "profile/SendAndApply.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "standin/events/EventCalendar.h"

/// Null if the saved game has no record of the competition.
static ServerEventData* FindRecord(const std::string& type) {
    ServerGlobalData& global = Game::ServiceProvider->Data()->GetGlobal();
    if (type == "king") return global.Cups->RoyalCup.Get();
    if (type == "royal") return global.Leagues->LeagueData.Get();
    if (type == "delivery") return global.Races->Delivery.Get();
    if (type == "tip") return global.Races->Tip.Get();
    if (type == "mouse") return global.Races->Mouse.Get();
    return global.Races->TryGetRaceByType(type);
}

static ServerEventData& SavedRecord(const std::string& type) {
    if (ServerEventData* record = FindRecord(type)) return *record;
    throw HandError("The saved game has no competition \"" + type + "\"");
}

void Competitor::WaitForRun(ThrowAwayDevice& device, const std::string& type) {
    const std::int64_t now = device.Now();
    // Goes to 60 seconds after the start. If the start is 100 seconds ahead, 160 pass; if it was
    // 300 seconds ago, the maximum with 0 keeps the clock from going back.
    device.Pass(std::max<std::int64_t>(0, EventCalendar::Upcoming(type, now).TimeStart + 60 - now));
    if (device.IsRunning()) Hand::Wait(2); // time for the server to announce the competition
}

void Competitor::WaitForEnd(ThrowAwayDevice& device, const std::string& type) {
    const std::int64_t now = device.Now();
    // One second past the end, so that the run is surely over.
    device.Pass(EventCalendar::Upcoming(type, now).TimeEnd + 1 - now);
}

void Competitor::Join(const std::string& type) {
    const int id = EventCalendar::Upcoming(type, Clock::Utc()).Id;
    const Promise<> joined = type == "royal"  ? Game::Global->Leagues->InitLeague(id)
                             : type == "king" ? SendAndApply(CupInitOperation(id)).WithoutValue()
                                              : SendAndApply(RaceStartOperation(id, type)).WithoutValue();
    // The menu is sought once the request has been answered, not while it is still under way.
    Hand::WaitUntil("the room", [&] { return joined.IsResolved(); });
    Hand::ReachMenu();
}

bool Competitor::IsInSavedGame(const std::string& type) {
    const ServerEventData* record = FindRecord(type);
    return record && record->Room;
}

// Needs a record with a room. The score goes into the saved data first, and `Update` then passes
// that data to the running game.
static void SetScoreOf(std::string uid, const std::string& type, int score) {
    SavedRecord(type).Room->UsersScores[uid] = score;
    Game::Global->Update(Game::ServiceProvider->Data()->Global.Get(), false);
}

void Competitor::SetScore(const std::string& type, int score) {
    SetScoreOf(CurrentUid(), type, score);
    NoteWin();
}

void Competitor::NoteWin() {
    MobileServiceProvider::Current()->Local->NoteGain();
}

void Competitor::SetRivalsScore(const std::string& type, int score) {
    // Changes the first player found who isn't the current one; without such a player nothing
    // happens. The loop is left with the write, so it doesn't go on over scores that have just
    // been changed.
    for (const auto& [uid, known] : SavedRecord(type).Room->UsersScores)
        if (uid != CurrentUid()) return SetScoreOf(uid, type, score);
}
