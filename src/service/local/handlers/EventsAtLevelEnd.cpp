/*
 * Applies the result of one level to the events in the profile. OnWin() runs every update,
 * OnLoss() only those for races and hunger. An update changes the record in the profile first and
 * then copies it into the answer. Whether an event has ended is mostly judged by the request's
 * PlayedAt(), so a level that is reported late still counts if it was played in time.
 */
#include "service/local/handlers/EventsAtLevelEnd.h"

#include "foundation/Format.h"
#include "net/records/RaceKinds.h"

/// True if the player has enough points to finish the race. From then on a lost level doesn't set the player
/// back.
static bool HasFinished(const ServerRaceEventData& race) {
    return race.Room && race.NeedScores && race.Room->UsersScores.Get(CurrentUid()) >= *race.NeedScores;
}

void EventsAtLevelEnd::OnWin(int points) {
    UpdatePasses();
    UpdateTeamChest(points);
    UpdateTeamBattle(points);
    UpdateCups(points);
    UpdateTemples(points);
    UpdateRaces(true);
    UpdateContests();
    UpdateHunger(true);
}

void EventsAtLevelEnd::OnLoss() {
    UpdateRaces(false);
    UpdateHunger(false);
}

bool EventsAtLevelEnd::IsOver(const ServerEventData& event) const {
    // An end that is 0 or not set doesn't end the event. The end itself is already too late: with
    // TimeEnd 1000, a level played at 999 counts, one at 1000 doesn't.
    return event.Room && event.Room->TimeEnd > 0 && *event.Room->TimeEnd <= _request.PlayedAt();
}

void EventsAtLevelEnd::UpdatePasses() {
    ServerPasses& passes = _profile.GetPasses();
    // MovesLeft is -1 if GameStats hasn't noted how many moves were left.
    const int points = std::max(_request.MovesLeft, 0);
    if (passes.Cafe && !passes.Cafe->Ended())
        passes.Cafe->TotalCount = passes.Cafe->TotalCount.value_or(0) + points;
    _response.GetPasses() = passes;
}

bool EventsAtLevelEnd::HasRunOut(const ServerCommunityEventData& event) const {
    return event.EndTime && *event.EndTime <= _request.PlayedAt();
}

void EventsAtLevelEnd::UpdateTeamChest(int points) {
    const ServerUserCommunity* member = _profile.GetUser().Community.Get();
    if (!member || !member->EventChestId) return;
    auto& chest = _profile.GetCommunityEvents().TeamChestData;
    // EndTeamEvent() sets EventChestId to -1, which passes the test above, so the ids have to be
    // compared as well.
    if (!chest || chest->EventId != member->EventChestId || HasRunOut(*chest)) return;
    // TakeTeamChest() writes the lock as event id and team id, with 0 for a missing team. For
    // event 12, the lock 12:0 stops the points, while 12:34 lets them count. EventId is set here,
    // because it equals EventChestId.
    const bool isLockedOut = member->EventLockChest == Format("{}:0", *chest->EventId);
    if (!isLockedOut) chest->ProgressAdd(points);
    _response.GetCommunityEvents().TeamChestData = chest;
}

void EventsAtLevelEnd::UpdateTeamBattle(int points) {
    const ServerUserCommunity* member = _profile.GetUser().Community.Get();
    if (!member || !member->EventTeamBattleId) return;
    auto& battle = _profile.GetCommunityEvents().TeamBattleData;
    if (!battle || battle->EventId != member->EventTeamBattleId || HasRunOut(*battle)) return;
    battle->ProgressAdd(points, member->Id.value_or(0));
    _response.GetCommunityEvents().TeamBattleData = battle;
}

void EventsAtLevelEnd::UpdateCups(int points) {
    auto& cup = _profile.GetCups().RoyalCup;
    if (!cup || IsOver(*cup)) return;
    cup->ProgressAdd(points);
    _response.GetCups().RoyalCup = cup;
}

void EventsAtLevelEnd::UpdateTemples(int points) {
    ServerTemples& temples = _profile.GetTemples();
    if (!temples.Caribbean) return;
    if (temples.Caribbean->LocalData) temples.Caribbean->LocalData->Picks += points;
    _response.GetTemples() = temples;
}

void EventsAtLevelEnd::UpdateRaces(bool isWin) {
    // Each kind is a pointer to a member of ServerRaces. The generic parameter keeps the record's
    // own type, which selects the matching Score(); through the base type, the special rules would
    // be skipped.
    const auto update = [&](auto kind) {
        auto& race = _profile.GetRaces().*kind;
        if (race && !IsOver(*race) && Score(*race, isWin)) _response.GetRaces().*kind = race;
    };
    std::apply([&](auto... kinds) { (update(kinds), ...); }, RaceKinds);
}

bool EventsAtLevelEnd::Score(ServerRaceEventData& race, bool isWin) const {
    if (isWin) race.AddScores(1);
    return isWin;
}

bool EventsAtLevelEnd::Score(ServerMouseRaceData& race, bool isWin) const {
    if (!isWin || _profile.GetWinBonus().IsEmpty()) return false;
    // DropCount isn't saved. If the program was ended during the level, the request's mouse bonus counts.
    const int mice = race.DropCount.value_or(_request.MouseBonusStart.value_or(0));
    // A DropCount of 0 is a known count, so the request's bonus doesn't replace it: the race gets
    // nothing and isn't copied.
    if (mice > 0) race.AddScores(mice);
    return mice > 0;
}

bool EventsAtLevelEnd::Score(ServerMidnightRaceData& race, bool isWin) const {
    if (race.IsLose() || race.NeedReinit.value_or(false) || HasFinished(race)) return false;
    isWin ? race.AddScores(1) : race.SetCooldown();
    // Here a loss changes the record too, so it also has to reach the answer.
    return true;
}

void EventsAtLevelEnd::UpdateContests() {
    auto& contest = _profile.GetContests().Weekly;
    if (!contest || IsOver(*contest)) return;
    contest->AddScores(1);
    _response.GetContests().Weekly = contest;
}

void EventsAtLevelEnd::UpdateHunger(bool isWin) {
    auto& fire = _profile.GetHunger().Fire;
    if (!fire) return;
    // An EndRoundTime that is 0 or not set doesn't end the round. After the end only a win is
    // dropped; a loss is still entered.
    const bool isTooLate = fire->EndRoundTime > 0 && *fire->EndRoundTime <= _request.PlayedAt();
    if (isWin && isTooLate) return; // the round was over, but nobody has ended it yet
    const int reward = _request.ItemsRewardPrice.value_or(0);
    _response.HungerLog = isWin ? fire->AddWinScore(reward) : fire->SetLose(reward);
    _response.GetHunger().Fire = fire;
}
