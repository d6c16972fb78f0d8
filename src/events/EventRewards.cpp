/*
 * Reads items from server answers, prepares the request for an event's prize, and lets callers
 * share one running request per event. Fetch records in `fetched` the promise and whether somebody
 * waits for it. When a prize arrives that nobody waits for, ShowWhenFree holds it back until the
 * player is free.
 */
#include "events/EventRewards.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "engine/time/Engine.h"
#include "engine/time/Streams.h"
#include "foundation/GameTime.h"
#include "net/query/HttpChannel.h"
#include "net/records/BaseApiResponse.h"
#include "profile/HiddenRewards.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/WhenConnected.h"

#include <map>

std::vector<ItemCount> EventRewards::OfStart(const BaseApiResponse& answer) {
    // Takes the first server entry, whichever it is, whereas OfEnd looks up the player's own.
    if (answer.Server.Empty() || answer.Server.At(0).second.Drop.empty()) return {};
    return answer.Server.At(0).second.Drop.front().Items;
}

std::vector<ItemCount> EventRewards::OfEnd(const BaseApiResponse& answer) {
    std::vector<ItemCount> items;
    if (const ServerServer* own = answer.GetServerForUserOrDefault())
        for (const ServerDrop& drop : own->Drop)
            items.insert(items.end(), drop.Items.begin(), drop.Items.end());
    return items;
}

namespace {
struct Fetching {
    Promise<EventPrize> Prize;
    bool IsAwaited = false;
};
std::map<std::string, Fetching> fetched; ///< the last request for each event's prize
const bool KNOWN = RegisterReset([] { fetched.clear(); });

bool IsPlayerFree() {
    return Game::IsInMenu() && !Game::AfterLevelStuffPromise.IsPending() && !Screens::IsAnyTutorLeading() &&
           Screens::OpenedWindowsCount() == 0 && !(Game::Locker && Game::Locker->IsLocked);
}

Promise<> ShowWhenFree(EventPrize prize) {
    if (prize.Items.empty()) co_return;
    // The loop below can last many frames, so this notes whose prize it is. If that player is gone
    // or another one is current, nothing is shown.
    const Ref<UserData> player(Game::User);
    HiddenRewards held = HiddenRewards::Of(prize.Items);
    do {
        // Waits at least one frame, even if the player is free already.
        co_await Streams::NextFrame();
        if (const UserData* now = Game::User; !player || player.Get() != now) co_return;
        if (!Game::IsInMenu()) held.Release(); // so that the player can use the reward in the level
    } while (!IsPlayerFree());
    held.Release();
    co_await RewardScreens::ShowPrizePlace(prize.Items, prize.Place);
}
} // namespace

Promise<> EventRewards::PrepareEnd(std::int64_t timeEnd) {
    if (!CanAskServer()) throw NoInternetException();
    // Compared again further down: if sending the points or refreshing the player has already
    // brought the server's time, it isn't asked for separately.
    const int toldBefore = HttpChannel::TimesTold;
    const auto* gateway = MobileServiceProvider::Current();
    const Keep<ProfileUploader> reports = gateway ? gateway->Profile.Get() : nullptr;
    if (reports && !reports->HasServerAll()) co_await reports->SendAhead();
    if (GameTime::Now() < timeEnd) co_return; // a race can be decided before its end
    if (reports) {
        // The device already has the points that the server wrote after the event's end.
        if (reports->Levels.HasFinalPointsOf(timeEnd)) co_return;
        // The final points on the server may differ from those that this device knows.
        co_await RefreshPlayer();
    }
    if (HttpChannel::TimesTold == toldBefore) co_await AskForTime();
    GameTime::MarkNotActual();
    // The requests may have corrected the clock, so the end is checked a second time. If it turns
    // out to lie ahead, the promise is rejected.
    if (GameTime::Now() < timeEnd) throw Rejection();
}

Promise<EventPrize> EventRewards::Fetch(const std::string& event, bool isAwaited,
                                        const std::function<Promise<EventPrize>()>& way) {
    // A std::map leaves its elements in place when others are added, so this reference survives a
    // new entry for another event.
    Fetching& fetching = fetched[event];
    const bool isNew = !fetching.Prize.IsUnderWay();
    // Joining a running call without waiting doesn't cancel an earlier caller's wait. A new call
    // starts with its own flag, whatever the last one left behind.
    fetching.IsAwaited = isAwaited || (!isNew && fetching.IsAwaited);
    if (isNew) {
        fetching.Prize = way();
        const auto show = [event](const EventPrize& prize) {
            // The flag is read when the prize arrives, because a later Fetch may have begun to
            // wait, or a wait may have failed, since the call started.
            if (!fetched[event].IsAwaited) ShowWhenFree(prize);
        };
        // Ignores a failure, because the returned promise fails, too.
        fetching.Prize.Then(nullptr, show, [](const Failure&) {});
    }
    if (!isAwaited) return fetching.Prize;
    const Promise<EventPrize> told = AwaitByPlayer(fetching.Prize);
    // The wait can fail by taking too long while the request itself goes on. Clearing the flag
    // lets a late prize still be shown by `show`.
    told.WithoutValue().Catch(nullptr, [event](const Failure&) { fetched[event].IsAwaited = false; });
    return told;
}
