#include "engine/net/LoopbackServer.h"

#include "engine/time/Clock.h"

#include <deque>
#include <libwebsockets.h>
#include <stdexcept>
#include <unordered_map>

namespace {
constexpr std::size_t LargestRequest = 4 << 20;
// The library closes a connection if the callback's result isn't 0.
constexpr int GoOn = 0, HangUp = -1;
constexpr double SecondsKept = 3; ///< the time for which a push is kept for WebSockets that connect late

// Limits for clients, because any program on this machine may connect. Beyond these limits, the server drops
// connections.
constexpr double LongestRequest = 30; ///< seconds until a request must be complete
constexpr std::size_t MostConnections = 256, MostBytes = 64 << 20;

// Returns "" if the header is missing. The extra byte holds the terminating zero that the library
// writes, and `resize` cuts it off; a negative result, which means an error, becomes length 0.
std::string Header(lws* socket, lws_token_indexes which) {
    std::string text(static_cast<std::size_t>(lws_hdr_total_length(socket, which)) + 1, '\0');
    text.resize(std::max(0, lws_hdr_copy(socket, text.data(), static_cast<int>(text.size()), which)));
    return text;
}

/// Sends bytes. The library needs free space in front of them, and keeps what the socket doesn't accept at
/// once.
int Write(lws* socket, std::string_view bytes, lws_write_protocol kind) {
    std::string buffer = std::string(LWS_PRE, '\0').append(bytes);
    const int written =
        lws_write(socket, reinterpret_cast<unsigned char*>(buffer.data()) + LWS_PRE, bytes.size(), kind);
    return written < 0 ? HangUp : GoOn;
}
} // namespace

struct LoopbackServer::State {
    struct Connection {
        double since = Clock::RealTime();
        std::string address, body; ///< address and content of the client's request
        bool isListening = false;
        std::deque<std::string> pushes; ///< texts that are still to be sent to this WebSocket

        std::size_t Bytes() const {
            std::size_t bytes = body.size();
            for (const std::string& push : pushes) bytes += push.size();
            return bytes;
        }
    };

    struct Sent {
        double time;
        std::function<bool(std::string_view address)> wanted;
        std::string text;
    };

    Handler handler;
    std::function<bool(std::string_view address)> isExpected = [](std::string_view) { return true; };
    std::deque<Sent> lastPushes;
    lws_context* context = nullptr;
    int port = 0;
    bool busy = false;
    std::unordered_map<lws*, Connection> connections;

    // Destroying the context closes the remaining sockets, which calls `Handle` again. That works
    // because members such as `connections` are destroyed only after this body.
    ~State() {
        if (context) lws_context_destroy(context);
    }

    /// True if the request comes from a web page of another site, as the Origin header tells.
    bool IsFromElsewhere(lws* socket) const {
        const std::string origin = Header(socket, WSI_TOKEN_ORIGIN);
        if (origin.empty()) return false; // programs that aren't browsers needn't send an Origin
        // Only what follows the scheme is compared. With port 8080, "localhost:8080" belongs here,
        // while "localhost:3000" and the Origin "null", which has no scheme, count as elsewhere.
        const std::size_t scheme = origin.find("://");
        const std::string place = scheme == origin.npos ? origin : origin.substr(scheme + 3);
        const std::string number = ":" + std::to_string(port);
        // Browsers leave out the port if it is the default of the scheme, 80 or 443.
        for (const std::string host : {"127.0.0.1", "localhost"})
            if (place == host + number || (place == host && (port == 80 || port == 443))) return false;
        return true;
    }

    /// Answers a request and closes the connection. A second request over the same connection could keep the
    /// library busy for ever.
    int Answer(lws* socket) {
        const Connection& request = connections[socket];
        HttpAnswer answer;
        // The caller is C code of the library, which an exception must not pass through, so it
        // becomes an answer with status 500.
        try {
            answer = handler(request.address, request.body);
        } catch (const std::exception& error) {
            answer = {.status = 500, .bytes = error.what()};
        }
        return Send(socket, answer.status, answer.bytes);
    }

    static int Send(lws* socket, int status, const std::string& bytes) {
        const std::string head = "HTTP/1.1 " + std::to_string(status) +
                                 " \r\nContent-Length: " + std::to_string(bytes.size()) +
                                 "\r\nConnection: close\r\n\r\n";
        Write(socket, head + bytes, LWS_WRITE_HTTP_FINAL);
        return HangUp; // closes the connection after the last byte
    }

