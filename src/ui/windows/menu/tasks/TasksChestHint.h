#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Object.h"

class ItemCountList;
class Text;

/// The bubble under the location's chest: what is in it, and how many tasks are left until it opens.
class TasksChestHint : public Component {
    COMPONENT(TasksChestHint, Component)
public:
    void Init(const std::vector<ItemCount>& items, int questsLeft);
    /// Which cards there will be stays a secret: they are shown as one box.
    static std::vector<ItemCount> FixHintItems(std::vector<ItemCount> items);

private:
    Ref<Text> _text;
    Ref<ItemCountList> _items;
};
