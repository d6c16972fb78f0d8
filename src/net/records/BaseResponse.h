#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Maybe.h"

#include <optional>
#include <string>

/// How an operation has changed the player's number of one item.
struct ServerItemInfo {
    std::optional<std::int64_t> Change; ///< the difference; for timed items in seconds
    /// The number that the player has afterwards; for timed items the time at which they run out.
    std::optional<std::int64_t> Count;

    RECORD(ServerItemInfo);
};

/// A summary of another saved game of the same account, by which the player can choose between the two.
struct ServerRemoteUser {
    std::string uid;
    std::string auth_key;
    int level = 0;
    std::string fn;
    int rt = 0;
    int exp = 0;
    std::string avatar;
    int money = 0;
    // The SaveHistory of the saved game.
    std::vector<std::string> saves;
    std::string played_save;

    RECORD(ServerRemoteUser);
    static constexpr bool DropsNulls = true;
};

/// The members that any answer may have, whether the server or the device gives it.
struct BaseResponse {
    std::string Error;
    std::string Warning;
    std::string Version; ///< the oldest version of the game that the server accepts
    std::int64_t TimeStamp = 0;
    std::optional<int> Ssk;    ///< the session that the server regards as valid
    std::optional<int> Fstssk; ///< a new session key
    bool IsLocal = false;      ///< the device has given this answer
    OrderedMap<int, ServerItemInfo> ChangeItems;
    std::optional<bool> ProfileChanged; ///< the server has a saved game that this device doesn't know
    Maybe<ServerRemoteUser> RemoteProfile;

    BaseResponse() = default;
    BaseResponse(const BaseResponse&) = default;
    BaseResponse(BaseResponse&&) = default;
    BaseResponse& operator=(const BaseResponse&) = default;
    BaseResponse& operator=(BaseResponse&&) = default;
    virtual ~BaseResponse() = default;

    /// Called when an answer of the server has been read. Sets the game's clock, and takes over a new session
    /// key.
    virtual void OnParsed(std::string_view originalJson);

    RECORD(BaseResponse);
};
