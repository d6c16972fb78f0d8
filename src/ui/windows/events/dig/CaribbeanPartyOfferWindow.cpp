/*
 * Opens the pickaxe offer once the store has been refreshed, and tells the general pack window
 * which item to feature and how to order the rest.
 */
#include "ui/windows/events/dig/CaribbeanPartyOfferWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "offers/store/AbstractStorePurchases.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CaribbeanPartyOfferWindow, FIELD(_others));

static const bool KNOWN = UserOfferCaribbean::ShowWindow.Answer(
    [](UserOfferCaribbean* offer) { CaribbeanPartyOfferWindow::Of(offer); });

// `offer` is taken by value as a Keep, so the coroutine holds on to it while it waits for the
// store.
Promise<> CaribbeanPartyOfferWindow::Of(Keep<UserOfferCaribbean> offer) {
    co_await AbstractStorePurchases::Current()->ShowLoaderAndWaitForInitAndRefresh();
    Game::Windows->ScreenChange<CaribbeanPartyOfferWindow>(OtherWindows::Minimize,
                                                           [&](auto* window) { window->Init(offer); });
}

void CaribbeanPartyOfferWindow::Init(UserOfferCaribbean* offer) {
    if (!offer) return LogError(ClassName() + " init failed UserOfferCaribbean is null");
    PackOfferWindow::Init(offer);
    // Comes after the base Init(), which receives the offer whose items are shown.
    ShowItems();
    CloseWithOffer();
}

bool CaribbeanPartyOfferWindow::IsFinest(const Item& item) const {
    return item.ModelId == Item::CARIBBEAN_PICKAXE;
}

void CaribbeanPartyOfferWindow::ShowOtherItems(const Items& items) {
    Items sorted = items;
    // Moves the eternal boosts to the end and otherwise keeps the pack's order: boost A, coins,
    // boost B, gems becomes coins, gems, boost A, boost B. It works on a copy because `items` is
    // const.
    std::ranges::stable_partition(sorted,
                                  [](const ItemCount& entry) { return !entry.Item()->IsEternalBoostAdd(); });
    _others->Init(sorted);
}
