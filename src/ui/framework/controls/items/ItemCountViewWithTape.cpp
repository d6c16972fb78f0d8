/*
 * Moves an item's number or time from the plain label to one of two ribbons. SetItemCount may
 * exchange the icon path and leaves the rest to the base class. UpdateItemCount decides from the
 * stored item, count and style which ribbon is active and what stands on it. SetCountAnimation
 * then looks at which ribbon is active, so it relies on an earlier update.
 */
#include "ui/framework/controls/items/ItemCountViewWithTape.h"

#include "config/items/Item.h"
#include "core/TextFormatting.h"
#include "core/Util.h"
#include "engine/ui/Text.h"

#include <cmath>

COMPONENT_FIELDS(ItemCountViewWithTape, FIELD(_specialIconForMoney), FIELD(_needInfinityOnGreenTape),
                 FIELD(_needWholeTime), FIELD(_greenTape).Optional(), FIELD(_greenTapeBack).Optional(),
                 FIELD(_pinkTape).Optional(), FIELD(_pinkTapeBack).Optional(),
                 FIELD(GreenTapeText).Optional(), FIELD(PinkTapeText).Optional());

/// From this number of coins on, the picture shows a jar full of coins.
static constexpr int BigHeap = 1000;

bool ItemCountViewWithTape::IsMoney() const {
    return _specialIconForMoney && _item && _item->IsMoney1();
}

std::string ItemCountViewWithTape::TimeText(std::int64_t seconds) const {
    return (_needInfinityOnGreenTape ? "∞" : "") +
           TextFormatting::GetCharNumericTime(seconds, false, -1, false, false);
}

Promise<Picture> ItemCountViewWithTape::SetItemCount(const ItemCount& value, std::string replaceIconPath) {
    const ::Item* item = value.Item();
    // Asks the item of the new value, because `_item` can still hold the previous one until the
    // base class has run.
    if (_specialIconForMoney && item && item->IsMoney1())
        replaceIconPath = value.Count < BigHeap ? ::Item::MoneyPackIconPath : ::Item::MoneyPackBigIconPath;
    return ItemCountView::SetItemCount(value, std::move(replaceIconPath));
}

void ItemCountViewWithTape::UpdateItemCount() {
    ItemCountView::UpdateItemCount();
    if (!_item) return;
    const bool lasts = _item->IsEternalBoostAdd();
    const bool countOnTape = CountStyle == ItemCountStyle::X_ON_TAPE && (!NoCountIfOne || _count > 1);
    const bool pink = IsMoney();
    // Pink goes before green, so coins with the pink ribbon don't get the green one, even with the
    // style X_ON_TAPE.
    const bool green = !pink && (lasts || countOnTape);
    for (Object* part : {_greenTape.Get(), _greenTapeBack.Get()}) Util::SetActive(part, green);
    for (Object* part : {_pinkTape.Get(), _pinkTapeBack.Get()}) Util::SetActive(part, pink);
    if (green && GreenTapeText)
        GreenTapeText->Set(lasts ? TimeText(_item->ValueToTime() * (_needWholeTime ? _count : 1))
                                 : GetCountText());
    if (pink && PinkTapeText) PinkTapeText->Set(std::to_string(_count));
    // The plain label becomes transparent while a ribbon is shown, and opaque again without one,
    // as for a count of 1 with `NoCountIfOne`.
    SetAlphaText(pink || green ? 0 : 1, true);
}

Tween ItemCountViewWithTape::SetCountAnimation(int start, int end, float time) {
    if (!Owner()) return {};
    const auto from = static_cast<float>(start), to = static_cast<float>(end);
    // `start` is the divisor below, so it must not be 0.
    if (_item && _item->IsEternalBoostAdd() && start != 0 && GreenTapeText && _greenTape &&
        _greenTape->ActiveSelf()) {
        const auto whole = static_cast<float>(_item->ValueToTime());
        // The full time of one item belongs to `start`: from 4 with 600 seconds, the value 3 shows
        // 450 seconds.
        return Counting(from, to, time, [this, from, whole](float value) {
            GreenTapeText->Set(TimeText(static_cast<std::int64_t>(value / from * whole)));
        });
    }
    if (PinkTapeText && _pinkTape && _pinkTape->ActiveSelf())
        return Counting(from, to, time, [this](float value) {
            // Stores each rounded step, so `Count()` follows the animation.
            _count = static_cast<int>(std::nearbyint(value));
            PinkTapeText->Set(std::to_string(_count));
        });
    return ItemCountView::SetCountAnimation(start, end, time);
}
