#pragma once

#include "engine/time/DelayedCall.h"
#include "net/push/PushSocket.h"

#include <optional>
#include <vector>

/// The channels that share one WebSocket. Its address lists them, so each change of the list opens a new one;
/// the old one goes on delivering until that is open. A socket that fails, or whose server restarts, is
/// replaced after five seconds.
class SocketPool : public Counted {
public:
    using Names = std::vector<std::string>;

    /// The names are added to the address.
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
    /// The channels stay, and nobody is told.
    void StopSockets();
    void Dispose();
    /// Once a frame.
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
    std::optional<double> _deafSince; ///< by Clock::UnscaledTime, while some channel has no open socket
};
