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
    // The player must collect the items that team mates have given before asking for more of them. The device
    // may ask again before it knows of the gift.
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
    Excuse(); // the saved state of the player's team may be outdated
}

void ExcusedRefusals::Excuse(double seconds) {
    _sinceAsked.reset(); // so that OnTold ignores an answer that is still on its way
    _until = std::max(_until, _walk.Seconds() + seconds);
    for (const char* words : Refusals) _walk.Excuse(words);
}

void ExcusedRefusals::ExcuseRequestUnderWay() {
    if (!IsRequestUnderWay()) return;
    _walk.Excuse("This event is over");
    Excuse(LongestTimeOut);
}

/// Lets `Step` end the excuses if the server has sent the present state of the player's team.
void ExcusedRefusals::OnTold(const ServerUser& player) {
    if (player.Community && _sinceAsked && !_sinceAsked->Any()) _until = 0;
}

void ExcusedRefusals::Step() {
    // A request that is still under way may be based on the old state of the team.
    if (_walk.Seconds() > std::max(_until, _untilGiftIsSeen) && !IsRequestUnderWay())
        for (const char* words : Refusals) _walk.ExcuseNoLonger(words);
}
