#pragma once

#include "engine/core/Maybe.h"
#include "net/push/AbstractSocketController.h"
#include "net/push/WebSocketSettings.h"
#include "net/records/ServerSocketChannel.h"

enum class SocketTypes { Redis = 1, Nchan = 2 };

/// Subscribes to channels of the push server, and applies the pushed messages like answers. As long as the
/// server hasn't sent the address of the push server, subscriptions are ignored. They aren't lost, because
/// the next answer with the player's data names the channels again.
class UserSockets : public Counted {
public:
    static constexpr const char* WEB_SOCKET_KEY = "wss";

    /// Sets the address of the push server. Later calls change nothing, until `Dispose` has been called.
    static void Init(const WebSocketSettings& webSocketSetup);
    /// Sets the addresses of push servers with plain TCP connections. Each channel then names its server.
    static void Init(std::vector<UserSocketSettings> servers);
    static std::string GetServerId(const ServerSocketChannel& channel);
    static const UserSocketSettings* GetSettingsById(const std::string& id);

    UserSockets();
    void Dispose();

    int PingInterval = 60;

    /// Sets the time since which pushes may have been missed: that of the request whose answer names the
    /// first channels. The answer may be late, and until then the game listens to no channel.
    void SetDeafSince(double time) { _deafSince = time; }

    void Subscribe(const ServerSocketChannel& channel) { Subscribe(std::vector{channel}); }
    /// Subscribes to several channels. One call for all of them is better than several calls, because each
    /// call may make their connection anew. Throws if the server of a channel is unknown.
    void Subscribe(const std::vector<ServerSocketChannel>& channels);
    void Unsubscribe(const ServerSocketChannel& channel);
    /// Unsubscribes from the channel `from`, and subscribes to `to`. Either may be null.
    void Change(const Maybe<ServerSocketChannel>& from, const Maybe<ServerSocketChannel>& to);
    bool IsConnectedToChannel(const ServerSocketChannel& channel) const;

    /// Delays subscriptions until `StopDelaySubscribing`, which makes all of them together. Pairs of these
    /// calls may be nested, because an answer may be applied while another one is being applied.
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
