/*
 * Keeps one TCP connection alive and its channels subscribed. Connect starts an attempt that
 * WatchConnecting polls every frame; once it succeeds, Poll takes over at intervals and either
 * reads payloads or sends pings. Trouble on an open connection goes through SafeReconnect, which
 * drops the link and schedules a new Connect. _channels outlives the link, so that the next
 * connection can subscribe again, and only Disconnect empties it.
 */
#include "net/push/SocketController.h"

#include "engine/net/TcpClient.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"

namespace {
constexpr const char* TAG = "[SocketController]";
constexpr double PollSeconds = 0.5;
constexpr int AtOnce = 0, AfterPause = 5;

// The pool isn't sent; it only tells entries of _channels apart. "news" gives "subscribe news" and
// CR LF.
std::string Command(const char* word, const std::string& channelName) {
    return Format("{} {}\r\n", word, channelName);
}
} // namespace

SocketController::SocketController(UserSocketSettings settings, int pingInterval)
    : AbstractSocketController(std::move(settings))
    , _pingInterval(pingInterval) {}

// Defined here because destroying the unique_ptr needs the complete TcpClient, which the header
// only declares.
SocketController::~SocketController() = default;

// --- Channels ---

bool SocketController::IsConnectedToChannel(const std::string& channelName, const std::string& pool) const {
    return std::ranges::count(_channels, Channel(channelName, pool));
}

void SocketController::Add(const Names& channelNames, const std::string& pool) {
    for (const std::string& name : channelNames) AddWhenConnected({name, pool});
}

// Takes the channel by value: a reference to the caller's temporary would dangle once the
// coroutine is suspended.
Promise<> SocketController::AddWhenConnected(Channel channel) {
    co_await Connect();
    co_await Streams::NextFrame();
    // If the link broke but a reconnect is scheduled, the channel is still recorded for that
    // connection.
    if (!_client && !_reconnect.Active()) co_return; // `Disconnect` was called meanwhile
    // If the write below fails, the next connection subscribes to the channel together with the others.
    if (!IsConnectedToChannel(channel.first, channel.second)) _channels.push_back(channel);
    Write(Command(COMMAND_SUBSCRIBE, channel.first));
}

void SocketController::Remove(const Names& channelNames, const std::string& pool) {
    for (const std::string& name : channelNames) {
        if (!IsConnectedToChannel(name, pool) || !IsConnected()) continue;
        std::erase(_channels, Channel(name, pool));
        Write(Command(COMMAND_UNSUBSCRIBE, name));
    }
}

// --- The connection ---

bool SocketController::IsConnected() const {
    return _client && !_connecting.IsPending() && _client->IsConnected();
}

Promise<> SocketController::Connect() {
    // Callers that arrive during an attempt share its promise.
    if (_connecting.IsPending()) return _connecting;
    if (IsConnected()) return Promise<>::Resolved();
    LogMessage(Format("{} Start connect {}:{}", TAG, Settings.Host, Settings.Port));
    // Also cancels a scheduled reconnect, which this attempt replaces.
    DropLink();
    _client = std::make_unique<TcpClient>(Settings.Host, Settings.Port);
    _watching = Streams::EveryFrame(this, [this] { WatchConnecting(); });
    return _connecting = Promise<>::Pending();
}

void SocketController::WatchConnecting() {
    const TcpClient::State state = _client->Poll();
    if (state == TcpClient::State::Connecting) return;
    // Cleared first, because Write and IsConnected return false while an attempt is pending, and
    // the subscriptions below need Write.
    const Promise<> connecting = std::exchange(_connecting, nullptr);
    if (state != TcpClient::State::Connected) {
        LogMessage(Format("{} Fail connect to {}:{}", TAG, Settings.Host, Settings.Port));
        // Comes before the rejection and the event, so that a new attempt started by a handler
        // isn't torn down here.
        DropLink();
        connecting.Reject();
        return OnDisconnect.Raise(this, "OnFail");
    }
    LogMessage(Format("{} Connected to {}:{}", TAG, Settings.Host, Settings.Port));
    _lastPingTime = GameTime::Now();
    _watching.End();
    _watching = Streams::Interval(PollSeconds, this, [this] { Poll(); });
    // Loops over a copy, since a failed Write raises OnDisconnect, whose handlers may change
    // _channels.
    for (const Channel& channel : std::vector(_channels)) Write(Command(COMMAND_SUBSCRIBE, channel.first));
    connecting.Resolve();
    // A failed write above may have dropped the link already.
    if (_client) OnConnect.Raise(this);
}

