#pragma once

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/QueryErrors.h"

struct BaseApiResponse;

/// Throws the answer's error text as a ServerLogicException; applies any other answer to the model.
void ApplyOrThrow(const BaseApiResponse& answer);
/// For a request that the player has stopped waiting for: what it gives isn't lost.
void ApplyWhenItComes(const AnswerIsLate& late);

/// The way to ask the server, or the device in its place, for something that changes the player. When the
/// promise is resolved the model has the change, rewards included; a refusal rejects it and changes nothing.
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
