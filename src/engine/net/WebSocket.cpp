#include "engine/net/WebSocket.h"

#include "engine/data/Encoding.h"
#include "engine/data/Regex.h"
#include "engine/net/AddressLookup.h"

#include <chrono>
#include <cstring>
#include <deque>
#include <libwebsockets.h>
#include <stdexcept>

using SteadyClock = std::chrono::steady_clock;

/// The part of a WebSocket that the network library works with. It can outlive the `WebSocket`, because
/// closing the connection takes time.
struct WebSocket::Connection {
    struct News {
        enum class Kind { Opened, Received, Failed, Closed } kind;
        std::string text;
        int code;
    };

    Connection(const std::string& h, int p, std::string f, bool s, SteadyClock::time_point d)
        : host(h)
        , port(p)
        , file(std::move(f))
        , safe(s)
        , deadline(d)
        , lookup(h) {}

    std::string host;
    int port;
    std::string file;
    bool safe;
    SteadyClock::time_point deadline;
    AddressLookup lookup;
    std::size_t next = 0; ///< index of the next address to try

    lws* socket = nullptr;
    State state = State::Connecting;
    int code = AbnormalClosure;
    std::string incoming;
    std::size_t waiting = 0; ///< bytes of complete messages that Deliver hasn't passed on yet
    std::deque<News> news;

    void Tell(News::Kind kind, std::string text = "", int number = 0) {
        news.push_back({kind, std::move(text), number});
    }
    void End() {
        if (socket) lws_set_opaque_user_data(socket, nullptr);
        socket = nullptr;
        if (state == State::Closed) return;
        state = State::Closed;
        Tell(News::Kind::Closed, "", code);
    }
    void Fail(const std::string& reason) {
        if (state == State::Connecting || state == State::Open) Tell(News::Kind::Failed, reason);
        End();
    }
    /// Called when connecting to one of the host's addresses has failed. Reports the failure if that was the
    /// last address.
    void Refused(const std::string& reason) {
        if (next == lookup.Addresses().size()) return Fail(reason);
        if (socket) lws_set_opaque_user_data(socket, nullptr);
        socket = nullptr; // the next poll tries the next address
    }
    /// Ends a connection that isn't open yet, without a close message to the server.
    void GiveUp() {
        lws* const given = socket;
        End();
        if (given) lws_set_timeout(given, PENDING_TIMEOUT_USER_OK, LWS_TO_KILL_SYNC);
    }
    /// Closes the connection because of an error, as soon as the library can write. If it were closed at
    /// once, in the middle of a WebSocket frame, the library would overrun its buffers.
    int Refuse(int why, const std::string& reason) {
        Tell(News::Kind::Failed, reason);
        state = State::Closing;
        code = why;
        incoming = {};
        lws_callback_on_writable(socket);
        return 0;
    }
    int Receive(const char* data, std::size_t size) {
        if (state != State::Open) return 0;
        incoming.append(data, size);
        if (incoming.size() + waiting > LargestMessage)
            return Refuse(MessageTooBig, "Too much data came at once");
        if (!lws_is_final_fragment(socket) || lws_remaining_packet_payload(socket)) return 0;
        waiting += incoming.size();
        Tell(News::Kind::Received, std::exchange(incoming, {}));
        return 0;
    }
    void Start(lws_context* context);

    static int OnEvent(lws* socket, lws_callback_reasons reason, void*, void* data, std::size_t size);
};

struct WebSocket::Connections {
    lws_context* context;
    std::vector<std::shared_ptr<Connection>> list;
    bool busy = false; ///< data has arrived, and more may follow

    Connections() {
        static const lws_protocols protocols[] = {{"", Connection::OnEvent, 0, 65536, 0, nullptr, 0}, {}};
        lws_set_log_level(0, nullptr);
        lws_context_creation_info info = {};
        info.port = CONTEXT_PORT_NO_LISTEN;
        info.protocols = protocols;
        info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
        info.gid = info.uid = -1;
        info.pt_serv_buf_size = 65536;
        info.connect_timeout_secs = 5;
        // Shorter than the default time-out of `Connect`, so that another address can be tried.
        info.timeout_secs = 10;
        // Pings the server after 30 seconds without data, and hangs up 10 seconds later if it doesn't answer.
        static const lws_retry_bo_t patience = {.secs_since_valid_ping = 30, .secs_since_valid_hangup = 40};
        info.retry_and_idle_policy = &patience;
        context = lws_create_context(&info);
        if (!context) throw std::runtime_error("No WebSockets here");
    }
    ~Connections() {
        lws_context_destroy(context);
        for (const auto& connection : list) {
            connection->socket = nullptr;
            connection->End();
        }
    }
};

std::unique_ptr<WebSocket::Connections>& WebSocket::All() {
    static std::unique_ptr<Connections> connections;
    return connections;
}

void WebSocket::Connection::Start(lws_context* context) {
    if (lookup.Addresses().empty()) return Fail("There is no host " + host);
    const std::string& address = lookup.Addresses()[next++];
    const std::string name = port == (safe ? 443 : 80) ? host : host + ":" + std::to_string(port);
    lws_client_connect_info info = {};
    info.context = context;
    info.address = address.c_str();
    info.port = port;
    info.path = file.c_str();
    info.host = name.c_str();
    info.origin = name.c_str();
    // Redirections aren't followed: the library would look up the new host on the main thread, and block the
    // frame.
    info.ssl_connection = LCCSCF_HTTP_NO_FOLLOW_REDIRECT | (safe ? LCCSCF_USE_SSL : 0);
    info.alpn = "http/1.1";
    socket = lws_client_connect_via_info(&info);
    if (!socket) return Refused("Can't connect to " + name);
    // The pointer must not be set earlier. If connecting fails at once, the library frees its socket only
    // seconds later, and would then call OnEvent for a connection that may be destroyed already.
    lws_set_opaque_user_data(socket, this);
}