    // Keeps the path, because the later events of a POST don't bring it. A POST is answered when
    // its body is complete, any other request at once.
    int Begin(lws* socket, std::string_view path) {
        if (IsFromElsewhere(socket)) return Send(socket, 403, "");
        connections[socket].address = path;
        return lws_hdr_total_length(socket, WSI_TOKEN_POST_URI) ? GoOn : Answer(socket);
    }

    // `Push` appends in order of time, so the loop can stop at the first push that is young
    // enough.
    void ForgetOldPushes() {
        while (!lastPushes.empty() && lastPushes.front().time + SecondsKept < Clock::RealTime())
            lastPushes.pop_front();
    }

    int Welcome(lws* socket) {
        Connection& listener = connections[socket];
        listener.isListening = true;
        // The "?" is there even without a query: a WebSocket opened at "/log" has the address
        // "/log?", and the `wanted` functions must expect that.
        listener.address = Header(socket, WSI_TOKEN_GET_URI) + "?" + Header(socket, WSI_TOKEN_HTTP_URI_ARGS);
        ForgetOldPushes();
        for (const Sent& push : lastPushes)
            if (push.wanted(listener.address)) listener.pushes.push_back(push.text);
        if (!listener.pushes.empty()) lws_callback_on_writable(socket);
        return GoOn;
    }

    // Sends one text for each event, as the library demands, and asks for another event while
    // texts are left.
    int SendPush(lws* socket) {
        std::deque<std::string>& pushes = connections[socket].pushes;
        if (pushes.empty()) return GoOn;
        const int result = Write(socket, pushes.front(), LWS_WRITE_TEXT);
        pushes.pop_front();
        if (!pushes.empty()) lws_callback_on_writable(socket);
        return result;
    }

    // Closes the socket before it returns, so `Handle` erases the entry from `connections` during
    // the call. Callers must not be iterating over that map, and therefore collect the sockets
    // first.
    static void Drop(lws* socket) { lws_set_timeout(socket, PENDING_TIMEOUT_USER_OK, LWS_TO_KILL_SYNC); }

    void DropSlowRequests() {
        std::vector<lws*> slow;
        for (const auto& [socket, connection] : connections)
            if (!connection.isListening && connection.since + LongestRequest < Clock::RealTime())
                slow.push_back(socket);
        std::ranges::for_each(slow, Drop);
    }

    // Drops connections until both limits are kept. False sorts before true, so HTTP requests and
    // unexpected WebSockets go first, and within each group the oldest. For example, a request
    // since 9 goes before an expected WebSocket since 5. With 258 connections that need little
    // memory, two are dropped.
    void MakeRoom() {
        std::size_t count = connections.size(), bytes = 0;
        for (const auto& [socket, connection] : connections) bytes += connection.Bytes();
        const auto isCrowded = [&] { return count > MostConnections || bytes > MostBytes; };
        if (!isCrowded()) return;
        // The order in which connections are dropped. WebSockets for which `isExpected` is true come last.
        std::vector<std::tuple<bool, double, lws*>> order;
        for (const auto& [socket, connection] : connections)
            order.emplace_back(connection.isListening && isExpected(connection.address), connection.since,
                               socket);
        std::ranges::sort(order);
        // Needs no check for the end: once all are dropped, count and bytes are 0, and nothing is
        // crowded.
        for (auto next = order.begin(); isCrowded(); ++next) {
            lws* const socket = std::get<lws*>(*next);
            // Must come before `Drop`, which erases the entry.
            bytes -= connections[socket].Bytes();
            --count;
            Drop(socket);
        }
    }

