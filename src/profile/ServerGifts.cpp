// Gives the player rewards, such as the server's gifts. Rewards that arrive while the game loads are saved on
// the disk, and given after the loading.

#include "engine/time/Streams.h"
#include "foundation/Format.h"
#include "net/operations/ItemOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/WaitingNews.h"
#include "service/MobileServiceProvider.h"

static Promise<> TakeGift(ServerDrop gift, std::string id = "") {
    const auto answer = co_await SendAndApply(AddServerDropOperation({.Drop = gift, .GiftId = id}));
    if (const auto shown = answer->GetOnlyShowDrop(); !shown.empty() && Game::IsLoaded)
        UserItems::DropItems(shown, {}, true);
}

static Promise<> TakeWaitingGift(WaitingNews::Gift gift) {
    co_await TakeGift(gift.Drop, gift.Id);
    if (MobileServiceProvider::WaitForDisk()) WaitingNews::RemoveGift(gift.Id);
}

void UserData::OnServerDrop(const std::vector<ServerDrop>& drops) {
    if (!Game::IsLoaded || !Items) {
        LogMessage(Format("Got serv Drops, but: Game.Instance.IsLoaded - {}, Items == null - {}",
                          Game::IsLoaded ? "True" : "False", Items ? "False" : "True"));
        return WaitingNews::AddGifts(drops);
    }
    LogMessage("Got serv Drops: " + std::to_string(drops.size()));
    for (const ServerDrop& drop : drops) TakeGift(drop);
}

void UserData::OnLoad() {
    Inited.ResolveOnce();
    WaitingNews::Apply();
    // Waits one frame, because `Game::IsLoaded` becomes true only after this function has returned.
    Streams::NextFrame().Then(this, [this] {
        if (_isDisposed || !Game::IsLoaded) return;
        for (const WaitingNews::Gift& gift : WaitingNews::Gifts()) TakeWaitingGift(gift);
    });
}
