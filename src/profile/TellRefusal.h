#pragma once

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "foundation/GameTime.h"
#include "net/ServerWait.h"
#include "profile/RewardScreens.h"

/// The key of the text that a list shows if the request for its rows has failed.
inline const char* WhyNothingCame(const Failure& why) {
    return why.Is<NoInternetException>() ? "no_connection" : "server_not_available_title";
}

/// Usually shows the player a short text if the request fails, but never if the connection is missing.
/// Returns `request`. `reason` is the key of the text for a refusal. A refusal before the time `from`, such
/// as the end of an event, gets a general text.
template <class T>
Promise<T> TellRefusal(Promise<T> request, const char* reason = "team_request_failed",
                       std::int64_t from = 0) {
    const bool isWaitedFor = Game::Locker && Game::Locker->IsLocked;
    const Ref<Counted> screen = Screens::InFront();
    request.WithoutValue().Catch(nullptr, [=](const Failure& why) {
        // A refusal can mean that the device's data is outdated.
        if (IsRefusal(why)) Game::GetServerUserInfo();
        if (!isWaitedFor && !Screens::IsStillIn(screen)) return;
        // The number of seconds by which the server's clock may be ahead of `GameTime`.
        constexpr int ahead = 2;
        const bool isForReason = IsRefusal(why) && GameTime::Now() + ahead >= from;
        if (why && !why.Is<NoInternetException>())
            RewardScreens::DropText(Game::Localize(isForReason ? reason : "team_request_failed"));
    });
    return request;
}

/// Locks the input until `asked` has ended, but not for longer than about fifteen seconds. Tells the player
/// if `asked` fails or takes too long. Wrap the operations of `asked` in `Quietly` or `WhileAwaited`, so that
/// the player isn't told twice.
template <class T>
Promise<T> AwaitByPlayer(const Promise<T>& asked, const char* reason = "team_request_failed",
                         std::int64_t from = 0) {
    const Promise<T> told = ServerWait::For(asked);
    told.WithoutValue().Catch(nullptr, [](const Failure& why) {
        if (why.Is<NoInternetException>()) Screens::ShowNoConnection();
    });
    return TellRefusal(told, reason, from);
}
