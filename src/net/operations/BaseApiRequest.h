#pragma once

#include "core/UpCall.h"
#include "engine/data/Records.h"

#include <optional>
#include <string>

struct AdOptions;

/// What every request is. Those of the account endpoints are no more than that.
struct BaseRequest {};

/// The envelope that travels with every action: who sends it, when, from where in the game, and in which
/// session. It is filled when its operation is made.
struct BaseApiRequest : BaseRequest {
    // A watched advert; the point's number is 0 without one.
    int tp = 0;
    int adp_id = 0;
    std::int64_t AdShowTime = 0;
    Json AdvertParams;

    std::string Action;
    std::uint32_t Sequence = 0; ///< given by whoever answers or sends it; 0 inside a batch
    double LeftAt = 0;          ///< by Clock::UnscaledTime; not sent
    std::optional<int> Ssk;
    std::string Uid, Muid, AuthKey, SocialNetwork;
    std::int64_t Time = 0, ServerTime = 0;
    std::int64_t Group = 0;
    std::string Version;
    std::string CurrentLocation, LastWindow, UserState;

    BaseApiRequest();
    void FillEnvelope(std::string action);
    /// Null changes nothing.
    void UpdateByAdOptions(const AdOptions* adOptions);
    void PrepareToSend();
    /// Leaves out what the batch says once for all.
    void SetAsMulti();

    /// The league, or else the number of the place; "" until the game has loaded.
    static inline ModelCall<std::string()> GetCurrentLocation;
    static inline ModelCall<std::string()> GetUserState;

    RECORD(BaseApiRequest);

    /// A request's own rows go ahead of the envelope's; the `late` ones stand in the middle of it.
    static FieldTable Table(const char* name, FieldRows own, FieldRows late = {});
};

/// RECORD_FIELDS for a request with an envelope.
#define REQUEST_FIELDS(Type, ...)                                                                            \
    const FieldTable& Type::Fields() {                                                                       \
        static const FieldTable table = Table(#Type, {__VA_ARGS__});                                         \
        return table;                                                                                        \
    }                                                                                                        \
    static_assert(std::is_base_of_v<BaseApiRequest, Type>)
/// In such a table: the rows from here on are the late ones.
#define LATE_ROWS                                                                                            \
    }                                                                                                        \
    , {

/// The player's account, as requests name it. All empty while there is no player.
struct AccountKeys {
    std::string Uid, AuthKey, MobileUid, MobileAuthKey;

    static inline ModelCall<AccountKeys()> Current;
};
