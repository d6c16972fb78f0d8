#pragma once

#include "config/items/ItemCount.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/lists/AbstractItemListWidget.h"

/// Shows several items, such as rewards, with their numbers. Its template is Kit/ItemCountList.
class ItemCountList final : public AbstractItemListWidget<ItemCount, ItemCountView> {
    COMPONENT(ItemCountList, ItemListWidgetBase)

    void OnViewCreate(ItemCountView* view, const ItemCount& item) override { view->SetItemCount(item); }
};
