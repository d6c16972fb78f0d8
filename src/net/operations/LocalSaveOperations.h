/*
 * Packs pieces of server data into operations for the saved game, and packs the saved game itself
 * for the upload. The constructors here put their arguments into a Request and delegate to the
 * constructor that takes one, which comes with OPERATION. A Request's members reach the JSON only
 * through its field table in the .cpp file. A new member therefore needs a row there too, unless
 * it is meant to stay on the device as LastWordAt is.
 */
#pragma once

#include "net/operations/Operation.h"

// Operations that write news from the server into the device's saved game, delete that game, or upload it.

struct LocalSaveServerProfileOperation : Operation {
    struct Request : BaseApiRequest {
        // User and Global can each be absent independently of the other, so code that reads them
        // has to test both.
        Maybe<ServerUser> User;
        Maybe<ServerGlobalData> Global;
        bool Sync = false;
        RECORD(Request);
    };
    // There are no default arguments: a caller that has only one part passes an empty Maybe for
    // the other.
    LocalSaveServerProfileOperation(Maybe<ServerUser> user, Maybe<ServerGlobalData> global, bool sync)
        : LocalSaveServerProfileOperation(
              Request{.User = std::move(user), .Global = std::move(global), .Sync = sync}) {}
    OPERATION(LocalSaveServerProfileOperation);
};

struct LocalSaveServerLookOperation : Operation {
    struct Request : BaseApiRequest {
        // Kept as plain JSON, so a wrong key or value type isn't noticed when the operation is
        // built.
        Json::Map Look; ///< see PlayerLook
        RECORD(Request);
    };
    // Explicit, like the other constructors that can take one argument, so that a bare value never
    // turns into an operation unnoticed.
    explicit LocalSaveServerLookOperation(Json::Map look)
        : LocalSaveServerLookOperation(Request{.Look = std::move(look)}) {}
    OPERATION(LocalSaveServerLookOperation);
};

struct LocalSaveServerGlobalDataOperation : Operation {
    struct Request : BaseApiRequest {
        Maybe<ServerGlobalData> Global;
        /// When the server wrote `Global`; 0 if the server perhaps didn't know of all levels played on this
        /// device. Not sent to the server.
        std::int64_t LastWordAt = 0;
        RECORD(Request);
    };
    // A caller that leaves out `lastWordAt` gets 0, the cautious case in which the server may not
    // know of all levels played here. Pass a time only if the server's data is known to cover
    // them.
    explicit LocalSaveServerGlobalDataOperation(Maybe<ServerGlobalData> global, std::int64_t lastWordAt = 0)
        : LocalSaveServerGlobalDataOperation(Request{.Global = std::move(global), .LastWordAt = lastWordAt}) {
    }
    OPERATION(LocalSaveServerGlobalDataOperation);
};

struct LocalSaveServerAdOperation : Operation {
    struct Request : BaseApiRequest {
        OrderedMap<int, ServerAd> Data; ///< by the number of the advert point (see ServerAd)
        RECORD(Request);
    };
    // Takes the map by value and moves it on, so a caller that no longer needs its own map can
    // hand it over with std::move and avoid a copy.
    explicit LocalSaveServerAdOperation(OrderedMap<int, ServerAd> data)
        : LocalSaveServerAdOperation(Request{.Data = std::move(data)}) {}
    OPERATION(LocalSaveServerAdOperation);
};

struct LocalSaveServerUserAdvertDataOperation : Operation {
    struct Request : BaseApiRequest {
        // May be absent, which differs from data that is present but holds only default values.
        Maybe<ServerUserAdvertSavedData> AdvertsData;
        RECORD(Request);
    };
    explicit LocalSaveServerUserAdvertDataOperation(Maybe<ServerUserAdvertSavedData> advertsData)
        : LocalSaveServerUserAdvertDataOperation(Request{.AdvertsData = std::move(advertsData)}) {}
    OPERATION(LocalSaveServerUserAdvertDataOperation);
};

struct LocalSaveServerUserBankOperation : Operation {
    struct Request : BaseApiRequest {
        Maybe<ServerUserBank> Bank;
        RECORD(Request);
    };
    explicit LocalSaveServerUserBankOperation(Maybe<ServerUserBank> bank)
        : LocalSaveServerUserBankOperation(Request{.Bank = std::move(bank)}) {}
    OPERATION(LocalSaveServerUserBankOperation);
};

struct LocalSaveServerUserCommunityOperation : Operation {
    struct Request : BaseApiRequest {
        Maybe<ServerUserCommunity> UserCommunity;
        RECORD(Request);
    };
    explicit LocalSaveServerUserCommunityOperation(Maybe<ServerUserCommunity> userCommunity)
        : LocalSaveServerUserCommunityOperation(Request{.UserCommunity = std::move(userCommunity)}) {}
    OPERATION(LocalSaveServerUserCommunityOperation);
};

struct LocalSaveServerUserFriendsOperation : Operation {
    struct Request : BaseApiRequest {
        // The values have the same type as the player's own User in
        // LocalSaveServerProfileOperation, so a change to ServerUser's JSON affects both saves.
        OrderedMap<std::string, ServerUser> Friends;
        RECORD(Request);
    };
    explicit LocalSaveServerUserFriendsOperation(OrderedMap<std::string, ServerUser> friends)
        : LocalSaveServerUserFriendsOperation(Request{.Friends = std::move(friends)}) {}
    OPERATION(LocalSaveServerUserFriendsOperation);
};

struct LocalSaveServerUserStateOperation : Operation {
    struct Request : BaseApiRequest {
        // Saves the state alone; the whole-profile operation above has no member for it.
        Maybe<ServerUserState> State;
        RECORD(Request);
    };
    explicit LocalSaveServerUserStateOperation(Maybe<ServerUserState> state)
        : LocalSaveServerUserStateOperation(Request{.State = std::move(state)}) {}
    OPERATION(LocalSaveServerUserStateOperation);
};

struct LocalSaveLifeHelpNamesOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<std::string> Names;
        RECORD(Request);
    };
    explicit LocalSaveLifeHelpNamesOperation(std::vector<std::string> names)
        : LocalSaveLifeHelpNamesOperation(Request{.Names = std::move(names)}) {}
    OPERATION(LocalSaveLifeHelpNamesOperation);
};

/// Deletes the saved game on the device, after the server has deleted the account.
struct DeleteProfileLocalOperation : Operation {
    // PLAIN_OPERATION stands in for both the constructor and OPERATION. If this operation ever has
    // to carry data, it needs a Request, a constructor and a field table like its neighbours.
    PLAIN_OPERATION(DeleteProfileLocalOperation);
};

/// Uploads the device's saved game to the server.
struct SendUserProfileToServerOperation : Operation {
    struct Request : BaseApiRequest {
        // The same two parts as in LocalSaveServerProfileOperation, but under other keys: the user
        // is "serv_user" here and "ServerUser" there. The two JSON forms can't be exchanged.
        Maybe<ServerUser> User;
        Maybe<ServerGlobalData> Global;
        RECORD(Request);
    };
    SendUserProfileToServerOperation(Maybe<ServerUser> user, Maybe<ServerGlobalData> global)
        : SendUserProfileToServerOperation(Request{.User = std::move(user), .Global = std::move(global)}) {}
    OPERATION(SendUserProfileToServerOperation);
};
