#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <memory>
#include <string>

/// A connection on which a server pushes texts. It works in the background of the frames; what happened is
/// told only when Deliver is called, in the order in which it happened.
class WebSocket : public Counted {
public:
    enum class State : std::uint8_t { Connecting, Open, Closing, Closed };
    static constexpr int NormalClosure = 1000;
    static constexpr int AbnormalClosure = 1006; ///< the connection ended without a word
    static constexpr int MessageTooBig = 1009;
    static constexpr std::size_t LargestMessage = 4 << 20;

    /// Starts connecting to a ws:// or wss:// address. Throws std::invalid_argument for any other.
    static Keep<WebSocket> Connect(const std::string& address, double timeout = 20);

    /// Tells this socket from all others of the run.
    int Id() const { return _id; }
    const std::string& Address() const { return _address; }
    State GetState() const;
    /// Only a connecting or open socket is closed.
    void Close(int code = NormalClosure);
    void Deliver();

    Event<> Opened;
    Event<const std::string&> Received;
    Event<int> Closed;                ///< the last event, with the code of the side that closed
    Event<const std::string&> Failed; ///< a readable reason; Closed follows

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
