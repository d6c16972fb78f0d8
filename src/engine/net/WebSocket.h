#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <memory>
#include <string>

/// A WebSocket connection, on which a server pushes texts. `Network::Poll` receives them in each frame. The
/// events below are raised only by `Deliver`, in the order in which things happened.
class WebSocket : public Counted {
public:
    enum class State : std::uint8_t { Connecting, Open, Closing, Closed };
    static constexpr int NormalClosure = 1000;
    static constexpr int AbnormalClosure = 1006; ///< the connection ended without a close message
    static constexpr int MessageTooBig = 1009;
    static constexpr std::size_t LargestMessage = 4 << 20;

    /// Starts connecting to a ws:// or wss:// address. Throws std::invalid_argument if it is invalid.
    static Keep<WebSocket> Connect(const std::string& address, double timeout = 20);

    /// A number that no other WebSocket gets while the program runs.
    int Id() const { return _id; }
    const std::string& Address() const { return _address; }
    State GetState() const;
    /// Closes the connection if it is connecting or open.
    void Close(int code = NormalClosure);
    void Deliver();

    Event<> Opened;
    Event<const std::string&> Received;
    Event<int> Closed;                ///< raised last, with the code by which the connection was closed
    Event<const std::string&> Failed; ///< raised with a readable reason; Closed follows

    static void PollAll();
    static void EndAll();

private:
    template <class T, class... Args>
    friend Keep<T> Make(Args&&... args);
    WebSocket(const std::string& address, double timeout);
    ~WebSocket() override;

    struct Connection;
    struct Connections;
    static std::unique_ptr<Connections>& All();

    int _id;
    std::string _address;
    std::shared_ptr<Connection> _connection;
};
