#pragma once

#include "engine/core/Counted.h"

#include <vector>

class Item;
class Items;
class Settings;
class StaticBankItems;

/// The stand-in server's own copy of the packaged configuration. The game's copy comes too late, because a
/// device connects before it has read the configuration.
struct StandInRules {
    StandInRules();
    ~StandInRules();

    Keep<::Settings> Settings;
    Keep<::Items> Items;
    /// The elements of `Items` that players choose for their profile.
    std::vector<Item*> Avatars, AvatarFrames;
    Keep<StaticBankItems> Bank;
    int LastLevel;               ///< the number of the last ordinary level
    std::vector<int> HardLevels; ///< numbers of the levels that the game marks as hard
    /// The number of the café's last location.
    static int ReadLastPlace();
    const int LastPlace = ReadLastPlace();
};
