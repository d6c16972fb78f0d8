/*
 * Shows a list of rewards in a window, and on closing drops them to the HUD from the places where
 * they were shown. Init first takes a hold on the rewards in _held, then sends each one to
 * ShowMoney, ShowTime or ShowItem. These pair the reward with the object that shows it in _views,
 * the list from which OnClose makes its drops. Both OnClose and OnDestroyed release the hold, so
 * it also ends when the window is destroyed without being closed.
 */
#include "ui/windows/reward/YouGotWindow.h"

#include "config/items/Item.h"
#include "config/items/ItemCountExtension.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "profile/RewardScreens.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/layout/AutoFlowLayoutStuffer.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/windows/reward/RewardAnimations.h"

RECORD_FIELDS(YouGotWindow::TimePlate, FIELD(plate), FIELD(row), FIELD(time));
COMPONENT_FIELDS(YouGotWindow, FIELD(buttonConfirm), FIELD(titleText), FIELD(moneyHolder), FIELD(packIcon),
                 FIELD(packAmount), FIELD(itemsStuffer), FIELD(eternalBoosts), FIELD(eternalLives),
                 FIELD(chipTemplate));

// The constant exists for its initialiser, which registers this window as the answer to
// ShowItemsList during static initialisation.
static const bool KNOWN =
    RewardScreens::ShowItemsList.Answer([](RewardScreens::Items items, const std::string& specialIcon) {
        return AbstractWindow::WhenClosed(YouGotWindow::Of(items, specialIcon));
    });

/// Activates an object and all its parents. The parts of the window that show rewards are inactive at first.
static void Reveal(Object* part) {
    // The climb ends at the first object that is already active, and whatever lies above that one
    // is left as it is.
    for (; part && !part->Active(); part = part->Parent()) part->SetActive(true);
}

YouGotWindow* YouGotWindow::Of(const std::vector<ItemCount>& items, const std::string& specialIcon) {
    if (!Game::Windows) return nullptr;
    return Game::Windows->ScreenChange<YouGotWindow>(
        OtherWindows::Minimize, [&](YouGotWindow* window) { window->Init(items, specialIcon); });
}

void YouGotWindow::Init(const std::vector<ItemCount>& items, const std::string& specialIcon) {
    _held = HiddenRewards::Of(items);
    titleText->Set(Game::Localize("you_got"));
    buttonConfirm->SetText(Game::Localize("get_items"));
    buttonConfirm->SetOnClick(this, [this] { Close(); });

    for (const ItemCount& reward : ItemCountExtension::CheckAlternatives(items)) {
        const Item* item = reward.Item();
        // Rewards without an item stop here, so the Show methods and the loops over _views can use
        // Item() without testing it for null.
        if (!item) continue;
        if (item->IsMoney1())
            ShowMoney(reward, specialIcon);
        else if (item->IsEternalLivesAdd())
            ShowTime(reward, eternalLives);
        else if (item->IsEternalBoostAdd())
            ShowTime(reward, eternalBoosts);
        else
            ShowItem(reward);
    }
}

void YouGotWindow::ShowMoney(const ItemCount& coins, const std::string& specialIcon) {
    Reveal(moneyHolder);
    if (specialIcon.empty())
        IconPlacer::LoadItemImage(packIcon, coins.Item());
    else
        IconPlacer::LoadFromAssets(packIcon.Get(), specialIcon);
    // All coin rewards share this one picture as their view, so their drops start from the same
    // place.
    _views.emplace_back(coins, packIcon->Owner());

    // The sum is taken anew over _views, so the new reward must be in there already. With rewards
    // of 100 and 50 coins, the first call shows 100 and the second 150.
    int total = 0;
    for (const auto& [reward, view] : _views) total += reward.Item()->IsMoney1() ? reward.Count : 0;
    packAmount->Set(std::to_string(total));
}

void YouGotWindow::ShowItem(const ItemCount& item) {
    UIChipCountView* chip = itemsStuffer->Add(chipTemplate.Get());
    if (!chip) return;
    Fill(chip, item);
    chip->SetCount(item.Count);
    RewardAnimations::StartWiggle(chip->Owner()->Child(0));
}

void YouGotWindow::ShowTime(const ItemCount& item, const TimePlate& on) {
    UIChipCountView* chip = CopyOfPrototype(chipTemplate.Get(), on.row);
    Fill(chip, item);
    chip->EnableCount(false); // the plate shows the time instead
    // The count multiplies the time: two items of 30 minutes each are shown as one hour.
    on.time->Set(TextFormatting::GetCharNumericTime(item.Item()->ValueToTime() * item.Count, false));
}

void YouGotWindow::Fill(UIChipCountView* chip, const ItemCount& item) {
    Reveal(chip->Owner());
    chip->SetItem(item.Item(), true, false);
    _views.emplace_back(item, chip->Owner());
}

void YouGotWindow::OnClose() {
    _held.LetFly([this] {
        // A reward whose view is gone by now gets no drop, because its position can't be read.
        if (DropController* drops = DropController::Current())
            for (const auto& [reward, view] : _views)
                if (view) drops->DropItem(reward, view->Position(), reward.Item()->IsMoney1());
    });
    _held.Release();
}

void YouGotWindow::OnDestroyed() {
    AbstractWindow::OnDestroyed();
    _held.Release();
}
