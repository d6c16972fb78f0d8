#pragma once

#include "engine/core/OrderedMap.h"
#include "net/push/AbstractSocketController.h"
#include "net/push/WebSocketSettings.h"

class SocketPool;

/// Receives pushes over WebSockets, one for each pool of channels. The sockets are closed while the game is
/// in the background.
class WebSocketController : public AbstractSocketController {
public:
    WebSocketController(UserSocketSettings settings, const WebSocketSettings& webSocketSetup);
    ~WebSocketController() override;

    bool IsConnectedToChannel(const std::string& channelName, const std::string& pool) const override;
    bool IsOpening() const override;
    bool IsEncrypted() const override { return _webSocketUrl.starts_with("wss:"); }
    void OnApplicationFocus() override;
    void OnApplicationUnFocus() override;
    void Disconnect() override;

private:
    void Add(const Names& channelNames, const std::string& pool) override;
    void Remove(const Names& channelNames, const std::string& pool) override;
    SocketPool& GetPool(const std::string& name);
    /// Returns a copy of the list, because a push may add a pool while the caller goes through the list.
    std::vector<Keep<SocketPool>> Pools() const;

    const std::string _webSocketUrl;
    OrderedMap<std::string, Keep<SocketPool>> _pools;
    Subscription _onFrame;
};
