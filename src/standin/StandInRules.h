#pragma once

#include "engine/core/Counted.h"

#include <vector>

class Item;
class Items;
class Settings;
class StaticBankItems;

/// The stand-in server's own copy of the packaged configuration. It can't go by the game's: a device connects
/// and sends its journal before it has read that.
struct StandInRules {
    StandInRules();
    ~StandInRules();

    Keep<::Settings> Settings;
    Keep<::Items> Items;
    std::vector<Item*> Avatars, AvatarFrames; ///< among these items
    Keep<StaticBankItems> Bank;
    int LastLevel;               ///< after it come the leagues
    std::vector<int> HardLevels; ///< that the game calls so
    /// The leagues open when the player has built this place too.
    static int ReadLastPlace();
    const int LastPlace = ReadLastPlace();
};
