#pragma once

#include "engine/time/DelayedCall.h"
#include "net/push/PushSocket.h"

#include <optional>
#include <vector>

/// Receives several channels over one WebSocket. The socket's address lists the channels, so a new socket is
/// opened when the list changes. The old socket receives pushes until the new one is open. If the connection
/// breaks, a new socket is opened five seconds later.
class SocketPool : public Counted {
public:
    using Names = std::vector<std::string>;

    /// `webSocketUrl` is an address to which the names of the channels are added.
    SocketPool(std::string poolName, std::string webSocketUrl)
        : _poolName(std::move(poolName))
        , _webSocketUrl(std::move(webSocketUrl)) {}

    Event<const std::string&> OnMessage;
    Event<> OnConnect;
    Event<const std::string&> OnDisconnect;
    Event<double /*seconds*/> OnGapClosed;

    void Subscribe(const Names& names);
    void Unsubscribe(const Names& names);
    bool ContainsChannel(const std::string& name) const;
    bool IsOpening() const { return _nextSocket; }

    void UpdateSocket();
    /// Closes the sockets. The list of channels stays, and `OnDisconnect` isn't raised.
    void StopSockets();
    void Dispose();
    /// Raises the events for what has arrived. Must be called once in each frame.
    void Dispatch();

private:
    std::string ChannelList() const;
    void Listen(PushSocket* socket);
    void Drop(Keep<PushSocket>& socket);
    void OnOpened();
    void OnReceived(const PushSocket& socket, const std::string& text);
    void OnClosed(const PushSocket& socket, int code, bool afterError);

    const std::string _poolName;
    const std::string _webSocketUrl;
    Names _channels;
    Keep<PushSocket> _currentSocket, _nextSocket;
    DelayedCall _reconnect;
    bool _isConnected = false;
    /// The Clock::UnscaledTime after which pushes may have been lost, or 0 if the game has gone into the
    /// background. Empty after the newest socket has opened.
    std::optional<double> _deafSince;
};
