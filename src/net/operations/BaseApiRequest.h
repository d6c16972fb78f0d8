#pragma once

#include "core/UpCall.h"
#include "engine/data/Records.h"

#include <optional>
#include <string>

struct AdOptions;

/// The base of all requests. Requests to the account endpoints derive from it directly, all others from
/// BaseApiRequest.
struct BaseRequest {};

/// The data that is sent with every action: who sends it, when, from where in the game, and in which session.
struct BaseApiRequest : BaseRequest {
    // The advert that the player has watched for this action. Without an advert, `adp_id` is 0.
    int tp = 0;
    int adp_id = 0;
    std::int64_t AdShowTime = 0;
    Json AdvertParams;

    std::string Action;
    /// The running number of the request; 0 if the request has none, or none yet.
    std::uint32_t Sequence = 0;
    double LeftAt = 0; ///< when the request was sent, by Clock::UnscaledTime; not sent to the server
    std::optional<int> Ssk;
    std::string Uid, Muid, AuthKey, SocialNetwork;
    std::int64_t Time = 0, ServerTime = 0;
    std::int64_t Group = 0;
    std::string Version;
    std::string CurrentLocation, LastWindow, UserState;

    BaseApiRequest();
    void FillEnvelope(std::string action);
    /// Adds the advert that the player has watched for this action. Does nothing if `adOptions` is null.
    void UpdateByAdOptions(const AdOptions* adOptions);
    void PrepareToSend();
    /// Empties the members that a batch has only once for all its requests, such as the player's id.
    void SetAsMulti();

    /// The code of the league that the player is in, or else the number of the location that the player
    /// rebuilds. "" until the game has loaded.
    static inline ModelCall<std::string()> GetCurrentLocation;
    static inline ModelCall<std::string()> GetUserState;

    RECORD(BaseApiRequest);

    /// Lists a request's members and their JSON keys. The rows `own` are written before those of
    /// BaseApiRequest, and the rows `late` in the middle of them.
    static FieldTable Table(const char* name, FieldRows own, FieldRows late = {});
};

/// Lists the members and JSON keys of a request that derives from BaseApiRequest.
#define REQUEST_FIELDS(Type, ...)                                                                            \
    const FieldTable& Type::Fields() {                                                                       \
        static const FieldTable table = Table(#Type, {__VA_ARGS__});                                         \
        return table;                                                                                        \
    }                                                                                                        \
    static_assert(std::is_base_of_v<BaseApiRequest, Type>)
/// Begins the `late` rows in a list of REQUEST_FIELDS: see `BaseApiRequest::Table`.
#define LATE_ROWS                                                                                            \
    }                                                                                                        \
    , {

/// The ids and keys of the player's account and of this install. All are empty while there is no
/// `Game::User`.
struct AccountKeys {
    std::string Uid, AuthKey, MobileUid, MobileAuthKey;

    static inline ModelCall<AccountKeys()> Current;
};
