#pragma once

#include "engine/net/HttpRequest.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

/// A small server at 127.0.0.1, which only programs on this machine can reach. It answers HTTP requests, and
/// pushes texts to WebSockets. It never blocks; its owner has to call `Poll`. The server limits the time of
/// requests and the memory for clients, and refuses requests whose Origin header names another site.
class LoopbackServer {
public:
    /// Answers a request. Gets the path without the query. Only the answer's `status` and `bytes` are sent.
    using Handler = std::function<HttpAnswer(std::string_view path, std::string_view body)>;
    struct Certificate {
        std::string file, keyFile;
    };

    /// Opens the port; 0 chooses a free one. With a certificate, the server uses TLS. Throws
    /// std::runtime_error if the server can't start.
    LoopbackServer(int port, Handler handler, const Certificate& certificate = {});
    ~LoopbackServer();

    int Port() const;
    void Poll();
    /// Sets which WebSockets are dropped last when there are too many clients, or they take too much memory:
    /// those for whose address `isExpected` returns true.
    void Prefer(std::function<bool(std::string_view address)> isExpected);
    /// Sends the text to each WebSocket for whose address (path and query) `wanted` returns true. Such a
    /// WebSocket also gets the text if it connects within the next 3 seconds.
    void Push(std::function<bool(std::string_view address)> wanted, std::string text);

private:
    struct State;
    const std::unique_ptr<State> _state;
};