void SocketController::Poll() {
    if (!IsConnected()) return SafeReconnect("!IsConnected", AfterPause);
    _client->BytesWaiting() > 0 ? ReadAll() : KeepAlive();
}

void SocketController::ReadAll() {
    _lastPingTime = GameTime::Now();
    for (const std::string& payload : _reader.Read(_client->Read())) {
        if (payload == "pong") _waitingForPong = false;
        OnDataStringReceive.Raise(payload);
    }
    // Payloads completed before the bad frame have been delivered by now. If a handler called
    // Disconnect, the reader is new and this starts no reconnect.
    if (_reader.IsLost()) SafeReconnect("Bad frame", AfterPause);
}

void SocketController::KeepAlive() {
    // With an interval of 60 and the last activity at 100, a poll at 160 does nothing and one at
    // 161 pings. If nothing arrives, a poll at 222 reconnects. Other data postpones that but
    // doesn't replace the pong.
    if (_pingInterval < 0 || _lastPingTime + _pingInterval >= GameTime::Now()) return;
    if (_waitingForPong) return SafeReconnect("On waitingForPong", AtOnce);
    _lastPingTime = GameTime::Now();
    // Stays false if the write fails, so the next connection doesn't begin by waiting for a pong.
    _waitingForPong = Write("ping\n");
}

// A failure drops the link and raises OnDisconnect before this returns, so _client may be null
// afterwards.
bool SocketController::Write(const std::string& text) {
    if (!_client || _connecting.IsPending()) return false;
    LogMessage(Format("{} Trying send: {}", TAG, text));
    try {
        if (!_client->CanWrite()) {
            SafeReconnect("On stream.CanWrite", AfterPause);
            return false;
        }
        LogMessage(Format("{} >> {}", TAG, text));
        _client->Write(text);
        return true;
    } catch (const ConnectionError& error) {
        LogWarning(Format("{} Socket exception: {}", TAG, error.what()));
        SafeReconnect("On send socket", AfterPause);
        return false;
    }
}

void SocketController::CheckConnection() {
    // Also replaces a reconnect that is waiting out its pause with an immediate one.
    if (!IsConnected() && !_connecting.IsPending()) SafeReconnect("CheckConnection", AtOnce);
}

void SocketController::SafeReconnect(const std::string& reason, int delay) {
    DropLink();
    // Set after DropLink, which would cancel it, and before the event, so that a handler can still
    // call it off with Disconnect.
    _reconnect = DelayedCall::Tied(this, delay, [this] { Connect(); });
    OnDisconnect.Raise(this, reason);
    LogMessage(delay > 0 ? Format("{} Trying reconnect to socket after {} sec", TAG, delay)
                         : Format("{} Trying reconnect to socket immediate", TAG));
}

void SocketController::DropLink() {
    _watching.End();
    _reconnect.Kill();
    _client.reset();
    // A frame cut off by the old connection must not run into the bytes of the next.
    _reader = {};
    _waitingForPong = false;
}

void SocketController::Disconnect() {
    const bool wasConnected = IsConnected();
    // The list is emptied before the writes. If one of them fails, it schedules a reconnect, which
    // DropLink below cancels.
    for (const Channel& channel : std::exchange(_channels, {}))
        if (wasConnected) Write(Command(COMMAND_UNSUBSCRIBE, channel.first));
    DropLink();
    std::exchange(_connecting, nullptr).RejectOnce();
    if (wasConnected) OnDisconnect.Raise(this, "End Connection");
}
