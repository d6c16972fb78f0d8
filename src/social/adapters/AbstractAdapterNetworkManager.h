#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>

struct AdapterNetworkQuery {
    using Params = OrderedMap<std::string, std::string>;

    /// The path on the server; without it, `_entryPoint` of the manager.
    std::optional<std::string> EntryPoint;
    Params GetParams;
    std::optional<Params> PostParams; ///< the form that is sent; without it, the request is a GET
};

/// Sends requests directly to the web interface of a social network, and repeats those that fail. Addresses
/// contain keys, so they must never be logged.
class AbstractAdapterNetworkManager : public Counted {
public:
    using Params = AdapterNetworkQuery::Params;
    static constexpr int Retries = 3;

    AbstractAdapterNetworkManager(std::string server, std::string entryPoint, std::string secret)
        : _server(std::move(server))
        , _entryPoint(std::move(entryPoint))
        , _secret(std::move(secret)) {}

    /// Sends a request. Resolved with the text of the answer. Rejected if that is empty, or if all attempts
    /// fail.
    Promise<std::string> POSTGET(AdapterNetworkQuery query);
    /// Calls a method of the network's web interface. Rejected with "SN error" if the answer is no JSON.
    Promise<Json> SendToSN(std::string method, Params gets = {});
    /// The signature of these parameters. Their order makes no difference.
    std::string Signature(const Params& dict) const;
    /// Returns the signature of a text: the MD5 hash of the text with the secret at its end.
    std::string SignQuery(const std::string& query) const;

    /// Changes the server's address and path. The secret for signatures stays.
    void SetServer(std::string server, std::string entryPoint);

protected:
    /// Add the parameters that each address and each form must have.
    virtual void AddBaseParams(Params& gets) {}
    virtual void GetBasePost(Params& form) {}
    /// Adds the parameters that the network wants with each call of a method, such as the session's key.
    virtual void AddSNArguments(Params& getArgs) {}

private:
    std::string _server, _entryPoint, _secret;
};
