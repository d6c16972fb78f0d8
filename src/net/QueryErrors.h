#pragma once

#include "engine/core/Promise.h"
#include "engine/data/EnumText.h"

#include <stdexcept>

struct BaseResponse;

enum class QueryErrorType { Network = 0, Server = 1, Version = 2, GameLogic = 3, SecondCopy = 4 };
ENUM_NAMES(QueryErrorType, ENUM_NAME(Network), ENUM_NAME(Server), ENUM_NAME(Version), ENUM_NAME(GameLogic),
           ENUM_NAME(SecondCopy));

/// The server couldn't be reached or hasn't answered in time, or the game hasn't connected to it yet.
struct NoInternetException : ExpectedError {
    NoInternetException()
        : ExpectedError("InternetReachability NotReachable") {}
};

/// The player has waited for the longest time allowed, but the request is still under way. `Later` is the
/// promise of its answer. The caller has to apply that answer, because it may contain rewards.
struct AnswerIsLate : NoInternetException {
    Promise<std::shared_ptr<BaseResponse>> Later;

    explicit AnswerIsLate(Promise<std::shared_ptr<BaseResponse>> later)
        : Later(std::move(later)) {}
};

/// The operation was refused, or its answer can't be used. If the device itself has refused the operation and
/// no code handles this error, the error is reported.
struct ServerLogicException : std::runtime_error {
    using runtime_error::runtime_error;
};

/// The server has refused the operation, or lacks what was asked for.
struct ServerRefusal : ServerLogicException, Expected {
    using ServerLogicException::ServerLogicException;
};

/// The answer can't be used. The error's text says why.
struct UnreadableAnswer : ServerLogicException, Expected {
    using ServerLogicException::ServerLogicException;
};

/// True if the operation was refused. False for an answer that can't be used, because the server may have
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

/// True if the request was rejected without an error, such as after a change of the account.
inline bool IsForOtherGame(const Failure& failure) {
    return !failure;
}
