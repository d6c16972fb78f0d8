#include "service/WhenConnected.h"

#include "core/Game.h"
#include "engine/time/Streams.h"
#include "foundation/GameTime.h"
#include "net/GameNetwork.h"
#include "net/QueryErrors.h"
#include "net/operations/UserOperations.h"
#include "service/IServiceProvider.h"

Promise<> WhenConnected(Counted* waiter) {
    const Promise<> connected = Game::ServiceProvider->OnConnect();
    if (!connected.IsPending()) return connected;
    const auto over = Promise<>::Pending();
    Streams::OnceWhenTrue(
        waiter, [connected] { return connected.IsResolved(); }, [wait = Settler(over)] { wait->Resolve(); });
    return over;
}

bool CanAskServer() {
    return !(Game::Network && Game::Network->IsOffline()) && !Game::ServiceProvider->OnConnect().IsPending();
}

Promise<> AskForTime(bool needLock) {
    if (!CanAskServer()) throw NoInternetException();
    // Every answer says how late it is.
    co_await Game::ServiceProvider->RequestPromise(OnlineOperation(), needLock);
    GameTime::MarkNotActual();
}
