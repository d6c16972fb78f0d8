/*
 * Holds the transport that the whole game shares, and adapts the engine's web socket to the
 * interface for pushes. As long as no transport has been chosen, requests get an error as their
 * answer and opening a socket throws.
 */
#include "net/Transport.h"

#include "engine/net/Network.h"
#include "engine/net/WebSocket.h"
#include "engine/time/Engine.h"
#include "engine/time/Streams.h"

namespace {
Keep<Transport> current;
const bool KNOWN = RegisterReset([] { current = nullptr; });

// Passes the four events of the web socket on as its own, so that users depend on `PushSocket`
// alone.
class NetworkSocket : public PushSocket {
public:
    explicit NetworkSocket(const std::string& address)
        : PushSocket(address)
        , _socket(WebSocket::Connect(address)) {
        _socket->Opened.Add(this, [this] { Opened.Raise(); });
        _socket->Received.Add(this, [this](const std::string& text) { Received.Raise(text); });
        _socket->Failed.Add(this, [this](const std::string& reason) { Failed.Raise(reason); });
        _socket->Closed.Add(this, [this](int code) { Closed.Raise(code); });
    }
    void Deliver() override { _socket->Deliver(); }
    void Close() override { _socket->Close(); }

private:
    const Keep<WebSocket> _socket;
};
} // namespace

Transport& Transport::Current() {
    // The base class is created on first use, and again after a reset or after `Use` with null.
    if (!current) current = Make<Transport>();
    return *current;
}

void Transport::Use(Keep<Transport> transport) {
    current = std::move(transport);
}

Promise<HttpAnswer> Transport::Send(const HttpRequest& request) {
    // The wait for the next frame keeps the promise pending when `Send` returns, so callers can
    // attach their handlers first.
    return Streams::NextFrame().Then([] { return HttpAnswer{.error = "There is no network"}; });
}

Keep<PushSocket> Transport::OpenSocket(const std::string& address) {
    throw std::runtime_error("There is no network");
}

bool NetworkTransport::Reachable() const {
    return Network::Reachable();
}

Keep<PushSocket> NetworkTransport::OpenSocket(const std::string& address) {
    return Make<NetworkSocket>(address);
}
