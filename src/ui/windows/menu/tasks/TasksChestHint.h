#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Object.h"

class ItemCountList;
class Text;

/// The bubble of the location's chest. Shows what is in the chest, and how many tasks are left until it
/// opens.
class TasksChestHint : public Component {
    COMPONENT(TasksChestHint, Component)
public:
    void Init(const std::vector<ItemCount>& items, int questsLeft);
    /// Replaces the cards among these items by a box, because the player mustn't see the cards yet.
    static std::vector<ItemCount> FixHintItems(std::vector<ItemCount> items);

private:
    Ref<Text> _text;
    Ref<ItemCountList> _items;
};
