#pragma once

#include "core/BoostType.h"
#include "core/ChipTypeForward.h"
#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"

#include <string>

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
    /// Made when it is first asked for: the first frame needn't wait for some eighty pictures.
    struct Icon {
        std::string picture;
        Object* object = nullptr;
    };
    template <class Type>
    Object* Find(OrderedMap<Type, Icon>& icons, Type type);
    Object* Make(const std::string& name, const std::string& picture);

    Keep<Object> _templates = Object::NewApart("HudFactory");
    OrderedMap<ChipType, Icon> _chips;
    OrderedMap<BoostType, Icon> _boosts;
    Object* _itemChip = nullptr;
};
