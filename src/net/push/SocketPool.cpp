/*
 * Serves a changing list of channels by replacing the whole socket. A changed list or a due retry
 * leads to `UpdateSocket`, which opens `_nextSocket`; once that is open, `OnOpened` drops
 * `_currentSocket` and puts the new one in its place. Socket events reach the pool while
 * `Dispatch` delivers them. `_deafSince` lives through all these steps and becomes the number of
 * seconds that `OnGapClosed` reports.
 */
#include "net/push/SocketPool.h"

#include "engine/time/Clock.h"
#include "foundation/Format.h"
#include "net/Transport.h"

namespace {
constexpr const char* POOL_TAG = "[WebSocketPool]";
// The log text in `OnClosed` spells out the 5 seconds, so it must change together with this value.
constexpr float ReconnectSeconds = 5;
/// Closing codes of a server that will soon be back: "going away", "restarting" and "try again later". The
/// class WebSocket reports the last two as 1002.
constexpr int BackSoon[] = {1001, 1002, 1012, 1013};
} // namespace

bool SocketPool::ContainsChannel(const std::string& name) const {
    return std::ranges::count(_channels, name);
}

std::string SocketPool::ChannelList() const {
    std::string list;
    for (const std::string& name : _channels) list += (list.empty() ? "" : ",") + name;
    return list;
}

void SocketPool::Subscribe(const Names& names) {
    // The size tells whether any name was new. With {a} in the list, {a, b, b} adds only b and
    // opens one socket; {a} alone leaves the working socket as it is.
    const std::size_t before = _channels.size();
    for (const std::string& name : names)
        if (!ContainsChannel(name)) _channels.push_back(name);
    if (_channels.size() == before) return;
    if (before == 0) LogMessage(Format("{} WebSocket pool {} opened", POOL_TAG, _poolName));
    UpdateSocket();
}

void SocketPool::Unsubscribe(const Names& names) {
    if (std::erase_if(_channels, [&](const std::string& name) { return std::ranges::count(names, name); }))
        UpdateSocket();
}

void SocketPool::UpdateSocket() {
    if (_channels.empty()) return StopSockets();
    _reconnect.Kill();
    // An earlier start is kept, including the 0 from `StopSockets`, because the test asks whether
    // there is a value and not whether it is zero.
    if (!_deafSince) _deafSince = Clock::UnscaledTime();
    Drop(_nextSocket);
    try {
        _nextSocket = Transport::Current().OpenSocket(_webSocketUrl + ChannelList());
        Listen(_nextSocket);
    } catch (const std::exception& error) {
        LogError(Format("{} {}", POOL_TAG, error.what()));
    }
}

// `_isConnected` keeps its value, so the first socket after a pause doesn't raise `OnConnect` a
// second time.
void SocketPool::StopSockets() {
    _deafSince.reset();
    // The clock stands still while the game is in the background. 0 makes the time without pushes look long,
    // so that the game asks the server for news.
    if (!_channels.empty()) _deafSince = 0;
    _reconnect.Kill();
    Drop(_nextSocket);
    Drop(_currentSocket);
    LogMessage(Format("{} WebSocket pool {} closed", POOL_TAG, _poolName));
}

void SocketPool::Dispose() {
    // The list is emptied first, so that `StopSockets` leaves `_deafSince` empty instead of
    // setting it to 0.
    _channels.clear();
    StopSockets();
}

// The loop runs over copies of both handles, since handlers may replace the members meanwhile. The
// copies also hold a socket that `OnClosed` has dropped but whose address and ID it still reads.
void SocketPool::Dispatch() {
    // The current socket comes first. Otherwise, its last texts could be lost, because it is dropped when the
    // next one opens.
    for (const Keep<PushSocket>& socket : {_currentSocket, _nextSocket})
        if (socket) socket->Deliver();
}

void SocketPool::Listen(PushSocket* socket) {
    const auto failed = std::make_shared<bool>(false);
    socket->Opened.Add(this, &SocketPool::OnOpened);
    socket->Received.Add(this, [this, socket](const std::string& text) { OnReceived(*socket, text); });
    socket->Closed.Add(this, [this, socket, failed](int code) { OnClosed(*socket, code, *failed); });
    socket->Failed.Add(this, [this, socket, failed](const std::string& reason) {
        LogWarning(Format("{} WebSocket error. Socket ID = {}. Pool name = {}. Error message = {}", POOL_TAG,
                          socket->Id, _poolName, reason));
        *failed = true;
    });
}

void SocketPool::Drop(Keep<PushSocket>& held) {
    const Keep<PushSocket> socket = std::exchange(held, nullptr);
    if (!socket) return;
    // The handlers go before `Close`, so that a closure the pool itself wants can't reach
    // `OnClosed` and start a reconnect.
    socket->Opened.RemoveAll();
    socket->Received.RemoveAll();
    socket->Failed.RemoveAll();
    socket->Closed.RemoveAll();
    socket->Close();
}

void SocketPool::OnOpened() {
    LogMessage(Format("{} Pool {} channels {}", POOL_TAG, _poolName, ChannelList()));
    Drop(_currentSocket);
    _currentSocket = std::exchange(_nextSocket, nullptr);
    _reconnect.Kill();
    // If the connection broke at 100 and the new socket opens at 107, the gap is 7. After a stay
    // in the background the start is 0, so the gap is the whole clock time.
    const double now = Clock::UnscaledTime(), gap = now - std::exchange(_deafSince, {}).value_or(now);
    // A mere exchange of sockets after a changed list raises `OnGapClosed` but not `OnConnect`.
    if (!std::exchange(_isConnected, true)) OnConnect.Raise();
    OnGapClosed.Raise(gap);
}

void SocketPool::OnReceived(const PushSocket& socket, const std::string& text) {
    LogMessage(Format("{} Message from socket with ID = {} in pool {}", POOL_TAG, socket.Id, _poolName));
    OnMessage.Raise(text);
}

void SocketPool::OnClosed(const PushSocket& socket, int code, bool afterError) {
    Drop(&socket == _currentSocket.Get() ? _currentSocket : _nextSocket);
    if (code == PushSocket::NormalClosure) return;
    if (!_deafSince) _deafSince = Clock::UnscaledTime();
    // Other codes, such as 1008 without an earlier error, are only logged: no retry is set for
    // them.
    if (afterError || code == PushSocket::AbnormalClosure || std::ranges::count(BackSoon, code)) {
        LogWarning(Format("{} WebSocket closed after error. URL = {}, CloseCode = {}", POOL_TAG,
                          socket.Address, code));
        LogMessage(Format("{} WebSocket set reconnect after 5 seconds.", POOL_TAG));
        // If a second closure comes during the wait, the five seconds start again and one retry
        // remains.
        _reconnect.Kill();
        _reconnect = DelayedCall::Tied(this, ReconnectSeconds, [this, id = socket.Id] {
            LogMessage(Format("{} WebSocket start reconnecting socket with ID {} in pool {}.", POOL_TAG, id,
                              _poolName));
            LogMessage(Format("{} WebSocket reconnecting after failed socket with ID {} in pool {}.",
                              POOL_TAG, id, _poolName));
            UpdateSocket();
        });
    } else {
        LogWarning(Format("{} {}: WebSocket with ID {} in pool {} closed. CloseCode = {}", POOL_TAG,
                          Clock::Frame(), socket.Id, _poolName, code));
    }
    if (std::exchange(_isConnected, false)) OnDisconnect.Raise("CheckConnection");
}
