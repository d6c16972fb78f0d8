#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Maybe.h"

#include <optional>
#include <string>

/// What an answer did to one item.
struct ServerItemInfo {
    std::optional<std::int64_t> Change; ///< seconds for timed items
    std::optional<std::int64_t> Count;  ///< what the profile holds afterwards

    RECORD(ServerItemInfo);
};

/// Another copy of the account's profile, in short: enough for the player to choose between the two.
struct ServerRemoteUser {
    std::string uid;
    std::string auth_key;
    int level = 0;
    std::string fn;
    int rt = 0;
    int exp = 0;
    std::string avatar;
    int money = 0;
    // Its SaveHistory. A server may not know these: then the player is asked more often.
    std::vector<std::string> saves;
    std::string played_save;

    RECORD(ServerRemoteUser);
    static constexpr bool DropsNulls = true;
};

/// What every answer may carry, whoever gave it.
struct BaseResponse {
    std::string Error;
    std::string Warning;
    std::string Version; ///< the oldest application that the server accepts
    std::int64_t TimeStamp = 0;
    std::optional<int> Ssk;    ///< the session that the answer belongs to
    std::optional<int> Fstssk; ///< a new session key
    bool IsLocal = false;      ///< made on the device
    OrderedMap<int, ServerItemInfo> ChangeItems;
    std::optional<bool> ProfileChanged; ///< the server holds a newer profile
    Maybe<ServerRemoteUser> RemoteProfile;

    BaseResponse() = default;
    BaseResponse(const BaseResponse&) = default;
    BaseResponse(BaseResponse&&) = default;
    BaseResponse& operator=(const BaseResponse&) = default;
    BaseResponse& operator=(BaseResponse&&) = default;
    virtual ~BaseResponse() = default;

    /// For answers of the server, once they are read: sets the game's clock and takes a new session key.
    virtual void OnParsed(std::string_view originalJson);

    RECORD(BaseResponse);
};
