#pragma once

#include "ui/framework/controls/items/ItemCountView.h"

// Other ways to show an item.

/// With its name. A booster that lasts for a time shows that time in place of the number.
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

/// An icon with what the item is good for.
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

/// Fills the view beside it with what the template says.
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
    /// With `setVisibility` there is no ribbon where there is no number to read.
    void Set(const ItemCount& i, bool setVisibility = false);

private:
    Picture moneyTape;
    Picture itemsTape;
    Ref<Image> _img;
};
