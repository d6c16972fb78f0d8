#pragma once

#include "core/BoostType.h"
#include "core/ChipTypeForward.h"
#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"

#include <string>

/// Makes the icons of chips and boosters for the interface. assets/hud_chips.json names their pictures.
class HudFactory : public Counted {
public:
    HudFactory();

    /// A template for the icon of this kind of chip. Null, with a warning in the log, if the kind has no
    /// picture.
    Object* GetChipTemplate(ChipType type);
    Object* GetBoostTemplate(BoostType type);
    /// An icon without a picture, which the caller copies and gives the picture of any item.
    Object* GetItemChipTemplate() { return _itemChip; }

private:
    /// The icon of one kind of chip or booster. Its object is made at the first request, because loading all
    /// pictures at once would delay the program's first frame.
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
