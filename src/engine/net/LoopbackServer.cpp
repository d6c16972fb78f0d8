#include "engine/net/LoopbackServer.h"

#include "engine/time/Clock.h"

#include <deque>
#include <libwebsockets.h>
#include <stdexcept>
#include <unordered_map>

namespace {
constexpr std::size_t LargestRequest = 16 << 20;
constexpr int GoOn = 0, HangUp = -1;
constexpr double SecondsKept = 3; ///< of a push

std::string Header(lws* socket, lws_token_indexes which) {
    std::string text(static_cast<std::size_t>(lws_hdr_total_length(socket, which)) + 1, '\0');
    text.resize(std::max(0, lws_hdr_copy(socket, text.data(), static_cast<int>(text.size()), which)));
    return text;
}

/// The library wants room before the bytes. What the socket doesn't take at once it keeps.
int Write(lws* socket, std::string_view bytes, lws_write_protocol kind) {
    std::string buffer = std::string(LWS_PRE, '\0').append(bytes);
    const int written =
        lws_write(socket, reinterpret_cast<unsigned char*>(buffer.data()) + LWS_PRE, bytes.size(), kind);
    return written < 0 ? HangUp : GoOn;
}
} // namespace

struct LoopbackServer::State {
    struct Request {
        std::string path, body;
        std::optional<HttpAnswer> answer;
    };
    struct Listener {
        std::string address;
        std::deque<std::string> waiting;
    };

    struct Sent {
        double time;
        std::function<bool(std::string_view address)> wanted;
        std::string text;
    };

    Handler handler;
    std::deque<Sent> lastPushes;
    lws_context* context = nullptr;
    int port = 0;
    bool busy = false;
    std::unordered_map<lws*, Request> requests;
    std::unordered_map<lws*, Listener> listeners;

    ~State() {
        if (context) lws_context_destroy(context);
    }

    int Answer(lws* socket) {
        Request& request = requests[socket];
        try {
            request.answer = handler(request.path, request.body);
        } catch (const std::exception& error) {
            request.answer = HttpAnswer{.status = 500, .bytes = error.what()};
        }
        lws_callback_on_writable(socket);
        return GoOn;
    }

    int SendAnswer(lws* socket) {
        const auto found = requests.find(socket);
        if (found == requests.end() || !found->second.answer) return GoOn;
        const HttpAnswer answer = *std::move(requests.extract(found).mapped().answer);
        const std::string head = "HTTP/1.1 " + std::to_string(answer.status) +
                                 " \r\nContent-Length: " + std::to_string(answer.bytes.size()) + "\r\n\r\n";
        if (Write(socket, head + answer.bytes, LWS_WRITE_HTTP_FINAL) == HangUp) return HangUp;
        return lws_http_transaction_completed(socket) ? HangUp : GoOn;
    }

    void ForgetOldPushes() {
        while (!lastPushes.empty() && lastPushes.front().time + SecondsKept < Clock::RealTime())
            lastPushes.pop_front();
    }

    int Welcome(lws* socket) {
        Listener& listener = listeners[socket];
        listener.address = Header(socket, WSI_TOKEN_GET_URI) + "?" + Header(socket, WSI_TOKEN_HTTP_URI_ARGS);
        ForgetOldPushes();
        for (const Sent& push : lastPushes)
            if (push.wanted(listener.address)) listener.waiting.push_back(push.text);
        if (!listener.waiting.empty()) lws_callback_on_writable(socket);
        return GoOn;
    }

    int SendPush(lws* socket) {
        std::deque<std::string>& waiting = listeners[socket].waiting;
        if (waiting.empty()) return GoOn;
        const int result = Write(socket, waiting.front(), LWS_WRITE_TEXT);
        waiting.pop_front();
        if (!waiting.empty()) lws_callback_on_writable(socket);
        return result;
    }

    int Handle(lws* socket, lws_callback_reasons reason, const char* bytes, std::size_t size) {
        switch (reason) {
        case LWS_CALLBACK_HTTP:
            requests[socket] = {.path = std::string(bytes, size)};
            return lws_hdr_total_length(socket, WSI_TOKEN_POST_URI) ? GoOn : Answer(socket);
        case LWS_CALLBACK_HTTP_BODY:
            busy = true;
            return requests[socket].body.append(bytes, size).size() <= LargestRequest ? GoOn : HangUp;
        case LWS_CALLBACK_HTTP_BODY_COMPLETION:
            return Answer(socket);
        case LWS_CALLBACK_HTTP_WRITEABLE:
            return SendAnswer(socket);
        case LWS_CALLBACK_ESTABLISHED:
            return Welcome(socket);
        case LWS_CALLBACK_SERVER_WRITEABLE:
            return SendPush(socket);
        case LWS_CALLBACK_CLOSED:
        case LWS_CALLBACK_WSI_DESTROY:
            requests.erase(socket);
            listeners.erase(socket);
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
    info.alpn = "http/1.1";
    info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT | LWS_SERVER_OPTION_DISABLE_IPV6 |
                   LWS_SERVER_OPTION_EXPLICIT_VHOSTS | LWS_SERVER_OPTION_FAIL_UPON_UNABLE_TO_BIND;
    if (!certificate.file.empty()) {
        info.ssl_cert_filepath = certificate.file.c_str();
        info.ssl_private_key_filepath = certificate.keyFile.c_str();
    }
    _state->context = lws_create_context(&info);
    lws_vhost* const host = _state->context ? lws_create_vhost(_state->context, &info) : nullptr;
    if (!host) throw std::runtime_error("Can't listen on port " + std::to_string(port));
    _state->port = lws_get_vhost_listen_port(host);
}

LoopbackServer::~LoopbackServer() = default;

int LoopbackServer::Port() const {
    return _state->port;
}

void LoopbackServer::Poll() {
    // Woken first, the library doesn't wait. A request takes it several turns.
    for (int turn = 0; turn < 4 || (std::exchange(_state->busy, false) && turn < 64); ++turn) {
        lws_cancel_service(_state->context);
        lws_service(_state->context, 0);
    }
}

void LoopbackServer::Push(std::function<bool(std::string_view address)> wanted, std::string text) {
    for (auto& [socket, listener] : _state->listeners) {
        if (!wanted(listener.address)) continue;
        listener.waiting.push_back(text);
        lws_callback_on_writable(socket);
    }
    _state->ForgetOldPushes();
    _state->lastPushes.push_back({Clock::RealTime(), std::move(wanted), std::move(text)});
}
