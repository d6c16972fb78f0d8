/*
 * Keeps the connections to the push servers and hands the messages that arrive there to
 * `ServerDataUpdater`. `Init` has to come first, because it fills the addresses that all
 * `UserSockets` objects share; until then, `Subscribe` does nothing. `Subscribe` groups channels
 * by server and pool, `SocketFor` finds or creates the connection of a server, and the events of
 * that connection come back to `OnConnect`, `OnDisconnect` and `OnDataReceive`. `_deafSince` links
 * the first two: it holds when the link went down, so that the next connection can make up for the
 * gap.
 */
#include "social/push/UserSockets.h"

#include "core/Game.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "net/AnswerSize.h"
#include "net/GameNetwork.h"
#include "net/ServerLogs.h"
#include "net/WithoutSecrets.h"
#include "net/push/SocketController.h"
#include "net/push/WebSocketController.h"
#include "net/records/BaseApiResponse.h"
#include "profile/ServerDataUpdater.h"

namespace {
const std::string TAG = "[UserSockets] ";
/// If pushes may have been missed for at least so many seconds, the game asks the server for the player's
/// data.
constexpr double MissedSeconds = 0.1;

constexpr std::string_view LinkIsDown = "CheckConnection";
/// The reasons for a lost connection that have a number in the statistics. The number is the place in this
/// list, beginning with 1.
constexpr std::string_view Reasons[] = {"!IsConnected", "On waitingForPong", "On stream.CanWrite",
                                        "On send socket", LinkIsDown};

struct Servers {
    SocketTypes type;
    std::vector<UserSocketSettings> settings;
    WebSocketSettings webSocket;
};
std::optional<Servers> servers;
const bool forgotten = RegisterReset([] { servers.reset(); });

// A gap of 0.05 seconds is ignored, while one of 0.1 seconds or more loads the player's data
// again.
void CatchUpAfter(double seconds) {
    if (seconds >= MissedSeconds) Game::GetServerUserInfo();
}
} // namespace

void UserSockets::Init(const WebSocketSettings& webSocketSetup) {
    if (!servers)
        servers = {
            SocketTypes::Nchan, {{WEB_SOCKET_KEY, webSocketSetup.Host, webSocketSetup.Port}}, webSocketSetup};
}

void UserSockets::Init(std::vector<UserSocketSettings> tcpServers) {
    if (!servers) servers = {SocketTypes::Redis, std::move(tcpServers)};
}

// With `Nchan`, all channels share the one server that `Init` has stored under `WEB_SOCKET_KEY`,
// so the channel's own `ServerId` doesn't count.
std::string UserSockets::GetServerId(const ServerSocketChannel& channel) {
    return servers && servers->type == SocketTypes::Nchan ? WEB_SOCKET_KEY : channel.ServerId;
}

const UserSocketSettings* UserSockets::GetSettingsById(const std::string& id) {
    if (!servers) return nullptr;
    const auto found = std::ranges::find(servers->settings, id, &UserSocketSettings::Id);
    return found == servers->settings.end() ? nullptr : &*found;
}

UserSockets::UserSockets() {
    Game::ApplicationUnFocus.Add(this, [this] { TellAll(&AbstractSocketController::OnApplicationUnFocus); });
    Game::ApplicationFocus.Add(this, [this] { TellAll(&AbstractSocketController::OnApplicationFocus); });
}

void UserSockets::Dispose() {
    // A second call must stop here, or it would reset addresses that a later `Init` has set for
    // another object.
    if (std::exchange(_isDisposed, true)) return;
    TellAll(&AbstractSocketController::Disconnect);
    _sockets.clear();
    servers.reset();
}

void UserSockets::TellAll(void (AbstractSocketController::*news)()) const {
    // Loops over a copy, because a call may lead to a handler that subscribes to a channel of a
    // new server. Adding that server's socket to `_sockets` would invalidate the iterators of a
    // loop over the member itself.
    for (AbstractSocketController* socket : std::vector(_sockets)) (socket->*news)();
}

// --- Channels ---

void UserSockets::Subscribe(const std::vector<ServerSocketChannel>& channels) {
    if (!servers || _isDisposed) return;
    // While subscriptions are delayed, the channels are collected unchecked. The checks below run
    // when `StopDelaySubscribing` passes the list in again.
    if (_delays > 0) {
        _delayChannels.insert(_delayChannels.end(), channels.begin(), channels.end());
        return;
    }
    // Two new channels in the same pool of one server end up in one list, so that its socket gets
    // a single call with both names. Channels that are already connected are left out.
    OrderedMap<std::string, OrderedMap<std::string, std::vector<std::string>>> names; // by server, then pool
    for (const ServerSocketChannel& channel : channels)
        if (!GetServerId(channel).empty() && !channel.Name.empty() && !IsConnectedToChannel(channel))
            names[GetServerId(channel)][channel.Pool].push_back(channel.Name);
    for (const auto& [serverId, pools] : names)
        for (const auto& [pool, list] : pools) SocketFor(serverId).Subscribe(list, pool);
}

