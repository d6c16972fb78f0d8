/*
 * Shows the number of tasks left and the chest's contents, with the cards hidden in a box.
 */
#include "ui/windows/menu/tasks/TasksChestHint.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/lists/ItemCountList.h"

COMPONENT_FIELDS(TasksChestHint, FIELD(_text), FIELD(_items));

void TasksChestHint::Init(const std::vector<ItemCount>& items, int questsLeft) {
    _text->Set(Utils::Localize("tasks_chest_hint", std::to_string(questsLeft)));
    _items->Init(FixHintItems(items));
}

std::vector<ItemCount> TasksChestHint::FixHintItems(std::vector<ItemCount> items) {
    const auto cards = std::erase_if(
        items, [](const ItemCount& entry) { return entry.Item() && entry.Item()->IsCardCollection(); });
    // Counts entries and not their amounts: coins and three card entries become coins and a box
    // with the number 3. The caller's list is unchanged, because the parameter is a copy.
    if (cards > 0) items.emplace_back(Game::Static->Items->CardCollBox(), static_cast<int>(cards));
    return items;
}
