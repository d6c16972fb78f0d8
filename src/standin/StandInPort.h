#pragma once

#include "engine/net/LoopbackServer.h"
#include "standin/StandInServer.h"

/// Offers a stand-in server over real HTTP and WebSocket, to games on this machine. It works in the frames,
/// for as long as it is kept.
class StandInPort : public Counted {
public:
    /// See LoopbackServer.
    StandInPort(Keep<StandInServer> server, int port, const LoopbackServer::Certificate& certificate = {});

    /// What a game is told to talk to.
    const std::string& Address() const { return _address; }

private:
    const Keep<StandInServer> _server;
    LoopbackServer _listener;
    const std::string _address;
};
