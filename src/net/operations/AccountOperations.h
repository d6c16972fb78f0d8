#pragma once

#include "net/operations/Operation.h"
#include "net/push/WebSocketSettings.h"

// Making, finding and linking the player's account, and the server's settings for this run. All but the last
// have an endpoint of their own and no envelope.

/// Makes a new install known.
struct RegisterOperation : Operation {
    struct Request : BaseRequest {
        Json AttributionData;
        std::string AttributionId;
        std::string SocialNetwork;
        std::string advertising_id;
        std::string fl_uid;
        std::string fl_auth_key;
        std::string model;
        std::string Test;
        std::string Version;
        int Group = 0;
        RECORD(Request);
    };
    struct Response : BaseResponse {
        std::string MobileUid;
        std::string MobileAuthKey;
        int WaitModel = 0; ///< seconds that the start may wait for new configuration
        bool Gdpr = false; ///< the player must be asked for consent
        RECORD(Response);
        void AfterRead();
    };
    /// `attributionData` tells which advert brought the player; null while nobody knows.
    explicit RegisterOperation(std::string socialNetwork, Json attributionData = {},
                               std::string accountUid = "", std::string accountAuthKey = "",
                               std::string test = "");
    OPERATION(RegisterOperation);
};

/// The account that this install is bound to.
struct GetProfileOperation : Operation {
    struct Request : BaseRequest {
        std::string SocialNetwork;
        std::string MobileUid;
        std::string MobileAuthKey;
        std::string Hardware;
        std::string Version;
        RECORD(Request);
    };
    struct Response : BaseResponse {
        std::string Uid;
        std::string AuthKey;
        RECORD(Response);
    };
    GetProfileOperation(std::string socialNetwork, std::string mobileUid, std::string mobileAuthKey,
                        std::string hardware = "");
    OPERATION(GetProfileOperation);
};

struct SocialAuthRequest : BaseRequest {
    std::string Code;
    std::string AuthToken;
    std::string SocialNetwork;
    std::string AuthSn; ///< the network that signs in
    int Info = 0;       ///< 1 only asks, 0 links
    std::string Uid;
    std::string AuthKey;
    std::string MobileUid;
    std::string MobileAuthKey;
    RECORD(SocialAuthRequest);
};

/// The account that a social one is linked to, if any.
struct SocialAuthResponse : BaseResponse {
    std::string Uid;
    std::string AuthKey;
    int Level = 0;
    std::string FirstName;
    std::int64_t LastOnline = 0;
    int Exp = 0;
    std::string Avatar;
    RECORD(SocialAuthResponse);
};

/// Only asks.
struct GetSNUserInfoOperation : Operation {
    using Request = SocialAuthRequest;
    struct Response : SocialAuthResponse {
        int Money = 0;
        RECORD(Response);
    };
    GetSNUserInfoOperation(std::string authToken, std::string authSn);
    OPERATION(GetSNUserInfoOperation);
};

/// Makes it this install's own.
struct LinkToSNOperation : Operation {
    using Request = SocialAuthRequest;
    struct Response : SocialAuthResponse {
        Json::Map Files; ///< newer configuration, by name
        Maybe<ServerUser> Profile;
        Maybe<ServerGlobalData> Global;
        RECORD(Response);
    };
    LinkToSNOperation(std::string currentUid, std::string authToken, std::string authSn);
    OPERATION(LinkToSNOperation);
};

/// Binds this install to the account.
struct UpdateLinkOperation : Operation {
    struct Request : BaseRequest {
        std::string Uid;
        std::string AuthKey;
        std::string MobileUid;
        std::string MobileAuthKey;
        bool NeedProfile = false; ///< the player chose the server's progress
        std::string SocialNetwork;
        RECORD(Request);
    };
    struct Response : BaseResponse {
        Maybe<ServerUser> Profile;
        Maybe<ServerGlobalData> Global;
        RECORD(Response);
    };
    explicit UpdateLinkOperation(bool needProfile);
    OPERATION(UpdateLinkOperation);
};

/// In the answer a 0 or nothing leaves a setting as it is. A number with which nobody could play is read as
/// the nearest one that makes sense.
struct GetServerOperation : Operation {
    struct Request : BaseApiRequest {
        OrderedMap<std::string, std::string> DeviceInfo;
        bool CleanSeq = false;          ///< the journal was empty at the start
        std::vector<std::string> Saves; ///< see SaveHistory
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        std::string ServerAddress;
        bool NativeQuit = false;
        int CrashlogDelay = 0;
        std::string PartsUrl;
        std::string CatalogsUrl;
        std::vector<std::string> PreloadCatalogs;
        int Fps = 0;
        int PingInterval = 0;
        std::optional<int> LogsBatch; ///< records of the journal in one upload
        std::optional<int> RequestTimeout;
        std::vector<std::string> ProfileUpdateActions; ///< after these the whole profile is sent
        std::optional<int> WaitModel;
        std::vector<std::string> Langs;
        bool FbDelete = false; ///< the social account is gone
        std::optional<WebSocketSettings> WebSocket;
        std::string CrashUrl;
        int MaxCrashForSession = 0;
        RECORD(Response);
        void AfterRead();
    };
    explicit GetServerOperation(bool cleanSeq, std::vector<std::string> saves = {});
    OPERATION(GetServerOperation);
};
