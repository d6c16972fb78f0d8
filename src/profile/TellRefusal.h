#pragma once

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "foundation/GameTime.h"
#include "net/ServerWait.h"
#include "profile/RewardScreens.h"

/// The key of what a list says in place of the rows that the server hasn't given.
inline const char* WhyNothingCame(const Failure& why) {
    return why.Is<NoInternetException>() ? "no_connection" : "server_not_available_title";
}

/// The queue tells the player of a missing connection, but not that the server has said no, or has failed.
/// Where the player has asked for something and would see nothing come of it, this does; it gives the same
/// promise back. Where a "no" can have only one reason, `reason` is the key of its text; with `from`, it can
/// have only that one from then on, as when an event ends. Who could go on meanwhile, and has, isn't told.
/// After a "no" the game asks what has changed.
template <class T>
Promise<T> TellRefusal(Promise<T> request, const char* reason = "team_request_failed",
                       std::int64_t from = 0) {
    const bool isWaitedFor = Game::Locker && Game::Locker->IsLocked;
    const Ref<Counted> screen = Screens::InFront();
    request.WithoutValue().Catch(nullptr, [=](const Failure& why) {
        if (IsRefusal(why)) Game::GetServerUserInfo(); // the player was shown what isn't so any more
        if (!isWaitedFor && !Screens::IsStillIn(screen)) return;
        constexpr int ahead = 2; // the server's clock may be, by so many seconds
        const bool isForReason = IsRefusal(why) && GameTime::Now() + ahead >= from;
        if (why && !why.Is<NoInternetException>())
            RewardScreens::DropText(Game::Localize(isForReason ? reason : "team_request_failed"));
    });
    return request;
}

/// The player waits for this, however many requests it takes, and is told when it fails or takes too long. It
/// goes on all the same. The requests are asked `Quietly`.
template <class T>
Promise<T> AwaitByPlayer(const Promise<T>& asked, const char* reason = "team_request_failed",
                         std::int64_t from = 0) {
    const Promise<T> told = ServerWait::For(asked);
    told.WithoutValue().Catch(nullptr, [](const Failure& why) {
        if (why.Is<NoInternetException>()) Screens::ShowNoConnection();
    });
    return TellRefusal(told, reason, from);
}
