#pragma once

#include "engine/core/Promise.h"
#include "engine/data/EnumText.h"

#include <stdexcept>

struct BaseResponse;

// What operations are rejected with. Any other trouble on the way is a plain std::runtime_error.

enum class QueryErrorType { Network = 0, Server = 1, Version = 2, GameLogic = 3, SecondCopy = 4 };
ENUM_NAMES(QueryErrorType, ENUM_NAME(Network), ENUM_NAME(Server), ENUM_NAME(Version), ENUM_NAME(GameLogic),
           ENUM_NAME(SecondCopy));

/// The server wasn't reached, or the game hasn't connected yet.
struct NoInternetException : ExpectedError {
    NoInternetException()
        : ExpectedError("InternetReachability NotReachable") {}
};

/// The player waits no longer, but the request is on its way: what it brings must not be lost.
struct AnswerIsLate : NoInternetException {
    Promise<std::shared_ptr<BaseResponse>> Later;

    explicit AnswerIsLate(Promise<std::shared_ptr<BaseResponse>> later)
        : Later(std::move(later)) {}
};

/// The answer was an error text. When it comes unheard from the device itself, the game has asked for what
/// its own rules forbid, and that is a fault.
struct ServerLogicException : std::runtime_error {
    using runtime_error::runtime_error;
};

/// The server's own word, which the queue logs and shows.
struct ServerRefusal : ServerLogicException, Expected {
    using ServerLogicException::ServerLogicException;
};

/// The answer wasn't the server's kind of JSON; the text says where it stopped making sense.
struct UnreadableAnswer : ServerLogicException, Expected {
    using ServerLogicException::ServerLogicException;
};

/// The server has said no. An answer that can't be read may well have said yes.
inline bool IsRefusal(const Failure& failure) {
    return failure.Is<ServerLogicException>() && !failure.Is<UnreadableAnswer>();
}

struct OperationException : std::runtime_error {
    QueryErrorType ErrorType;

    explicit OperationException(QueryErrorType errorType, const std::string& text = "")
        : runtime_error(text.empty() ? "No Discription" : text)
        , ErrorType(errorType) {}
    std::string ToString() const { return "OperationException " + EnumText(ErrorType) + ": " + what(); }
};

/// Another saved game takes the place of this one, which loads anew. Nobody has made a mistake, so the
/// request is rejected with an empty failure.
inline bool IsForOtherGame(const Failure& failure) {
    return !failure;
}
