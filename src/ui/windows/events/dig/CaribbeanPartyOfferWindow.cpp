#include "ui/windows/events/dig/CaribbeanPartyOfferWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "offers/store/AbstractStorePurchases.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CaribbeanPartyOfferWindow, FIELD(_mainItemCount));

static const bool KNOWN = UserOfferCaribbean::ShowWindow.Answer(
    [](UserOfferCaribbean* offer) { CaribbeanPartyOfferWindow::Of(offer); });

Promise<> CaribbeanPartyOfferWindow::Of(Keep<UserOfferCaribbean> offer) {
    co_await AbstractStorePurchases::Current()->ShowLoaderAndWaitForInitAndRefresh();
    Game::Windows->ScreenChange<CaribbeanPartyOfferWindow>(false, [&](auto* window) { window->Init(offer); });
}

void CaribbeanPartyOfferWindow::Init(UserOfferCaribbean* offer) {
    if (!offer) return LogError(ClassName() + " init failed UserOfferCaribbean is null");
    PackOfferWindow::Init(offer);
    ShowItems();
    CloseWithOffer();
}

void CaribbeanPartyOfferWindow::ShowOtherItems(const Items& items) {
    Items boosters;
    for (const ItemCount& entry : items) {
        if (entry.Item()->ModelId == Item::CARIBBEAN_PICKAXE)
            _mainItemCount->SetItemCount(entry);
        else
            boosters.push_back(entry);
    }
    std::ranges::stable_partition(boosters,
                                  [](const ItemCount& entry) { return !entry.Item()->IsEternalBoostAdd(); });
    PackOfferWindow::ShowOtherItems(boosters);
}
