#pragma once

#include "core/BoostType.h"
#include "core/ChipType.h"
#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"

/// How chips and boosters look on the interface: for each kind an object to copy, an image in the size of a
/// cell. Which picture belongs to which kind stands in assets/hud_chips.json.
class HudFactory : public Counted {
public:
    HudFactory();

    /// Null, with a log line, for a kind without a picture.
    Object* GetChipTemplate(ChipType type);
    Object* GetBoostTemplate(BoostType type);
    /// An image without a picture, for any item.
    Object* GetItemChipTemplate() { return _itemChip; }

private:
    Object* Make(const std::string& name, const std::string& picture);

    Keep<Object> _templates = Object::NewApart("HudFactory");
    OrderedMap<ChipType, Object*> _chips;
    OrderedMap<BoostType, Object*> _boosts;
    Object* _itemChip = nullptr;
};
