#pragma once

#include "engine/net/LoopbackServer.h"
#include "standin/StandInServer.h"

/// Lets other programs on this machine use a stand-in server by real HTTP and WebSocket. Requests are
/// answered in the engine's frames, for as long as this object exists.
class StandInPort : public Counted {
public:
    /// Opens the port. LoopbackServer explains the port number and the certificate.
    StandInPort(Keep<StandInServer> server, int port, const LoopbackServer::Certificate& certificate = {});

    /// The server's URL, as the command-line option --server expects it.
    const std::string& Address() const { return _address; }

private:
    const Keep<StandInServer> _server;
    LoopbackServer _listener;
    const std::string _address;
};
