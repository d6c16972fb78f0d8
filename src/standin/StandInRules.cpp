/*
 * Reads the packaged JSON tables when constructed, and derives from them the level numbers and the
 * lists of profile items.
 */
#include "standin/StandInRules.h"

#include "config/Settings.h"
#include "config/bank/StaticBankItem.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

template <class T>
static T Packaged(const std::string& name) {
    return ReadJson<T>(Files::ReadText(Folders::Assets() + "/Static/grp_1/" + name + ".json"));
}

StandInRules::StandInRules()
    : Settings(Packaged<Keep<::Settings>>("sett"))
    , Items(Make<::Items>(Packaged<::Items::Map>("items")))
    , Bank(Make<StaticBankItems>(Packaged<StaticBankItems::Map>("bank"))) {
    const auto levels = Packaged<OrderedMap<int, Json>>("levels_probs");
    // The count stands for the last number, so levels must run from 1 without gaps: levels 1, 2
    // and 4 would give 3.
    LastLevel = static_cast<int>(levels.Count());
    for (const auto& [number, level] : levels)
        if (level["hard"]) HardLevels.push_back(number);
    // Must come before the two lists below, or they would lack the items of this table.
    Items->AddItems(Packaged<StaticCollection<StaticProfileItem>::Map>("profile"));
    Avatars = Items->GetAllByType(ItemType::AVATAR);
    AvatarFrames = Items->GetAllByType(ItemType::AVATAR_FRAME);
}

StandInRules::~StandInRules() = default;

int StandInRules::ReadLastPlace() {
    return static_cast<int>(Packaged<OrderedMap<int, Json>>("locations").Count());
}
