#pragma once

#include "engine/core/OrderedMap.h"
#include "profile/UserData.h"

/// Makes the models of other players, and sees to it that nobody who is held here has two. Rooms and teams
/// keep their own players, so most of the time it holds just the current one.
class GlobalUsers : public Counted {
public:
    OrderedMap<std::string, Keep<UserData>> All;

    void Init(UserData* currentUser);
    /// Null if there is none.
    UserData* GetByUid(const std::string& uid) const;

    /// One who is known already, the current player too, is updated and given. Null for a record without
    /// "info".
    Keep<UserData> CreateUser(const ServerUser* record, bool needCache, bool byServer);
    Keep<UserData> CreateUser(const ServerUserInfo& info, bool needCache, bool byServer);
    /// For records that are listed by uid, and may not repeat it.
    Keep<UserData> CreateUser(const std::string& uid, const ServerUser* record, bool needCache,
                              bool byServer);

    /// For those who list players and keep them: `held` is the one whom the list has, if any. The current
    /// player's own model is given untouched.
    Keep<UserData> UpdateListed(Keep<UserData> held, const std::string& uid, const ServerUser& record,
                                bool byServer);

    /// Somebody made up.
    Keep<UserData> CreateFakeUser();
    /// The current player and two who are always the same.
    std::vector<Keep<UserData>> GetTestUsers();

    void Remove(const UserData* user);
    void Dispose();
};
