#pragma once

#include "engine/core/Maybe.h"
#include "net/push/AbstractSocketController.h"
#include "net/push/WebSocketSettings.h"
#include "net/records/ServerSocketChannel.h"

enum class SocketTypes { Redis = 1, Nchan = 2 };

/// Subscribes to channels of the push server, and applies the pushed messages. Until the server has sent the
/// address of the push server, subscriptions are ignored.
class UserSockets : public Counted {
public:
    static constexpr const char* WEB_SOCKET_KEY = "wss";

    /// Sets the address of the push server. Later calls change nothing, until `Dispose` has been called.
    static void Init(const WebSocketSettings& webSocketSetup);
    /// Sets the addresses of push servers with plain TCP connections. Each channel then belongs to the server
    /// that its `ServerId` names.
    static void Init(std::vector<UserSocketSettings> servers);
    static std::string GetServerId(const ServerSocketChannel& channel);
    static const UserSocketSettings* GetSettingsById(const std::string& id);

    UserSockets();
    void Dispose();

    int PingInterval = 60;

    /// Sets the time since which pushes may have been missed, by `Clock::UnscaledTime`.
    void SetDeafSince(double time) { _deafSince = time; }

    void Subscribe(const ServerSocketChannel& channel) { Subscribe(std::vector{channel}); }
    /// Subscribes to several channels. Call this once for all of them, because each call may open the
    /// connection anew.
    void Subscribe(const std::vector<ServerSocketChannel>& channels);
    void Unsubscribe(const ServerSocketChannel& channel);
    /// Unsubscribes from the channel `from`, and subscribes to `to`. Either may be null.
    void Change(const Maybe<ServerSocketChannel>& from, const Maybe<ServerSocketChannel>& to);
    bool IsConnectedToChannel(const ServerSocketChannel& channel) const;

    /// Delays subscriptions until `StopDelaySubscribing`, which makes all of them together. Pairs of these
    /// calls may be nested.
    void StartDelaySubscribing() { ++_delays; }
    void StopDelaySubscribing();

    AbstractSocketController* GetSocketById(const std::string& id) const;
    bool IsOpening() const;
    void CheckConnection() { TellAll(&AbstractSocketController::CheckConnection); }

private:
    AbstractSocketController& SocketFor(const std::string& serverId);
    void TellAll(void (AbstractSocketController::*news)()) const;
    void OnConnect();
    void OnDisconnect(const std::string& reason);
    static void OnDataReceive(const std::string& text, bool isSenderProved);

    std::vector<Keep<AbstractSocketController>> _sockets;
    int _delays = 0;
    std::vector<ServerSocketChannel> _delayChannels;
    /// The time since which pushes may have been missed, by `Clock::UnscaledTime`; 0 for none.
    double _deafSince = 0;
    bool _isDisposed = false;
};
