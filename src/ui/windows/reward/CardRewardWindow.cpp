/*
 * Shows the card collections among some rewards and collects them by itself after they have
 * appeared, with no wait for a tap in between.
 */
#include "ui/windows/reward/CardRewardWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CardRewardWindow);

CardRewardWindow* CardRewardWindow::Of(const Rewards& rewards, OtherWindows others) {
    if (!Game::Windows) return nullptr;
    return Game::Windows->ScreenChange<CardRewardWindow>(
        others, [&](CardRewardWindow* window) { window->Present(rewards); });
}

// Works on its own copy, so the filter below doesn't change the caller's rewards, and the list
// lasts through the waits.
Promise<> CardRewardWindow::Present(Rewards rewards) {
    // Rewards whose item is unknown are dropped too; that test must come first, because the second
    // one dereferences the item.
    std::erase_if(rewards, [](const ItemCount& reward) {
        return !reward.Item() || !reward.Item()->IsCardCollection();
    });
    Begin();
    HoldBack(rewards);
    SetTitle(Game::Localize(GOT_TEXT));
    ShowRewards(FixRewards(rewards));
    co_await Pause(AppearTime());
    co_await Collect();
}
