#pragma once

#include "engine/core/Counted.h"

class Items;
class Settings;
class StaticBankItems;

/// The stand-in server's own copy of the packaged configuration. It can't go by the game's: a device connects
/// and sends its journal before it has read that.
struct StandInRules {
    StandInRules();
    ~StandInRules();

    Keep<::Settings> Settings;
    Keep<::Items> Items; ///< with avatars and their frames
    Keep<StaticBankItems> Bank;
    int LastLevel; ///< after it come the leagues
};