int WebSocket::Connection::OnEvent(lws* socket, lws_callback_reasons reason, void*, void* data,
                                   std::size_t size) {
    auto* const connection = static_cast<Connection*>(lws_get_opaque_user_data(socket));
    if (!connection) return 0;
    const auto* const bytes = static_cast<const char*>(data);
    switch (reason) {
    case LWS_CALLBACK_CLIENT_ESTABLISHED:
        if (connection->state != State::Connecting) return -1;
        connection->state = State::Open;
        connection->Tell(News::Kind::Opened);
        return 0;
    case LWS_CALLBACK_CLIENT_RECEIVE:
        All()->busy = true;
        // Any data counts as an answer to the ping, because the real answer may be stuck behind a long
        // message.
        lws_validity_confirmed(socket);
        return connection->Receive(bytes, size);
    case LWS_CALLBACK_CLIENT_WRITEABLE:
        if (connection->state != State::Closing) return 0;
        lws_close_reason(socket, static_cast<lws_close_status>(connection->code), nullptr, 0);
        return -1;
    case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
        if (connection->state == State::Open)
            connection->code =
                size < 2 ? 1005
                         : static_cast<std::uint8_t>(bytes[0]) << 8 | static_cast<std::uint8_t>(bytes[1]);
        return 0;
    case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
        // With some error messages, `size` also counts the terminating zero.
        connection->Refused(bytes ? std::string(bytes, strnlen(bytes, size)) : "The connection failed");
        return 0;
    case LWS_CALLBACK_CLIENT_CLOSED:
        connection->End();
        return 0;
    case LWS_CALLBACK_WSI_DESTROY: // the only event for some connections that were reset
        if (connection->state == State::Connecting)
            connection->Refused("The connection failed");
        else
            connection->End();
        return 0;
    default:
        return 0;
    }
}

WebSocket::WebSocket(const std::string& address, double timeout)
    : _address(address) {
    static int lastId = 0;
    _id = ++lastId;
    static const Regex form(R"(^(?i)(wss?)://(\[[0-9a-f:.]+\]|[^/:?#@]+)(?::(\d{1,5}))?([/?][^#]*)?)");
    const auto parts = form.First(MendAddress(address));
    const int port = parts && !parts->groups[3].empty() ? std::stoi(parts->groups[3]) : 0;
    if (!parts || port > 65535) throw std::invalid_argument("No WebSocket address: " + address);
    const bool safe = parts->groups[1].size() == 3;
    std::string host = parts->groups[2];
    if (host[0] == '[') host = host.substr(1, host.size() - 2);
    std::string file = parts->groups[4];
    if (!file.starts_with('/')) file.insert(0, "/");

    if (!All()) All() = std::make_unique<Connections>();
    const auto deadline = SteadyClock::now() + std::chrono::duration_cast<SteadyClock::duration>(
                                                   std::chrono::duration<double>(timeout));
    _connection = std::make_shared<Connection>(host, port ? port : safe ? 443 : 80, file, safe, deadline);
    All()->list.push_back(_connection);
}

WebSocket::~WebSocket() {
    Close();
}

Keep<WebSocket> WebSocket::Connect(const std::string& address, double timeout) {
    return Make<WebSocket>(address, timeout);
}

WebSocket::State WebSocket::GetState() const {
    return _connection->state;
}

void WebSocket::Close(int code) {
    Connection& connection = *_connection;
    if (connection.state == State::Closing || connection.state == State::Closed) return;
    connection.code = code;
    if (connection.state == State::Connecting) return connection.GiveUp();
    connection.state = State::Closing;
    lws_callback_on_writable(connection.socket);
}

void WebSocket::Deliver() {
    const Keep<WebSocket> self(this); // a listener may release the last handle of this socket
    Connection& connection = *_connection;
    for (std::size_t count = connection.news.size(); count > 0 && !connection.news.empty(); --count) {
        const Connection::News news = std::move(connection.news.front());
        connection.news.pop_front();
        switch (news.kind) {
        case Connection::News::Kind::Opened:
            Opened.Raise();
            break;
        case Connection::News::Kind::Received:
            connection.waiting -= news.text.size();
            Received.Raise(news.text);
            break;
        case Connection::News::Kind::Failed:
            Failed.Raise(news.text);
            break;
        case Connection::News::Kind::Closed:
            Closed.Raise(news.code);
            break;
        }
    }
}

void WebSocket::PollAll() {
    Connections* const all = All().get();
    if (!all || all->list.empty()) return;
    const std::vector<std::shared_ptr<Connection>> list = all->list;
    for (const auto& connection : list) {
        if (connection->state != State::Connecting) continue;
        if (SteadyClock::now() > connection->deadline) {
            connection->Tell(Connection::News::Kind::Failed, "No answer in time");
            connection->GiveUp();
        } else if (!connection->socket && connection->lookup.Done()) {
            connection->Start(all->context);
        }
    }
    // One call of lws_service may leave received data for the next call. lws_cancel_service keeps lws_service
    // from waiting for more.
    for (int turn = 0; turn < 32; ++turn) {
        all->busy = false;
        lws_cancel_service(all->context);
        lws_service(all->context, 0);
        if (!all->busy) break;
    }
    std::erase_if(all->list, [](const auto& connection) { return connection->state == State::Closed; });
}

void WebSocket::EndAll() {
    All().reset();
}
