#pragma once

#include "core/Service.h"

#include <string>

class UserAds;
class UserBank;
class UserCardCollections;
class UserItems;
class UserLocations;
class UserSettings;

/// The player's model.
class UserData : public Counted {
public:
    static constexpr const char* DEFAULT_UID = "-1";

    std::string Uid = DEFAULT_UID;
    int Level = 1;
    /// Whether this player's crashes are reported.
    bool CrashLog = true;

    Service<UserItems> Items;
    Service<UserSettings> Settings;
    Service<UserLocations> Locations;
    Service<UserCardCollections> CardCollections;
    Service<UserAds> Ads;
    Service<UserBank> Bank;

    /// The player group of the present configuration.
    static int Group();
};
