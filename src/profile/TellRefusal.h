#pragma once

#include "core/Game.h"
#include "net/QueryErrors.h"
#include "profile/RewardScreens.h"

/// The queue tells the player of a missing connection, but not that the server has said no, or has failed.
/// Where the player has asked for something and would see nothing come of it, this does; it gives the same
/// promise back. Where a "no" can have only one reason, `reason` is the key of its text.
template <class T>
Promise<T> TellRefusal(Promise<T> request, const char* reason = "team_request_failed") {
    request.WithoutValue().Catch(nullptr, [reason](const Failure& why) {
        if (why && !why.Is<NoInternetException>())
            RewardScreens::DropText(Game::Localize(IsRefusal(why) ? reason : "team_request_failed"));
    });
    return request;
}
