/*
 * Spreads push channels over named pools and passes the events of all pools on as its own. `Add`
 * makes a pool when its name is first used, and the pool then stays in `_pools`, even without
 * channels. A pool raises its events only when dispatched, which `_onFrame` does in each frame
 * until `Disconnect` ends it.
 */
#include "net/push/WebSocketController.h"

#include "foundation/Format.h"
#include "net/push/SocketPool.h"

namespace {
constexpr const char* CONTROLLER_TAG = "[WebSocketController]";

std::string AddressOf(const WebSocketSettings& setup) {
    const bool plain = setup.Plain && setup.Host == "127.0.0.1";
    return Format("{}://{}:{}/{}/msub?id=", plain ? "ws" : "wss", setup.Host, setup.Port, setup.VirtualHost);
}

void LogChange(const char* change, const std::vector<std::string>& names, const std::string& pool) {
    std::string line = Format("{} {} subscription pool {} channel", CONTROLLER_TAG, change, pool);
    if (names.size() == 1) return LogMessage(line + " " + names[0]);
    line += "s ";
    for (const std::string& name : names) line += name + ", ";
    LogMessage(line);
}
} // namespace

WebSocketController::WebSocketController(UserSocketSettings settings, const WebSocketSettings& webSocketSetup)
    : AbstractSocketController(std::move(settings))
    , _webSocketUrl(AddressOf(webSocketSetup)) {
    _onFrame = Streams::EveryFrame(this, [this] {
        for (const auto& pool : Pools()) pool->Dispatch();
    });
}

// Defined here because the header only declares `SocketPool`, and destroying the handles in
// `_pools` needs the complete class.
WebSocketController::~WebSocketController() = default;

std::vector<Keep<SocketPool>> WebSocketController::Pools() const {
    std::vector<Keep<SocketPool>> pools;
    for (const auto& [name, pool] : _pools) pools.push_back(pool);
    return pools;
}

SocketPool& WebSocketController::GetPool(const std::string& name) {
    // The lookup inserts an empty handle for a new name, which is filled below. The handlers are
    // added only then, so each event is passed on once.
    Keep<SocketPool>& pool = _pools[name];
    if (pool) return *pool;
    pool = Make<SocketPool>(name, _webSocketUrl);
    pool->OnMessage.Add(this, [this](const std::string& text) { OnDataStringReceive.Raise(text); });
    pool->OnConnect.Add(this, [this] { OnConnect.Raise(this); });
    pool->OnDisconnect.Add(this, [this](const std::string& reason) { OnDisconnect.Raise(this, reason); });
    pool->OnGapClosed.Add(this, [this](double seconds) { OnGapClosed.Raise(seconds); });
    return *pool;
}

void WebSocketController::Add(const Names& channelNames, const std::string& pool) {
    LogChange("Add", channelNames, pool);
    GetPool(pool).Subscribe(channelNames);
}

void WebSocketController::Remove(const Names& channelNames, const std::string& pool) {
    // Without this check, `GetPool` would create a pool just to remove channels from it.
    if (!_pools.Has(pool)) return;
    LogChange("Remove", channelNames, pool);
    GetPool(pool).Unsubscribe(channelNames);
}

// Tells whether the channel is on the pool's list. That is true even while the socket is still
// opening or is stopped.
bool WebSocketController::IsConnectedToChannel(const std::string& channelName,
                                               const std::string& pool) const {
    const Keep<SocketPool>* found = _pools.Find(pool);
    return found && (*found)->ContainsChannel(channelName);
}

bool WebSocketController::IsOpening() const {
    return std::ranges::any_of(_pools, [](const auto& pool) { return pool.second->IsOpening(); });
}

void WebSocketController::OnApplicationFocus() {
    LogMessage(Format("{} OnApplicationFocus", CONTROLLER_TAG));
    for (const auto& pool : Pools()) pool->UpdateSocket();
}

void WebSocketController::OnApplicationUnFocus() {
    LogMessage(Format("{} OnApplicationUnFocus", CONTROLLER_TAG));
    for (const auto& pool : Pools()) pool->StopSockets();
}

void WebSocketController::Disconnect() {
    // `Dispose` raises no `OnDisconnect` in the pools, so the controller raises it once for all of
    // them.
    for (const auto& pool : Pools()) pool->Dispose();
    _onFrame.End();
    OnDisconnect.Raise(this, Format("{} End Connection", CONTROLLER_TAG));
}