    int Handle(lws* socket, lws_callback_reasons reason, const char* bytes, std::size_t size) {
        switch (reason) {
        case LWS_CALLBACK_SERVER_NEW_CLIENT_INSTANTIATED:
            connections[socket];
            return GoOn;
        case LWS_CALLBACK_HTTP_CONFIRM_UPGRADE: // refuses HTTP/2, which the library would accept
            // For this event, the data is the zero-terminated name of the protocol. The Origin is
            // checked here too, because upgrades don't go through `Begin`.
            return IsFromElsewhere(socket) || std::string_view(bytes) != "websocket" ? HangUp : GoOn;
        case LWS_CALLBACK_HTTP:
            return Begin(socket, std::string_view(bytes, size));
        case LWS_CALLBACK_HTTP_BODY:
            busy = true;
            return connections[socket].body.append(bytes, size).size() <= LargestRequest ? GoOn : HangUp;
        case LWS_CALLBACK_HTTP_BODY_COMPLETION:
            return Answer(socket);
        case LWS_CALLBACK_ESTABLISHED:
            return Welcome(socket);
        case LWS_CALLBACK_SERVER_WRITEABLE:
            return SendPush(socket);
        // Both events can come for one socket; the second erase then does nothing. An entry left
        // behind could be taken over by a new socket with the same pointer.
        case LWS_CALLBACK_CLOSED:
        case LWS_CALLBACK_WSI_DESTROY:
            connections.erase(socket);
            return GoOn;
        default:
            return GoOn;
        }
    }

    static int OnEvent(lws* socket, lws_callback_reasons reason, void*, void* data, std::size_t size) {
        lws_context* const context = socket ? lws_get_context(socket) : nullptr;
        if (!context) return GoOn;
        return static_cast<State*>(lws_context_user(context))
            ->Handle(socket, reason, static_cast<const char*>(data), size);
    }
};

LoopbackServer::LoopbackServer(int port, Handler handler, const Certificate& certificate)
    : _state(std::make_unique<State>()) {
    static const lws_protocols protocols[] = {{"http", State::OnEvent, 0, 65536, 0, nullptr, 0}, {}};
    _state->handler = std::move(handler);
    lws_set_log_level(0, nullptr);
    lws_context_creation_info info = {};
    info.iface = "127.0.0.1";
    info.port = port;
    info.protocols = protocols;
    info.user = _state.get();
    info.gid = info.uid = -1;
    info.pt_serv_buf_size = 65536;
    // This must be more than MakeRoom allows, because the library accepts no connections beyond this limit.
    info.fd_limit_per_thread = MostConnections * 5 / 4;
    info.alpn = "http/1.1";
    // With explicit vhosts, the context doesn't listen by itself; the vhost created below does,
    // and its handle tells the port. The last option makes that creation fail if the port is
    // taken, which leads to the exception.
    info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT | LWS_SERVER_OPTION_DISABLE_IPV6 |
                   LWS_SERVER_OPTION_EXPLICIT_VHOSTS | LWS_SERVER_OPTION_FAIL_UPON_UNABLE_TO_BIND;
    if (!certificate.file.empty()) {
        info.ssl_cert_filepath = certificate.file.c_str();
        info.ssl_private_key_filepath = certificate.keyFile.c_str();
    }
    _state->context = lws_create_context(&info);
    lws_vhost* const host = _state->context ? lws_create_vhost(_state->context, &info) : nullptr;
    // `_state` is complete by now, so its destructor still frees the context when this throws.
    if (!host) throw std::runtime_error("Can't listen on port " + std::to_string(port));
    _state->port = lws_get_vhost_listen_port(host);
}

LoopbackServer::~LoopbackServer() = default;

int LoopbackServer::Port() const {
    return _state->port;
}

// Takes at least 4 turns, and up to 64 while parts of a body arrive. `busy` is first read after
// the fourth turn: if data came in one of those, a fifth follows, and each further turn needs new
// data.
void LoopbackServer::Poll() {
    // lws_service would wait for events, unless lws_cancel_service was called before. One request takes
    // several turns.
    for (int turn = 0; turn < 4 || (std::exchange(_state->busy, false) && turn < 64); ++turn) {
        lws_cancel_service(_state->context);
        lws_service(_state->context, 0);
    }
    _state->DropSlowRequests();
    _state->MakeRoom();
}

void LoopbackServer::Prefer(std::function<bool(std::string_view address)> isExpected) {
    _state->isExpected = std::move(isExpected);
}

// Only queues the text; it leaves during a later `Poll`. `wanted` is stored and called again for
// WebSockets that connect later, so what it captures must outlive this call.
void LoopbackServer::Push(std::function<bool(std::string_view address)> wanted, std::string text) {
    for (auto& [socket, listener] : _state->connections) {
        if (!listener.isListening || !wanted(listener.address)) continue;
        listener.pushes.push_back(text);
        lws_callback_on_writable(socket);
    }
    _state->ForgetOldPushes();
    _state->lastPushes.push_back({Clock::RealTime(), std::move(wanted), std::move(text)});
}
