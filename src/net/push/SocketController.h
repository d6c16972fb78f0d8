#pragma once

#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "net/push/AbstractSocketController.h"
#include "net/push/FrameReader.h"

#include <memory>

class TcpClient;

/// Receives pushes over a plain TCP connection. If an attempt to connect fails, the next one is made only
/// when somebody calls `Connect`, `Subscribe` or `CheckConnection`.
class SocketController : public AbstractSocketController {
public:
    static constexpr const char *COMMAND_SUBSCRIBE = "subscribe", *COMMAND_UNSUBSCRIBE = "unsubscribe";

    /// `pingInterval` is in seconds. If it is negative, no pings are sent.
    explicit SocketController(UserSocketSettings settings, int pingInterval = 60);
    ~SocketController() override;

    /// Opens the connection if there is none. A new connection subscribes to all of `_channels`. Rejected if
    /// the server can't be reached, or if `Disconnect` is called meanwhile.
    Promise<> Connect();
    bool IsConnected() const;

    bool IsConnectedToChannel(const std::string& channelName, const std::string& pool) const override;
    void CheckConnection() override;
    void Disconnect() override;

private:
    using Channel = std::pair<std::string /*name*/, std::string /*pool*/>;

    void Add(const Names& channelNames, const std::string& pool) override;
    void Remove(const Names& channelNames, const std::string& pool) override;
    Promise<> AddWhenConnected(Channel channel);

    void WatchConnecting();
    void Poll();
    void ReadAll();
    void KeepAlive();
    /// Sends a text to the server. False if there is no connection, or if sending has failed.
    bool Write(const std::string& text);
    void SafeReconnect(const std::string& reason, int delay);
    void DropLink();

    std::unique_ptr<TcpClient> _client;
    FrameReader _reader;
    std::vector<Channel> _channels;
    Promise<> _connecting;
    Subscription _watching; ///< polls the attempt to connect, and then the connection
    DelayedCall _reconnect;

    const int _pingInterval;
    /// When the connection last opened, sent a ping or received data.
    std::int64_t _lastPingTime = 0;
    bool _waitingForPong = false;
};
