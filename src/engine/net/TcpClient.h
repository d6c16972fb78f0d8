#pragma once

#include "engine/net/AddressLookup.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// Thrown when there is no connection, when it breaks, or when the other side has closed it.
class ConnectionError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// A TCP connection that never blocks: its owner has to poll it. A client connects only once; make a new one
/// for each attempt.
class TcpClient {
public:
    enum class State : std::uint8_t { Connecting, Connected, Failed, Closed };

    TcpClient(const std::string& host, int port);
    ~TcpClient();
    TcpClient(const TcpClient&) = delete;
    TcpClient& operator=(const TcpClient&) = delete;

    /// Goes on connecting. Call it once a frame for as long as it returns `Connecting`.
    State Poll();
    /// True if the connection is open, or the other side has closed it and left unread bytes.
    bool IsConnected();

    std::size_t BytesWaiting() const;
    /// The next received byte, which isn't removed; empty if none has arrived yet. Throws `ConnectionError`
    /// if `IsConnected` is false.
    std::optional<std::uint8_t> Peek();
    /// Removes and returns all bytes that have arrived. Throws `ConnectionError` if `IsConnected` is false.
    std::string Read();
    bool CanWrite();
    /// Sends bytes. What the connection doesn't accept at once is kept, and sent by later calls of `CanWrite`
    /// or `Write`.
    void Write(std::string_view bytes);
    void Close();

private:
    void TryNextAddress();
    void SendKept();
    void RequireConnection() const;

    AddressLookup _lookup;
    int _port;
    std::size_t _next = 0;
    int _socket = -1;
    State _state = State::Connecting;
    std::string _kept;
};
