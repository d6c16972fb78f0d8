#pragma once

#include "engine/core/OrderedMap.h"
#include "profile/UserData.h"

/// Creates the models of players. Keeps the current player's model, and those created with `needCache`. Rooms
/// and teams keep the models of their own players.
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
    /// Creates or updates the model of the player `uid`. The record itself may lack the uid.
    Keep<UserData> CreateUser(const std::string& uid, const ServerUser* record, bool needCache,
                              bool byServer);

    /// Creates or updates the model of a player in a room or team. `held` is the model that the room or team
    /// already has, or null. For the current player, returns `Game::User` unchanged.
    Keep<UserData> UpdateListed(Keep<UserData> held, const std::string& uid, const ServerUser& record,
                                bool byServer);

    /// Creates a made-up player with a random name and level.
    Keep<UserData> CreateFakeUser();
    /// The current player, and two made-up ones who are always the same.
    std::vector<Keep<UserData>> GetTestUsers();

    void Remove(const UserData* user);
    void Dispose();
};
