#pragma once

#include "engine/core/Event.h"

#include <string>

/// One connection on which the server pushes texts: a WebSocket, or an imitation of one within the process.
/// The events are raised only while `Deliver` runs. The closing codes are those of WebSockets.
class PushSocket : public Counted {
public:
    static constexpr int NormalClosure = 1000, AbnormalClosure = 1006;

    const int Id = ++_lastId;
    const std::string Address;

    Event<> Opened;
    Event<const std::string&> Received;
    Event<const std::string&> Failed; ///< raised with a readable reason; `Closed` follows
    Event<int> Closed;

    virtual void Deliver() = 0;
    /// Closes the connection, if it is connecting or open.
    virtual void Close() = 0;

protected:
    explicit PushSocket(std::string address)
        : Address(std::move(address)) {}

private:
    static inline int _lastId = 0;
};
