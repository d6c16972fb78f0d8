#pragma once

#include "ui/framework/controls/items/ItemCountView.h"

/// An ItemCountView that can show the number on a ribbon. For an item that lasts for a time, that time stands
/// on the ribbon in place of the number.
class ItemCountViewWithTape : public ItemCountView {
    COMPONENT(ItemCountViewWithTape, ItemCountView)
public:
    Promise<Picture> SetItemCount(const ItemCount& value, std::string replaceIconPath = "") override;
    void UpdateItemCount() override;
    Tween SetCountAnimation(int start, int end, float time) override;

private:
    bool IsMoney() const;
    std::string TimeText(std::int64_t seconds) const;

    bool _specialIconForMoney = false; ///< true to show coins with a special icon and the pink ribbon
    bool _needInfinityOnGreenTape = false;
    bool _needWholeTime = false; ///< true to show the time of all items together, and not that of one
    Ref<Object> _greenTape;
    Ref<Object> _greenTapeBack;
    Ref<Object> _pinkTape;
    Ref<Object> _pinkTapeBack;
    Ref<Text> GreenTapeText;
    Ref<Text> PinkTapeText;
};
