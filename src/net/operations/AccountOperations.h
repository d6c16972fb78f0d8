#pragma once

#include "net/operations/Operation.h"
#include "net/push/WebSocketSettings.h"

// Operations that register this install, find the player's account and link it, and ask for the server's
// settings. Only the request of GetServerOperation is a BaseApiRequest.

/// Registers a new install with the server, which gives it an id and a key.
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
        int WaitModel = 0; ///< additional seconds that the start may wait for new configuration
        bool Gdpr = false; ///< the player must be asked for consent
        RECORD(Response);
        void AfterRead();
    };
    /// `attributionData` tells by which advert the player has found the game; null if that isn't known.
    explicit RegisterOperation(std::string socialNetwork, Json attributionData = {},
                               std::string accountUid = "", std::string accountAuthKey = "",
                               std::string test = "");
    OPERATION(RegisterOperation);
};

/// Gets an account for this install from the server.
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
    std::string AuthSn; ///< the network to which `AuthToken` belongs
    int Info = 0;       ///< 1: asks for the account; 0: also moves this install to it
    std::string Uid;
    std::string AuthKey;
    std::string MobileUid;
    std::string MobileAuthKey;
    RECORD(SocialAuthRequest);
};

/// The game account that is linked to the token in the request.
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

/// Asks which game account belongs to the player's account of a social network. If there is none yet, the
/// server links the present one.
struct GetSNUserInfoOperation : Operation {
    using Request = SocialAuthRequest;
    struct Response : SocialAuthResponse {
        int Money = 0;
        RECORD(Response);
    };
    GetSNUserInfoOperation(std::string authToken, std::string authSn);
    OPERATION(GetSNUserInfoOperation);
};

/// Moves this install to the game account that is linked to a token, such as that of a social network.
struct LinkToSNOperation : Operation {
    using Request = SocialAuthRequest;
    struct Response : SocialAuthResponse {
        Json::Map Files; ///< configuration files, by name
        Maybe<ServerUser> Profile;
        Maybe<ServerGlobalData> Global;
        RECORD(Response);
    };
    LinkToSNOperation(std::string currentUid, std::string authToken, std::string authSn);
    OPERATION(LinkToSNOperation);
};

/// Binds this install to the player's present account on the server.
struct UpdateLinkOperation : Operation {
    struct Request : BaseRequest {
        std::string Uid;
        std::string AuthKey;
        std::string MobileUid;
        std::string MobileAuthKey;
        bool NeedProfile = false; ///< asks for the server's saved game, too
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

/// Asks the server for its settings, such as addresses and limits.
struct GetServerOperation : Operation {
    struct Request : BaseApiRequest {
        OrderedMap<std::string, std::string> DeviceInfo;
        bool CleanSeq = false;          ///< the device has nothing left to report from earlier
        std::vector<std::string> Saves; ///< ids of the saved game's uploads: see SaveHistory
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
        std::optional<int> LogsBatch; ///< how many journal records one upload may have
        std::optional<int> RequestTimeout;
        /// The actions after which the device uploads its saved game.
        std::vector<std::string> ProfileUpdateActions;
        std::optional<int> WaitModel;
        std::vector<std::string> Langs;
        bool FbDelete = false; ///< the player's social account was deleted
        std::optional<WebSocketSettings> WebSocket;
        std::string CrashUrl;
        int MaxCrashForSession = 0;
        RECORD(Response);
        void AfterRead();
    };
    explicit GetServerOperation(bool cleanSeq, std::vector<std::string> saves = {});
    OPERATION(GetServerOperation);
};
