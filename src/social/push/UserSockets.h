#pragma once

#include "engine/core/Maybe.h"
#include "net/push/AbstractSocketController.h"
#include "net/push/WebSocketSettings.h"
#include "net/records/ServerSocketChannel.h"

enum class SocketTypes { Redis = 1, Nchan = 2 };

/// Listens to the channels that the player's models name, and applies what is pushed on them like an answer.
/// Until the server has said where it pushes from, subscriptions are dropped: each answer names them again.
class UserSockets : public Counted {
public:
    static constexpr const char* WEB_SOCKET_KEY = "wss";

    /// Counts once, until the next Dispose.
    static void Init(const WebSocketSettings& webSocketSetup);
    /// For channels that name a server of the plain TCP kind.
    static void Init(std::vector<UserSocketSettings> servers);
    static std::string GetServerId(const ServerSocketChannel& channel);
    static const UserSocketSettings* GetSettingsById(const std::string& id);

    UserSockets();
    void Dispose();

    int PingInterval = 60;

    /// When the answer that names the first channels was asked for: it may be late, and nothing was heard
    /// since.
    void SetDeafSince(double time) { _deafSince = time; }

    void Subscribe(const ServerSocketChannel& channel) { Subscribe(std::vector{channel}); }
    /// A pool reconnects once for all of them. Throws for a server that is unknown.
    void Subscribe(const std::vector<ServerSocketChannel>& channels);
    void Unsubscribe(const ServerSocketChannel& channel);
    /// Leaves the one for the other; either may be null.
    void Change(const Maybe<ServerSocketChannel>& from, const Maybe<ServerSocketChannel>& to);
    bool IsConnectedToChannel(const ServerSocketChannel& channel) const;

    /// What is subscribed in between is subscribed together at the end. The calls may nest, as answers do.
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
    double _deafSince = 0; ///< by Clock::UnscaledTime; 0 while no push can have been missed
    bool _isDisposed = false;
};
