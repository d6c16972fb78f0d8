#pragma once

#include "engine/net/AddressLookup.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// The connection is broken or closed, as opposed to a wrong use of the client.
class ConnectionError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// A plain connection, asked by its owner and never waiting. One client is one connection: a new one is made
/// for every attempt.
class TcpClient {
public:
    enum class State : std::uint8_t { Connecting, Connected, Failed, Closed };

    TcpClient(const std::string& host, int port);
    ~TcpClient();
    TcpClient(const TcpClient&) = delete;
    TcpClient& operator=(const TcpClient&) = delete;

    /// Goes on with connecting; ask once a frame until it is over.
    State Poll();
    /// Asks the connection itself: false as soon as the other side has closed and everything it sent is read.
    bool IsConnected();

    std::size_t BytesWaiting() const;
    /// The next byte, which stays; nothing when none has come. Throws ConnectionError when none can come any
    /// more.
    std::optional<std::uint8_t> Peek();
    /// All that has come.
    std::string Read();
    bool CanWrite();
    /// What the connection doesn't take at once is kept and sent with the next call of CanWrite or Write.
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
