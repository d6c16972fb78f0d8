#pragma once

#include "core/Game.h"
#include "net/QueryErrors.h"
#include "profile/RewardScreens.h"

/// The queue tells the player of a missing connection, but not that the server has said no, or has failed.
/// Where the player has asked for something and would see nothing come of it, this does; it gives the same
/// promise back.
template <class T>
Promise<T> TellRefusal(Promise<T> request) {
    request.WithoutValue().Catch([](const Failure& why) {
        if (why && !why.Is<NoInternetException>())
            RewardScreens::DropText(Game::Localize("team_request_failed"));
    });
    return request;
}
