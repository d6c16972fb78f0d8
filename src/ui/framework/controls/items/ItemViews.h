#pragma once

#include "ui/framework/controls/items/ItemCountView.h"

// Further components that show an item.

/// An ItemCountView with the item's name. For an item that lasts for a time, it shows that time in place of
/// the number.
class ItemCountViewWithName : public ItemCountView {
    COMPONENT(ItemCountViewWithName, ItemCountView)
public:
    Promise<Picture> SetItem(::Item* item, const std::string& replaceIconPath = "") override;
    std::string GetCountText() const override;
    void UpdateCountVisibility() override;
    Text* ItemName() const;
    void DisableItemName();

private:
    Ref<Text> item_name;
};

/// Shows an item's icon and the description of what the item is good for.
class ItemDecriptionView : public Component {
    COMPONENT(ItemDecriptionView, Component)
public:
    bool HideIfNull = false;
    ::Item* GetItem() const { return _item; }
    Promise<Picture> SetItem(::Item* item, const std::string& replaceIconPath = "");

private:
    Ref<Image> icon;
    Ref<Text> description;
    Service<::Item> _item;
    std::string _replaceIconPath;
};

/// Shows an item in the ItemCountView of the same object. The template sets the item's `id` and `count`.
class ItemCountLoadUtil : public Component {
    COMPONENT(ItemCountLoadUtil, Component)
public:
    void OnStart() override;

private:
    int id = 0;
    int count = 0;
};

/// Chooses the ribbon behind a reward: one for coins, one for everything else.
class ItemTapeSelector : public Component {
    COMPONENT(ItemTapeSelector, Component)
public:
    /// Chooses the ribbon for this item. With `setVisibility`, hides the ribbon if the count is 1 and the
    /// item's `Value` is 0.
    void Set(const ItemCount& i, bool setVisibility = false);

private:
    Picture moneyTape;
    Picture itemsTape;
    Ref<Image> _img;
};
