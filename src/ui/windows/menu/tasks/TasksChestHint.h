#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Object.h"

class ItemCountList;
class Text;

/// A bubble below the location's chest. Shows what is in the chest, and how many tasks are left until it
/// opens.
class TasksChestHint : public Component {
    COMPONENT(TasksChestHint, Component)
public:
    void Init(const std::vector<ItemCount>& items, int questsLeft);
    /// Replaces the cards among these items by a box with their number, so that the player doesn't know in
    /// advance which cards the chest has.
    static std::vector<ItemCount> FixHintItems(std::vector<ItemCount> items);

private:
    Ref<Text> _text;
    Ref<ItemCountList> _items;
};
