/*
 * Connects a non-blocking socket to the first address of a host that accepts, then exchanges bytes
 * over it. `Poll` waits for the lookup and tries one address at a time. Once connected, `Peek` is
 * the test for an open connection, on which `Read` and `IsConnected` rely. Outgoing bytes pass
 * through `_kept`, which `SendKept` empties as far as the socket allows.
 */
#include "engine/net/TcpClient.h"

#include <cerrno>
#include <cstring>
#include <netdb.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
// Returns at once. Errors count as ready too, which is how `Poll` notices a refused connection.
bool Ready(int socket, short events) {
    pollfd asked{socket, events, 0};
    return poll(&asked, 1, 0) > 0;
}

bool IsLater(int error) {
    return error == EAGAIN || error == EWOULDBLOCK || error == EINTR;
}
} // namespace

TcpClient::TcpClient(const std::string& host, int port)
    : _lookup(host)
    , _port(port) {}

TcpClient::~TcpClient() {
    Close();
}

TcpClient::State TcpClient::Poll() {
    if (_state != State::Connecting || !_lookup.Done()) return _state;
    if (_socket < 0) TryNextAddress();
    if (_socket < 0 || !Ready(_socket, POLLOUT)) return _state;
    int error = 0;
    socklen_t size = sizeof error;
    // The socket becomes writable after success and failure alike; only this error code tells
    // which it was.
    getsockopt(_socket, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error == 0) return _state = State::Connected;
    close(_socket);
    _socket = -1;
    TryNextAddress();
    return _state;
}

// `_next` moves on before each attempt, so no address is tried twice. The state becomes `Failed`
// when none is left, or if the lookup found none.
void TcpClient::TryNextAddress() {
    while (_socket < 0 && _next < _lookup.Addresses().size()) {
        addrinfo wanted = {};
        // Numeric addresses are only parsed, so `getaddrinfo` doesn't ask a name server and block.
        wanted.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
        wanted.ai_socktype = SOCK_STREAM;
        addrinfo* place = nullptr;
        const std::string& address = _lookup.Addresses()[_next++];
        if (getaddrinfo(address.c_str(), std::to_string(_port).c_str(), &wanted, &place) != 0) continue;
        _socket = socket(place->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        if (_socket >= 0 && connect(_socket, place->ai_addr, place->ai_addrlen) != 0 &&
            errno != EINPROGRESS) {
            close(_socket);
            _socket = -1;
        }
        freeaddrinfo(place);
    }
    if (_socket < 0) _state = State::Failed;
}

void TcpClient::RequireConnection() const {
    if (_state != State::Connected) throw ConnectionError("There is no connection");
}

bool TcpClient::IsConnected() {
    if (_state != State::Connected) return false;
    try {
        Peek();
        return true;
    } catch (const ConnectionError&) {
        return false;
    }
}

std::size_t TcpClient::BytesWaiting() const {
    int count = 0;
    if (_state == State::Connected) ioctl(_socket, FIONREAD, &count);
    return static_cast<std::size_t>(count);
}

std::optional<std::uint8_t> TcpClient::Peek() {
    RequireConnection();
    std::uint8_t byte;
    const ssize_t count = recv(_socket, &byte, 1, MSG_PEEK);
    if (count == 1) return byte;
    if (count == 0) throw ConnectionError("The other side has closed the connection");
    if (IsLater(errno)) return {};
    throw ConnectionError(std::strerror(errno));
}

std::string TcpClient::Read() {
    // Throws if the connection is closed, and makes sure that at least one byte is waiting.
    if (!Peek()) return {};
    std::string bytes(BytesWaiting(), '\0');
    const ssize_t count = recv(_socket, bytes.data(), bytes.size(), 0);
    if (count < 0) throw ConnectionError(std::strerror(errno));
    bytes.resize(static_cast<std::size_t>(count));
    return bytes;
}

bool TcpClient::CanWrite() {
    if (_state != State::Connected) return false;
    SendKept();
    return _kept.empty() && Ready(_socket, POLLOUT);
}

void TcpClient::Write(std::string_view bytes) {
    RequireConnection();
    _kept += bytes;
    SendKept();
}

void TcpClient::SendKept() {
    std::size_t sent = 0;
    int error = 0;
    while (sent < _kept.size() && !error) {
        // Without MSG_NOSIGNAL, writing to a closed connection would raise SIGPIPE, which by
        // default ends the program.
        const ssize_t count = send(_socket, _kept.data() + sent, _kept.size() - sent, MSG_NOSIGNAL);
        if (count < 0)
            error = errno;
        else
            sent += static_cast<std::size_t>(count);
    }
    // Comes before the throw, so that bytes already sent are never sent twice.
    _kept.erase(0, sent);
    if (error && !IsLater(error)) throw ConnectionError(std::strerror(error));
}

void TcpClient::Close() {
    if (_socket >= 0) close(_socket);
    _socket = -1;
    _state = State::Closed;
}
