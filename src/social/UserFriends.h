#pragma once

#include "net/records/ServerUser.h"

class Operation;

/// The player's friends: those whom the server lists, and those of the social account who play too. A friend
/// who is known stays as they were until the player signs in or out.
class UserFriends : public Counted {
public:
    OrderedMap<std::string, ServerUser> ServerFriendsData;
    Event<> Updated;

    /// From now on a sign-in or sign-out forgets them all.
    Promise<> InitFriends();
    void RefreshSNConnection();

    void Update(const MaybeList<std::string>& friends);
    void UpdateByData(const MaybeMap<std::string, ServerUser>& data, bool byServer);
    void UpdateByData(const MaybeMap<std::string, Maybe<ServerUser>>& data, bool byServer);

    /// The social account is asked once for each sign-in. Requests that fail leave those known so far.
    Promise<> Load(bool needLock, bool needLoader);

    /// Null for a stranger.
    const ServerUser* GetFriendByUid(const std::string& uid) const { return ServerFriendsData.Find(uid); }
    std::vector<ServerUser> GetRealServerData() const;

private:
    using Uids = std::vector<std::string>;

    Promise<> GetFriendsFromServer(Promise<> earlier);
    Promise<> LoadAll(bool needLock, bool needLoader);
    /// Nothing when the network doesn't answer.
    Promise<std::optional<Uids>> LoadFriendsFromSN();
    /// False after a failure, which only the statistics hear of.
    Promise<bool> Ask(Operation operation, bool needLock);
    void Save() const;

    std::vector<std::string> _friendUids;
    Promise<> _getFriendsFromUids = Promise<>::Resolved();
    Promise<> _onLoadAll;
    bool _knowsSocialFriends = false;
    int _signIns = 0; ///< what was asked under an earlier one is dropped
};
