/*
 * Picks the object that a flying reward heads for. The current window screen, the open menu tab
 * and the offer icons are asked first, and the first of them that names a target wins. Without
 * such an answer, a level offers the booster buttons below the board and nothing else, while the
 * menu lets PlaceOf turn the item and the open tab into a Place, which Find maps to an object of
 * the HUD. Nothing is remembered between calls, so the answer depends on what is open at that
 * moment.
 */
#include "ui/hud/drops/DropTargets.h"

#include "config/items/Item.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/level/HUDSidePanel.h"
#include "ui/hud/level/InGameHUD.h"
#include "ui/hud/main/StartLevelButton.h"
#include "ui/hud/menu/MenuButtonSliderItem.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/profile/UserProfileButton.h"
#include "ui/windows/level/boosts/GameBoostButton.h"
#include "ui/windows/level/boosts/GameBoostsPanel.h"
#include "ui/windows/menu/main/MainScreen.h"

namespace {
IItemDropAnimated* OwnTarget(const Item& item, const HUDContent& hud) {
    // The order of this list is the priority: window screen, then menu tab, then icons.
    std::vector<Component*> asked;
    if (Game::Windows) asked.push_back(Game::Windows->CurrentScreen.Get());
    // In a level, neither the menu's tab nor its icons are asked.
    if (!Game::IsInGame()) {
        asked.push_back(hud.MenuPanel->CurrentScreen());
        if (hud.OffersController)
            for (OfferIconBase* icon : hud.OffersController->AllIcons()) asked.push_back(icon);
    }

    // The cast yields null for a null entry as well as for a component that doesn't implement the
    // interface, so both are skipped. A component that has no target for this item passes the
    // question on to the next one.
    for (Component* component : asked)
        if (auto* targets = dynamic_cast<IItemDropTargets*>(component))
            if (IItemDropAnimated* target = targets->DropTargetFor(item)) return target;
    return nullptr;
}

/// The button of this booster below the board. Null for all other items.
IItemDropAnimated* TargetInLevel(const Item& item, const HUDContent& hud) {
    // Compares addresses, so the item must be the very object that the button holds. A copy with
    // the same contents finds no button.
    for (GameBoostButton* button : hud.InGamePanel->BottomPanel->BoostsPanel->BoostButtons())
        if (button->Boost == &item) return button;
    return nullptr;
}
} // namespace

// The order of the checks matters. Those above the test of the tab hold on every tab, those below
// it on the main tab alone. A COLLECTION item, for example, gives CollectionsTab everywhere, but a
// STAR gives Stars on the main tab and MainTab on any other.
DropTargets::Place DropTargets::PlaceOf(const Item& item, int tab) {
    // An item that makes an avatar's frame or a golden name last longer flies to the same target as that
    // frame or name.
    const Item& kept = item.TimeItem() ? *item.TimeItem() : item;
    // Only this check looks at the item behind a time item. The later ones look at the reward
    // itself.
    if (kept.IsProfileItem() || kept.ModelId == Item::GOLDEN_NAME) return Place::Profile;
    if (item.Type == ItemType::COLLECTION || item.Type == ItemType::VIRTUAL_COLLECTION)
        return Place::CollectionsTab;
    if (item.IsCardCollection() || item.ModelId == Item::WILD_CARD || item.ModelId == Item::TOKEN)
        return Place::CardsTab;
    if (tab != MenuSlider::TAB_MAIN) return Place::MainTab;
    if (item.IsMoney1() || item.IsNoAds()) return Place::Coins;
    if (item.ModelId == Item::STAR) return Place::Stars;
    if (item.IsLive() || item.IsEternalLives() || item.IsEternalLivesAdd() || item.IsLiveAdd())
        return Place::Lives;
    return Place::PlayButton;
}

IItemDropAnimated* DropTargets::Find(const Item& item, const HUDContent& hud) {
    // Must stay ahead of OwnTarget, which uses MenuPanel without a check of its own when no level
    // is running.
    if (!hud.MenuPanel) return nullptr;
    if (IItemDropAnimated* own = OwnTarget(item, hud)) return own;
    // Returns even when the result is null, so that a reward in a level never flies to a control
    // of the menu.
    if (Game::IsInGame()) return TargetInLevel(item, hud);

    switch (PlaceOf(item, hud.MenuPanel->CurrentIndex())) {
    case Place::Coins:
        return hud.Money1Panel;
    case Place::Stars:
        return hud.StarsPanel;
    case Place::Lives:
        return hud.LivesPanel;
    case Place::CollectionsTab:
        return hud.MenuPanel->GetTabButton(MenuSlider::TAB_COLLECTIONS);
    case Place::CardsTab:
        return hud.MenuPanel->GetTabButton(MenuSlider::TAB_CARD_COLLECTIONS);
    case Place::Profile:
        return hud.ProfileButton;
    case Place::PlayButton:
        return hud.MainTab() ? hud.MainTab()->BtnPlay() : nullptr;
    // The one case that leaves the switch; it ends at the main tab's button below.
    case Place::MainTab:
        break;
    }
    return hud.MenuPanel->GetTabButton(MenuSlider::TAB_MAIN);
}
