#pragma once

#include "engine/net/HttpRequest.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

/// A small server for this machine alone: it answers HTTP requests, one on each connection, and pushes texts
/// to WebSockets, on one port of the loopback address. It never waits; its owner calls Poll. Anybody may talk
/// to it, so it bounds what they can take of its time and memory, and refuses web pages from elsewhere.
class LoopbackServer {
public:
    /// Gets the path without the query; the answer's status and bytes are sent.
    using Handler = std::function<HttpAnswer(std::string_view path, std::string_view body)>;
    struct Certificate {
        std::string file, keyFile;
    };

    /// Port 0 takes a free one. With a certificate it speaks TLS. Throws when the port can't be had.
    LoopbackServer(int port, Handler handler, const Certificate& certificate = {});
    ~LoopbackServer();

    int Port() const;
    void Poll();
    /// When too many listen, those with such addresses stay.
    void Prefer(std::function<bool(std::string_view address)> isExpected);
    /// Sends the text to every WebSocket whose address, from its path on, is wanted. One that opens within
    /// the next seconds gets it, too: a client that was told of a channel needs a moment to listen to it.
    void Push(std::function<bool(std::string_view address)> wanted, std::string text);

private:
    struct State;
    const std::unique_ptr<State> _state;
};
