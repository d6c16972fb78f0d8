#include "devtools/wander/ExcusedRefusals.h"

#include "core/Game.h"
#include "engine/time/Streams.h"
#include "net/query/QueryManager.h"
#include "net/records/BaseApiResponse.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "standin/InProcessTransport.h"

namespace {
constexpr double UntilPushed = 2;

constexpr const char* Refusals[] = {
    "The request is over",     "Asked too soon",    "No such request", "One gift each", "Collect first",
    "You have not taken part", "Already in a team", "No right to",     "Not in a team", "Not in this team"};

bool IsRequestUnderWay() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    return gateway && !gateway->QueryManager->IsLastSequenceGot();
}
} // namespace

ExcusedRefusals::ExcusedRefusals(Walk& walk)
    : _walk(walk) {
    walk.Launched.Add(this, &ExcusedRefusals::OnLaunched);
}

void ExcusedRefusals::OnLaunched() {
    _walk.device.Server().Heard.Add(this, [this](const std::string& what, std::string_view) {
        if (what == "info_server") _sinceAsked.emplace();
    });
    // A gift in the team must be collected before the player can ask for more. The device may send a new
    // request before it knows of the gift.
    _walk.device.Server().Pushed.Add(this, [this](const std::string&, const std::string& push) {
        if (push.find("\"requests\"") == push.npos) return;
        _untilGiftIsSeen = _walk.Seconds() + UntilPushed;
        _walk.Excuse("Collect first");
    });
    _walk.device.Connection().Misheard.Add(this, [this] { Excuse(UntilPushed); });
    Streams::NextFrame().Then(this, [this] { // GameRoot creates the updater in its first frame
        Game::ServerDataUpdater->UpdatedUser.Add(
            this, [this](const std::string& uid, const ServerUser* player, bool byServer) {
                if (byServer && uid == Game::User->Uid()) OnTold(*player);
            });
    });
    Excuse(); // after a start, the device knows only what it has saved
}

void ExcusedRefusals::Excuse(double seconds) {
    _sinceAsked.reset(); // an answer that is still on its way may lack the missed message
    _until = std::max(_until, _walk.Seconds() + seconds);
    for (const char* words : Refusals) _walk.Excuse(words);
}

void ExcusedRefusals::ExcuseRequestUnderWay() {
    if (!IsRequestUnderWay()) return;
    _walk.Excuse("This event is over");
    Excuse(LongestTimeOut);
}

/// Called when the server has sent the player's data. If the data has the team's present state, refusals are
/// faults again.
void ExcusedRefusals::OnTold(const ServerUser& player) {
    if (player.Community && _sinceAsked && !_sinceAsked->Any()) _until = 0;
}

void ExcusedRefusals::Step() {
    // A request that still waits to be sent may be based on the old state of the team.
    if (_walk.Seconds() > std::max(_until, _untilGiftIsSeen) && !IsRequestUnderWay())
        for (const char* words : Refusals) _walk.ExcuseNoLonger(words);
}
