#include "events/EventRewards.h"

#include "core/Game.h"
#include "core/Screens.h"
#include "foundation/GameTime.h"
#include "net/QueryErrors.h"
#include "net/records/BaseApiResponse.h"
#include "profile/RewardScreens.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/WhenConnected.h"

std::vector<ItemCount> EventRewards::OfStart(const BaseApiResponse& answer) {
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

Promise<> EventRewards::PrepareEnd(std::int64_t timeEnd, bool needLock) {
    if (!CanAskServer()) {
        Screens::ShowNoConnection();
        throw Rejection();
    }
    try {
        if (auto* gateway = MobileServiceProvider::Current()) {
            const Keep<ProfileUploader> reports = gateway->Profile.Get();
            co_await reports->SendAhead(needLock);
            // What came too late may no longer count, and the others may have won more than was told.
            const bool isOver = GameTime::Now() >= timeEnd;
            if (isOver && !reports->Levels.HasLastWordOn(timeEnd)) co_await RefreshPlayer(needLock);
        }
        if (GameTime::Now() < timeEnd) co_return; // it has been decided before its time
        co_await AskForTime(needLock);
    } catch (const Rejection&) {
        throw; // the player has been asked about another saved game
    } catch (...) {
        const bool isOffline = Failure::Current().Is<NoInternetException>();
        if (needLock && isOffline) Screens::ShowNoConnection();
        if (needLock && !isOffline) RewardScreens::DropText(Game::Localize("team_request_failed"));
        throw;
    }
    if (GameTime::Now() < timeEnd) throw Rejection();
}
