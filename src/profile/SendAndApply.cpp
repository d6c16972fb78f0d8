/*
 * Applies answers that come in time and late ones through the same check for errors, so a refused
 * operation changes no model.
 */
#include "profile/SendAndApply.h"

#include "net/records/BaseApiResponse.h"
#include "profile/ServerDataUpdater.h"

void ApplyOrThrow(const BaseApiResponse& answer) {
    if (!answer.Error.empty()) throw ServerLogicException(answer.Error);
    Game::ServerDataUpdater->Update(answer);
}

void ApplyWhenItComes(const AnswerIsLate& late) {
    late.Later.Then(Game::ServerDataUpdater, [](const std::shared_ptr<BaseResponse>& answer) {
        // Answers of other types carry nothing for the models and are ignored.
        if (const auto* news = dynamic_cast<const BaseApiResponse*>(answer.get())) ApplyOrThrow(*news);
    });
}
