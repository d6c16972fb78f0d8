/*
 * Waits for the gateway's connect promise or tests it, and gets the server's time by asking in up
 * to two ways until HttpChannel::TimesTold differs from its value at the start.
 */
#include "service/WhenConnected.h"

#include "core/Game.h"
#include "engine/time/Streams.h"
#include "foundation/GameTime.h"
#include "net/GameNetwork.h"
#include "net/QueryErrors.h"
#include "net/operations/UserOperations.h"
#include "net/query/HttpChannel.h"
#include "service/MobileServiceProvider.h"

Promise<> WhenConnected(Counted* waiter) {
    const Promise<> connected = Game::ServiceProvider->OnConnect();
    if (!connected.IsPending()) return connected;
    const auto over = Promise<>::Pending();
    // Tests IsResolved() rather than chaining to the promise, so if the connect is rejected,
    // `over` stays pending.
    Streams::OnceWhenTrue(
        waiter, [connected] { return connected.IsResolved(); }, [wait = Settler(over)] { wait->Resolve(); });
    return over;
}

bool CanAskServer() {
    return !(Game::Network && Game::Network->IsOffline()) && !Game::ServiceProvider->OnConnect().IsPending();
}

Promise<> AskForTime() {
    if (!CanAskServer()) throw NoInternetException();
    // An answer can set the clock even if it refuses the request.
    const int toldBefore = HttpChannel::TimesTold;
    try {
        auto* const gateway = MobileServiceProvider::Current();
        co_await (gateway ? gateway->SendAhead(OnlineOperation())
                          : Game::ServiceProvider->Send(OnlineOperation(), false));
    } catch (...) {
        const Failure why = Failure::Current();
        if (!why || why.Is<NoInternetException>()) throw;
    }
    // If the first request brought no time, asking for the player's news is a second chance. An
    // unchanged count after that is a failure.
    if (HttpChannel::TimesTold == toldBefore) co_await RefreshPlayer();
    if (HttpChannel::TimesTold == toldBefore) throw ExpectedError("The server doesn't tell the time");
    GameTime::MarkNotActual();
}
