#pragma once

#include "config/items/ItemCount.h"
#include "config/store/ModelVersionData.h"
#include "net/operations/Operation.h"

// Operations for the player's data, such as the saved game, name and settings.

/// Asks for the saved game when the game loads. If there is none, a new player's is made.
struct UserInfoOperation : Operation {
    struct Request : BaseApiRequest {
        /// Version numbers of the configuration files, by name.
        OrderedMap<std::string, std::int64_t> Versions;
        std::optional<ModelVersionData> ModelData;
        OrderedMap<std::string, std::string> DeviceInfo;
        RECORD(Request);
    };
    explicit UserInfoOperation(OrderedMap<std::string, std::int64_t> versions = {},
                               std::optional<ModelVersionData> modelData = {});
    OPERATION(UserInfoOperation);
};

/// Asks the server for news of the player's offers, events, team and more.
struct ServerUserInfoOperation : Operation {
    struct Request : BaseApiRequest {
        bool Relogin = false;
        std::vector<std::string> Saves; ///< ids of the saved game's uploads: see SaveHistory
        RECORD(Request);
    };
    explicit ServerUserInfoOperation(bool relogin, std::vector<std::string> saves = {})
        : ServerUserInfoOperation(Request{.Relogin = relogin, .Saves = std::move(saves)}) {}
    OPERATION(ServerUserInfoOperation);
};

/// Asks the server for the saved game of a player who plays on a web page.
struct LoadUserOperation : Operation {
    PLAIN_OPERATION(LoadUserOperation);
};

/// Tells the server the player's name, picture or other facts. Members that aren't set change nothing there:
/// `UserNameOperation({.FirstName = name})`.
struct UserNameOperation : Operation {
    struct Request : BaseApiRequest {
        std::string FirstName;
        std::string LastName;
        std::string AdvertId;
        std::string CloudMessagingToken;
        std::string AttributionId;
        std::optional<int> AvatarId;
        std::optional<int> AvatarFrameId;
        std::string Lang;
        int TimeZoneOffset = 0; ///< minutes behind UTC: -180 for UTC+3
        RECORD(Request);
    };
    OPERATION(UserNameOperation);
};

struct SettingsSetOperation : Operation {
    struct Request : BaseApiRequest {
        Json::Map Settings;
        RECORD(Request);
    };
    explicit SettingsSetOperation(Json::Map settings)
        : SettingsSetOperation(Request{.Settings = std::move(settings)}) {}
    OPERATION(SettingsSetOperation);
};

struct SaveAvatarOperation : Operation {
    struct Request : BaseApiRequest {
        int AvatarId = 0;
        int FrameId = 0;
        RECORD(Request);
    };
    SaveAvatarOperation(int avatarId, int frameId)
        : SaveAvatarOperation(Request{.AvatarId = avatarId, .FrameId = frameId}) {}
    OPERATION(SaveAvatarOperation);
};

struct SaveUserInfoStatsOperation : Operation {
    struct Request : BaseApiRequest {
        Maybe<ServerUserInfo> Info;
        RECORD(Request);
    };
    explicit SaveUserInfoStatsOperation(Maybe<ServerUserInfo> info)
        : SaveUserInfoStatsOperation(Request{.Info = std::move(info)}) {}
    OPERATION(SaveUserInfoStatsOperation);
};

struct SaveUserInfoOperation : Operation {
    struct Request : BaseApiRequest {
        Maybe<BaseApiResponse> Data;
        RECORD(Request);
    };
    explicit SaveUserInfoOperation(Maybe<BaseApiResponse> data)
        : SaveUserInfoOperation(Request{.Data = std::move(data)}) {}
    OPERATION(SaveUserInfoOperation);
};

struct OnlineOperation : Operation {
    PLAIN_OPERATION(OnlineOperation);
};

struct UpdateReturnRewardOperation : Operation {
    struct Response : BaseApiResponse {
        int rs = 0;
        std::vector<ItemCount> RewardAdded;
        RECORD(Response);
    };
    PLAIN_OPERATION(UpdateReturnRewardOperation);
};

struct DeleteProfileOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Confirm; ///< the word that the player has typed as a confirmation
        std::string AdvertId;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        bool Success = false;
        RECORD(Response);
    };
    DeleteProfileOperation(std::string confirm, std::string advertId)
        : DeleteProfileOperation(Request{.Confirm = std::move(confirm), .AdvertId = std::move(advertId)}) {}
    OPERATION(DeleteProfileOperation);
};

/// Tells the server that the game has signed out of a social account that was deleted.
struct FBDeleteConfirmOperation : Operation {
    PLAIN_OPERATION(FBDeleteConfirmOperation);
};
