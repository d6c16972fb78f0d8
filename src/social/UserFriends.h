#pragma once

#include "net/records/ServerUser.h"

class Operation;

/// The player's friends: those whom the server lists, and friends in the social network who also play the
/// game. Once a friend is in the list, newer records of that friend are ignored.
class UserFriends : public Counted {
public:
    OrderedMap<std::string, ServerUser> ServerFriendsData;
    Event<> Updated;

    /// Makes each later sign-in or sign-out delete all friends from the list.
    Promise<> InitFriends();
    void RefreshSNConnection();

    void Update(const MaybeList<std::string>& friends);
    void UpdateByData(const MaybeMap<std::string, ServerUser>& data, bool byServer);
    void UpdateByData(const MaybeMap<std::string, Maybe<ServerUser>>& data, bool byServer);

    /// Loads the friends. Asks the social network only if the friends there aren't known yet.
    Promise<> Load(bool needLock, bool needLoader);

    /// The loaded record of this friend, or null.
    const ServerUser* GetFriendByUid(const std::string& uid) const { return ServerFriendsData.Find(uid); }
    std::vector<ServerUser> GetRealServerData() const;

private:
    using Uids = std::vector<std::string>;

    Promise<> GetFriendsFromServer(Promise<> earlier);
    Promise<> LoadAll(bool needLock, bool needLoader);
    /// The ids of the friends in the social network who play the game. No value if the request fails.
    Promise<std::optional<Uids>> LoadFriendsFromSN();
    /// Sends a request for records of friends, and adds them to the list. False if the request fails.
    Promise<bool> Ask(Operation operation, bool needLock);
    void Save() const;

    std::vector<std::string> _friendUids;
    Promise<> _getFriendsFromUids = Promise<>::Resolved();
    Promise<> _onLoadAll;
    bool _knowsSocialFriends = false;
    /// The number of sign-ins and sign-outs; after each, answers to earlier requests add no friends.
    int _signIns = 0;
};
