/*
 * Splits a step's items between a visible row and a chest, and takes the step's button through
 * three states: locked, unlocked and replaced by a tick. `Init` has to come first, because it
 * stores the step whose price `Unlock` reads.
 */
#include "ui/windows/offers/ladder/LadderOfferItemPanel.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/AbstractAnimationController.h"
#include "offers/bank/UserBank.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/buttons/IgnoresHastyTaps.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextItemCountsHint.h"

COMPONENT_FIELDS(LadderOfferItemPanel, FIELD(_items), FIELD(_chest), FIELD(_btnTake), FIELD(_lock),
                 FIELD(_checkMark), FIELD(_frame));

static constexpr float BUTTON_DISSAPEARING_TIME = 0.125f;

LadderOfferItemPanel::Layout LadderOfferItemPanel::LayOut(const std::vector<ItemCount>& items) {
    if (items.size() <= MAX_ITEMS_IN_ROW) return {.Shown = items};
    if (items.size() <= MAX_ITEMS_IN_CHEST) return {.Boxed = items};

    // The coins stand beside the chest, even if they are last in the list.
    Layout layout;
    const auto isMoney = [](const ItemCount& entry) { return entry.Item() && entry.Item()->IsMoney1(); };
    std::ranges::copy_if(items, std::back_inserter(layout.Shown), isMoney);
    // One plain item may join the coins, or two if there are none. Eternal lives and boosts aren't
    // counted here; they need just a free place in the row.
    int plainToShow = layout.Shown.empty() ? 2 : 1;
    for (const ItemCount& entry : items) {
        if (isMoney(entry)) continue;
        const Item* item = entry.Item();
        const bool isBest = item && (item->IsEternalLivesAdd() || item->IsEternalBoostAdd());
        // For coins, A, B, lives, C, D the row starts with the coins. A uses up the one plain
        // place, B goes into the chest, the lives take the third place, and C and D find the row
        // full.
        const bool fits = layout.Shown.size() < MAX_ITEMS_IN_ROW;
        (fits && (isBest || plainToShow-- > 0) ? layout.Shown : layout.Boxed).push_back(entry);
    }
    return layout;
}

void LadderOfferItemPanel::Init(const LadderStep& step, Callback<> onTake) {
    _step = step;
    const Layout layout = LayOut(step.Items);
    _items->Init(layout.Shown);
    Util::SetActive(_chest, !layout.Boxed.empty());
    // The boxed items are copied into the handler, because `layout` is gone by the time of a tap.
    _chest->SetOnClick(this, [this, boxed = layout.Boxed] {
        HintFactory::Create<TextItemCountsHint>()->Show(_chest->Owner(), boxed);
    });

    _btnTake->Get<IgnoresHastyTaps>()->SetEnabled(false);
    _btnTake->SetText(step.IsPaid() ? UserBank::Position(step.PackId)->Label() : Game::Localize("free"));
    // The padlock is tested at the time of the tap, so `Unlock` can leave this handler as it is.
    _btnTake->SetOnClick(this, [this, onTake] {
        if (!_isLocked) return onTake();
        // The text appears at the panel's upper edge, so that the items stay visible.
        FloatingText::SpawnFloatingText(Owner()->ToWorld({0, Owner()->Size().y / 2}),
                                        Game::Localize("offer_ladder_hint_locked"));
    });
}

BasicButton* LadderOfferItemPanel::Button() const {
    return _btnTake;
}

void LadderOfferItemPanel::Unlock(bool atOnce) {
    _isLocked = false;
    // A quick second tap on a free step must not buy the next one.
    _btnTake->Get<IgnoresHastyTaps>()->SetEnabled(_step.IsPaid());
    _frame->SetActive(true);
    (atOnce ? Promise<>::Resolved() : _lock->Play("st_1")).Then(this, [this] {
        // The padlock stays visible until its animation has ended. With `atOnce` no animation is
        // played, and the promise is already resolved.
        Util::SetActive(_lock, false);
    });
}

Promise<> LadderOfferItemPanel::InitForAnimDone() {
    // Only the width shrinks to 0. The tick comes after that, so the two aren't seen on top of
    // each other.
    co_await ScaleTween(_btnTake->Owner(), {0, 1, 1}, BUTTON_DISSAPEARING_TIME).Ending();
    _btnTake->Owner()->SetActive(false);
    _checkMark->Owner()->SetActive(true);
    co_await _checkMark->Play("st_0");
}
