#pragma once

#include "engine/net/HttpRequest.h"
#include "net/push/PushSocket.h"

/// What carries bytes between the game and its server. The program chooses one when it starts: the real
/// network, or a server inside the process. Until then it is this class, which reaches nobody, so that no
/// test and no picture goes to the network by accident.
class Transport : public Counted {
public:
    static Transport& Current();
    static void Use(Keep<Transport> transport);

    /// Is there any network at all?
    virtual bool Reachable() const { return false; }
    /// Always resolved, in a later frame.
    virtual Promise<HttpAnswer> Send(const HttpRequest& request);
    /// Throws when no socket can be made for the address.
    virtual Keep<PushSocket> OpenSocket(const std::string& address);
};

/// The real network.
class NetworkTransport : public Transport {
public:
    bool Reachable() const override;
    Promise<HttpAnswer> Send(const HttpRequest& request) override { return request.Send(); }
    Keep<PushSocket> OpenSocket(const std::string& address) override;
};
