/*
 * Reads the picture names of chips and boosters from a JSON file in the constructor, and builds an
 * icon object when its kind is first requested. Both template getters go through `Find`, which
 * looks the kind up in its table, lets `Make` build the object, and keeps the pointer, so that
 * later requests get the same object.
 */
#include "core/HudFactory.h"

#include "engine/core/Log.h"
#include "engine/data/EnumText.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"
#include "engine/ui/Image.h"

namespace {
struct Pictures {
    OrderedMap<ChipType, std::string> chips;
    OrderedMap<BoostType, std::string> boosts;

    RECORD(Pictures);
};
RECORD_FIELDS(Pictures, FIELD(chips), FIELD(boosts));
} // namespace

HudFactory::HudFactory() {
    const std::string file = Folders::Assets() + "/hud_chips.json";
    Pictures pictures;
    // Stays as the reason in the log if the file has no text, because `ReadJson` is then not
    // called.
    std::string error = "it is missing";
    const auto text = Files::TryReadText(file);
    if (!text || !ReadJson(*text, pictures, error, {.file = file, .strict = true}))
        WriteLog(LogKind::Error, "Icons of chips can't be read: " + error, file);
    // Runs after a failed read, too. Kinds that weren't read get no entry, and `Find` answers null
    // for them.
    for (const auto& [type, picture] : pictures.chips) _chips[type].picture = picture;
    for (const auto& [type, picture] : pictures.boosts) _boosts[type].picture = picture;
    _itemChip = Make("ItemChip", "");
}

template <class Type>
Object* HudFactory::Find(OrderedMap<Type, Icon>& icons, Type type) {
    Icon* icon = icons.Find(type);
    if (!icon) {
        LogWarning("There is no icon for " + EnumText(type));
        return nullptr;
    }
    if (!icon->object) icon->object = Make(EnumText(type), icon->picture);
    return icon->object;
}

Object* HudFactory::Make(const std::string& name, const std::string& picture) {
    constexpr Vector2 cell{90, 90};
    Object* icon = Object::NewRect(name, _templates);
    icon->SetSize(cell);
    auto* image = icon->Add<Image>();
    image->keepProportions = true;
    image->catchesTouches = false;
    // `_itemChip` passes an empty name, and so keeps an `Image` without a picture.
    if (!picture.empty()) image->SetPicture(Picture::Load(picture));
    return icon;
}

Object* HudFactory::GetChipTemplate(ChipType type) {
    return Find(_chips, type);
}
Object* HudFactory::GetBoostTemplate(BoostType type) {
    return Find(_boosts, type);
}
