/*
 * Joins a local listener to a StandInServer: requests go to `Handle`, and texts raised through
 * `Pushed` go out to the addresses that name their channel.
 */
#include "standin/StandInPort.h"

#include "foundation/Format.h"

// `_address` reads the listener's port, so the header must declare it after `_listener`.
StandInPort::StandInPort(Keep<StandInServer> server, int port, const LoopbackServer::Certificate& certificate)
    : _server(std::move(server))
    , _listener(
          port, [this](std::string_view path, std::string_view body) { return _server->Handle(path, body); },
          certificate)
    , _address(Format("{}://127.0.0.1:{}/", certificate.file.empty() ? "http" : "https", _listener.Port())) {
    _server->WebSocket.Port = _listener.Port();
    _server->WebSocket.Plain = certificate.file.empty();
    _listener.Prefer([this](std::string_view address) { return _server->KnowsChannelOf(address); });
    _server->Pushed.Add(this, [this](const std::string& channel, const std::string& text) {
        _listener.Push(
            [channel](std::string_view address) {
                // One address can name several channels: "/msub?id=a,b" gets the texts for a and
                // for b.
                return std::ranges::count(StandInServer::ChannelsOf(address), channel) > 0;
            },
            text);
    });
    Streams::EveryFrame(this, [this] { _listener.Poll(); });
}
