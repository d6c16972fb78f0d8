#pragma once

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/QueryErrors.h"

struct BaseApiResponse;

/// If the answer has an error text, throws it as a ServerLogicException. Otherwise updates `Game::User` and
/// the other models from the answer.
void ApplyOrThrow(const BaseApiResponse& answer);
/// Applies a late answer when it arrives, so that the player still gets the rewards.
void ApplyWhenItComes(const AnswerIsLate& late);

/// Sends an operation that changes what the player has, and applies the answer. When the promise is resolved,
/// `Game::User` has the change. If the operation is refused, the promise is rejected, and nothing changes.
///
///     const auto answer = co_await SendAndApply(QuestFinishOperation(quest, location));
template <class Op>
Promise<std::shared_ptr<typename Op::Response>> SendAndApply(Op operation, bool needLock = true) {
    std::shared_ptr<typename Op::Response> answer;
    try {
        answer = co_await Game::ServiceProvider->RequestPromise(std::move(operation), needLock);
    } catch (const AnswerIsLate& late) {
        ApplyWhenItComes(late);
        throw;
    }
    ApplyOrThrow(*answer);
    co_return answer;
}
