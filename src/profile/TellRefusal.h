#pragma once

#include "core/Game.h"
#include "core/Screens.h"
#include "net/QueryErrors.h"
#include "profile/RewardScreens.h"

/// The key of what a list says in place of the rows that the server hasn't given.
inline const char* WhyNothingCame(const Failure& why) {
    return why.Is<NoInternetException>() ? "no_connection" : "server_not_available_title";
}

/// The queue tells the player of a missing connection, but not that the server has said no, or has failed.
/// Where the player has asked for something and would see nothing come of it, this does; it gives the same
/// promise back. Where a "no" can have only one reason, `reason` is the key of its text. Who has gone into a
/// level since isn't disturbed there.
template <class T>
Promise<T> TellRefusal(Promise<T> request, const char* reason = "team_request_failed") {
    request.WithoutValue().Catch(nullptr, [reason, place = Ref(Screens::InFront())](const Failure& why) {
        if (Game::IsInGame() && !Screens::IsStillIn(place)) return;
        if (why && !why.Is<NoInternetException>())
            RewardScreens::DropText(Game::Localize(IsRefusal(why) ? reason : "team_request_failed"));
    });
    return request;
}