void UserSockets::Unsubscribe(const ServerSocketChannel& channel) {
    // The channel may still be waiting for the end of a delay. If it stayed in the list,
    // `StopDelaySubscribing` would subscribe to it after all.
    std::erase(_delayChannels, channel);
    if (IsConnectedToChannel(channel))
        GetSocketById(GetServerId(channel))->Unsubscribe(channel.Name, channel.Pool);
}

void UserSockets::Change(const Maybe<ServerSocketChannel>& from, const Maybe<ServerSocketChannel>& to) {
    // If both channels are equal, the subscription stays as it is, and `Subscribe` skips the
    // channel if it is connected.
    if (from && !(to && *to == *from)) Unsubscribe(*from);
    if (to) Subscribe(*to);
}

bool UserSockets::IsConnectedToChannel(const ServerSocketChannel& channel) const {
    const AbstractSocketController* socket = GetSocketById(GetServerId(channel));
    return socket && socket->IsConnectedToChannel(channel.Name, channel.Pool);
}

void UserSockets::StopDelaySubscribing() {
    // With two nested starts, the first stop lowers the count from 2 to 1 and does nothing more;
    // the second reaches 0 and subscribes. The count is 0 before `Subscribe` runs, so the channels
    // aren't collected again. A stop without a start is ignored.
    if (_delays > 0 && --_delays == 0) Subscribe(std::exchange(_delayChannels, {}));
}

// --- Servers ---

AbstractSocketController* UserSockets::GetSocketById(const std::string& id) const {
    const auto found =
        std::ranges::find_if(_sockets, [&](const auto& socket) { return socket->Settings.Id == id; });
    return found == _sockets.end() ? nullptr : found->Get();
}

bool UserSockets::IsOpening() const {
    return std::ranges::any_of(_sockets, [](const auto& socket) { return socket->IsOpening(); });
}

AbstractSocketController& UserSockets::SocketFor(const std::string& serverId) {
    if (AbstractSocketController* known = GetSocketById(serverId)) return *known;
    const UserSocketSettings* settings = GetSettingsById(serverId);
    // Passing this check also means that `servers` is filled, which the next line relies on.
    if (!settings) throw std::runtime_error(TAG + "Unknown socket server " + serverId);
    if (servers->type == SocketTypes::Nchan)
        _sockets.push_back(Make<WebSocketController>(*settings, servers->webSocket));
    else
        _sockets.push_back(Make<SocketController>(*settings, PingInterval));

    // The handlers are added before the socket is returned, so they are in place when the caller
    // first subscribes on it.
    AbstractSocketController& socket = *_sockets.back();
    socket.OnConnect.Add(this, [this](AbstractSocketController*) { OnConnect(); });
    socket.OnDisconnect.Add(
        this, [this](AbstractSocketController*, const std::string& reason) { OnDisconnect(reason); });
    socket.OnGapClosed.Add(this, &CatchUpAfter);
    socket.OnDataStringReceive.Add(
        this, [isProved = socket.IsEncrypted()](const std::string& text) { OnDataReceive(text, isProved); });
    return socket;
}

void UserSockets::OnConnect() {
    if (Game::Network) Game::Network->OnHaveInternet();
    LogMessage(TAG + "[OnConnect]");
    ServerLogs::SocketConnect();
    // Reading the time also clears it, so that a further connection doesn't make up for the same
    // gap again.
    const double since = std::exchange(_deafSince, 0);
    if (since > 0) CatchUpAfter(Clock::UnscaledTime() - since);
}

void UserSockets::OnDisconnect(const std::string& reason) {
    LogMessage(TAG + "[OnDisconnect] " + reason);
    const auto known = std::ranges::find(Reasons, reason);
    // "On send socket" is at index 3 and is counted as 4; a reason that isn't in the list is
    // counted as -1.
    ServerLogs::SocketDisconnect(known == std::end(Reasons) ? -1 : static_cast<int>(known - Reasons) + 1);
    // After other reasons, the game isn't set offline and no gap begins here.
    if (reason != LinkIsDown) return;
    _deafSince = Clock::UnscaledTime();
    if (Game::Network) Game::Network->OnNoInternet();
}

void UserSockets::OnDataReceive(const std::string& text, bool isSenderProved) {
    LogMessage(TAG + "[OnDataReceive] " + WithoutSecrets(text));
    // A failed request may have set the game offline although this channel works.
    if (Game::Network) Game::Network->OnHaveInternet();
    if (!text.starts_with('{')) return;
    // Counts on the raw text, before any records are built from it.
    if (HasTooManyRecords(text)) return LogError(TAG + "A push has too many records");
    BaseApiResponse response;
    std::string error;
    if (!ReadJson(text, response, error, {.skipBroken = true})) return LogError(TAG + error);
    Game::ServerDataUpdater->UpdatePushed(response, isSenderProved);
}
