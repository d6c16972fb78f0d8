#pragma once

#include "engine/core/OrderedMap.h"
#include "profile/UserData.h"

/// Creates the models of players. Rooms and teams keep the models of their own players. So mostly, only the
/// current player is kept here.
class GlobalUsers : public Counted {
public:
    OrderedMap<std::string, Keep<UserData>> All;

    void Init(UserData* currentUser);
    /// The player with this uid, if kept here; null otherwise.
    UserData* GetByUid(const std::string& uid) const;

    /// Creates the model of a player, and keeps it here if `needCache` is true. Updates the existing model
    /// instead if the player is kept here or is the current one. Null if the record has no "info".
    Keep<UserData> CreateUser(const ServerUser* record, bool needCache, bool byServer);
    Keep<UserData> CreateUser(const ServerUserInfo& info, bool needCache, bool byServer);
    /// Creates or updates the model of a player whose record comes from a list by uid, and may lack the uid
    /// itself.
    Keep<UserData> CreateUser(const std::string& uid, const ServerUser* record, bool needCache,
                              bool byServer);

    /// Creates or updates the model of a player in a list, such as a room. `held` is the model that the list
    /// has so far, or null. Returns the current player's own model without changing it.
    Keep<UserData> UpdateListed(Keep<UserData> held, const std::string& uid, const ServerUser& record,
                                bool byServer);

    /// Creates a made-up player with a random name and level.
    Keep<UserData> CreateFakeUser();
    /// The current player, and two made-up ones who are always the same.
    std::vector<Keep<UserData>> GetTestUsers();

    void Remove(const UserData* user);
    void Dispose();
};
