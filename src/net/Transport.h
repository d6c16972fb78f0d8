#pragma once

#include "engine/net/HttpRequest.h"
#include "net/push/PushSocket.h"

/// Carries requests and pushes between the game and its server. This base class reaches nobody. It is in use
/// until the program chooses another transport, so that no test goes to the network by accident.
class Transport : public Counted {
public:
    static Transport& Current();
    static void Use(Keep<Transport> transport);

    /// True if there is any network, even if the game's server can't be reached.
    virtual bool Reachable() const { return false; }
    /// Sends the request. The promise is resolved in a later frame and never rejected: the answer says
    /// whether the request has failed.
    virtual Promise<HttpAnswer> Send(const HttpRequest& request);
    /// Opens a push connection. Throws if that can't even be tried.
    virtual Keep<PushSocket> OpenSocket(const std::string& address);
};

/// Sends requests and receives pushes over the real network.
class NetworkTransport : public Transport {
public:
    bool Reachable() const override;
    Promise<HttpAnswer> Send(const HttpRequest& request) override { return request.Send(); }
    Keep<PushSocket> OpenSocket(const std::string& address) override;
};
