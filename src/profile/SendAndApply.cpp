#include "profile/SendAndApply.h"

#include "net/QueryErrors.h"
#include "net/records/BaseApiResponse.h"
#include "profile/ServerDataUpdater.h"

void ApplyOrThrow(const BaseApiResponse& answer) {
    if (!answer.Error.empty()) throw ServerLogicException(answer.Error);
    Game::ServerDataUpdater->Update(answer);
}
