#include "profile/PushesMeanwhile.h"

#include "core/Game.h"
#include "engine/time/Engine.h"
#include "foundation/GameTime.h"
#include "net/records/BaseApiResponse.h"

namespace {
constexpr std::int64_t SameMoment = 1; ///< seconds

/// Of the last push about the team; 0 once an answer was newer, or the server is asked again.
std::int64_t lastTime = 0;
const bool KNOWN = RegisterReset([] { lastTime = 0; });

/// Each family of events has one, and the team's events have theirs, which is the first.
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

/// Lines of the chat don't count: those that come twice are held once anyway.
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
    GameTime::MarkNotActual(); // at a start it may still be the device's own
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
