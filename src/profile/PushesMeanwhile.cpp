#include "profile/PushesMeanwhile.h"

#include "core/Game.h"
#include "engine/time/Engine.h"
#include "foundation/GameTime.h"
#include "net/records/BaseApiResponse.h"

namespace {
/// Seconds by which a push may be newer than an answer and still tell of the same change.
constexpr std::int64_t SameMoment = 1;

/// The time at which the last push about the player's team came. 0 if answers needn't be compared with it.
std::int64_t lastTime = 0;
const bool KNOWN = RegisterReset([] { lastTime = 0; });

/// Calls `visit` with the number and the timetable of each family of events. Number 0 is the timetable of the
/// team's events.
template <class Global, class Visit>
void ForEachTimetable(Global& global, Visit visit) {
    std::size_t number = 0;
    visit(number, global.Schedule);
    const auto ofFamily = [&](auto& family) {
        ++number;
        if (family) visit(number, family->Schedule);
    };
    const auto ofAll = [&](auto&... families) { (ofFamily(families), ...); };
    ofAll(global.Leagues, global.Cups, global.Races, global.BattlePasses, global.Contests, global.Hunger,
          global.Temples);
}

void LeaveOutMembership(BaseApiResponse& answer) {
    if (answer.User) answer.User->Community = nullptr;
    if (ServerUser* own = answer.Users.Find(CurrentUid())) own->Community = nullptr;
}

/// True if the record has the player's membership, or the team's data, events or requests for items.
bool IsAboutTeam(const BaseApiResponse& record) {
    const ServerUser* own = record.User ? record.User.Get() : record.Users.Find(CurrentUid());
    const ServerCommunity* team = record.Global ? record.Global->Community.Get() : nullptr;
    return (own && own->Community) || (team && (team->Data || team->Requests || team->Events));
}
} // namespace

void PushesMeanwhile::Hear(const BaseApiResponse& pushed) {
    if (pushed.Global)
        ForEachTimetable(*pushed.Global, [](std::size_t number, const auto& schedule) {
            if (schedule) ++_timetablesHeard[number];
        });
    if (!IsAboutTeam(pushed)) return;
    ++_heard;
    // At the program's start, the cached time may still be that of the device's clock.
    GameTime::MarkNotActual();
    lastTime = GameTime::Now();
}

bool PushesMeanwhile::HaveOvertaken(BaseApiResponse& answer) const {
    if (answer.Global)
        ForEachTimetable(*answer.Global, [this](std::size_t number, auto& schedule) {
            if (_timetablesHeard[number] != _timetablesBefore[number]) schedule = nullptr;
        });
    if (Any())
        LeaveOutTeam(answer);
    else
        lastTime = 0;
    return Any();
}

bool PushesMeanwhile::HaveOvertakenLate(const BaseApiResponse& answer) {
    return answer.TimeStamp > 0 && answer.TimeStamp < lastTime - SameMoment && IsAboutTeam(answer);
}

void PushesMeanwhile::LeaveOutTeam(BaseApiResponse& answer) {
    LeaveOutMembership(answer);
    if (answer.Global) answer.Global->Community = nullptr;
    lastTime = 0;
    Game::GetServerUserInfo();
}

void PushesMeanwhile::LeaveOutTeamEvents(BaseApiResponse& answer) {
    LeaveOutMembership(answer);
    if (answer.Global && answer.Global->Community) answer.Global->Community->Events = nullptr;
    Game::GetServerUserInfo();
}
