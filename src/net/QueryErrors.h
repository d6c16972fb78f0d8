#pragma once

#include "engine/core/Promise.h"
#include "engine/data/EnumText.h"

#include <stdexcept>

struct BaseResponse;

// Errors that reject the promise of an operation. Other failures on the way to the server are a
// std::runtime_error.

enum class QueryErrorType { Network = 0, Server = 1, Version = 2, GameLogic = 3, SecondCopy = 4 };
ENUM_NAMES(QueryErrorType, ENUM_NAME(Network), ENUM_NAME(Server), ENUM_NAME(Version), ENUM_NAME(GameLogic),
           ENUM_NAME(SecondCopy));

/// The server couldn't be reached, or the game hasn't connected to it yet.
struct NoInternetException : ExpectedError {
    NoInternetException()
        : ExpectedError("InternetReachability NotReachable") {}
};

/// The player has waited for the longest time allowed, but the request is still under way. `Later` is
/// resolved with its answer, which the caller has to apply: it may contain goods.
struct AnswerIsLate : NoInternetException {
    Promise<std::shared_ptr<BaseResponse>> Later;

    explicit AnswerIsLate(Promise<std::shared_ptr<BaseResponse>> later)
        : Later(std::move(later)) {}
};

/// The answer was an error text, so the operation was refused. If the device itself has refused it and no
/// code handles that, it is a programming error: the game has asked for something that its own rules forbid.
struct ServerLogicException : std::runtime_error {
    using runtime_error::runtime_error;
};

/// The server has refused the operation. QueryManager writes the server's text into the log, and may show it
/// to the player.
struct ServerRefusal : ServerLogicException, Expected {
    using ServerLogicException::ServerLogicException;
};

/// The answer can't be parsed, or has too many records. The text names the first error in it.
struct UnreadableAnswer : ServerLogicException, Expected {
    using ServerLogicException::ServerLogicException;
};

/// True if the operation was refused. False for an answer that can't be parsed, because the server may have
/// carried out the operation.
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

/// True if the request was rejected without an error. That happens when another saved game or another account
/// replaces the present one, after which the game loads anew.
inline bool IsForOtherGame(const Failure& failure) {
    return !failure;
}
