#pragma once

#include "config/items/ItemCount.h"
#include "config/store/ModelVersionData.h"
#include "net/operations/Operation.h"

// The player's own data: profile, name, settings.

/// The first question of every start: the whole profile, which is made if there is none.
struct UserInfoOperation : Operation {
    struct Request : BaseApiRequest {
        OrderedMap<std::string, std::int64_t> Versions; ///< of the configuration files
        std::optional<ModelVersionData> ModelData;
        OrderedMap<std::string, std::string> DeviceInfo;
        RECORD(Request);
    };
    explicit UserInfoOperation(OrderedMap<std::string, std::int64_t> versions = {},
                               std::optional<ModelVersionData> modelData = {});
    OPERATION(UserInfoOperation);
};

/// What only the server knows of the player: offers, events, team.
struct ServerUserInfoOperation : Operation {
    struct Request : BaseApiRequest {
        bool Relogin = false;
        std::vector<std::string> Saves; ///< see SaveHistory
        RECORD(Request);
    };
    explicit ServerUserInfoOperation(bool relogin, std::vector<std::string> saves = {})
        : ServerUserInfoOperation(Request{.Relogin = relogin, .Saves = std::move(saves)}) {}
    OPERATION(ServerUserInfoOperation);
};

/// The profile of a player on a web page, who has no device to keep it.
struct LoadUserOperation : Operation {
    PLAIN_OPERATION(LoadUserOperation);
};

/// Each sender fills what it changes: UserNameOperation({.FirstName = name}).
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
        std::string Confirm; ///< what the player typed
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

/// The game has forgotten a social account that its owner deleted.
struct FBDeleteConfirmOperation : Operation {
    PLAIN_OPERATION(FBDeleteConfirmOperation);
};
