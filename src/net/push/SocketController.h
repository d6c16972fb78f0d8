#pragma once

#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "net/push/AbstractSocketController.h"
#include "net/push/FrameReader.h"

#include <memory>

class TcpClient;

/// Pushes over a plain TCP connection: commands go out as lines, payloads come in frames. The link is looked
/// at twice a second, and asked with a ping when it has been silent for long. An attempt to connect that
/// fails is not repeated until somebody needs the link again.
class SocketController : public AbstractSocketController {
public:
    static constexpr const char *COMMAND_SUBSCRIBE = "subscribe", *COMMAND_UNSUBSCRIBE = "unsubscribe";

    /// A negative interval: no pings.
    explicit SocketController(UserSocketSettings settings, int pingInterval = 60);
    ~SocketController() override;

    /// Every new connection subscribes to all the channels of the last one.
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
    /// False when the link is down, or has just broken.
    bool Write(const std::string& text);
    void SafeReconnect(const std::string& reason, int delay);
    void DropLink();

    std::unique_ptr<TcpClient> _client;
    FrameReader _reader;
    std::vector<Channel> _channels;
    Promise<> _connecting;
    Subscription _watching; ///< the attempt, then the link
    DelayedCall _reconnect;

    const int _pingInterval;
    std::int64_t _lastPingTime = 0; ///< or of anything else that showed the link alive
    bool _waitingForPong = false;
};
