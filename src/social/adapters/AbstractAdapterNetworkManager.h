#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>

struct AdapterNetworkQuery {
    using Params = OrderedMap<std::string, std::string>;

    std::optional<std::string> EntryPoint; ///< none: the manager's own
    Params GetParams;
    std::optional<Params> PostParams; ///< none: a GET request
};

/// For adapters that ask their network's own web interface, and not a hosting page. Signs requests as such
/// interfaces want, and repeats a request that fails. Addresses contain keys, so none is logged.
class AbstractAdapterNetworkManager : public Counted {
public:
    using Params = AdapterNetworkQuery::Params;
    static constexpr int Retries = 3;

    AbstractAdapterNetworkManager(std::string server, std::string entryPoint, std::string secret)
        : _server(std::move(server))
        , _entryPoint(std::move(entryPoint))
        , _secret(std::move(secret)) {}

    /// The answer's text; an empty one is a failure.
    Promise<std::string> POSTGET(AdapterNetworkQuery query);
    /// One method of the interface. Rejected with "SN error" when the answer is no JSON.
    Promise<Json> SendToSN(std::string method, Params gets = {});
    /// The same for pairs in any order.
    std::string Signature(const Params& dict) const;
    /// Of a query that is put together already.
    std::string SignQuery(const std::string& query) const;

    /// The secret stays.
    void SetServer(std::string server, std::string entryPoint);

protected:
    /// What goes into every address, and into every form.
    virtual void AddBaseParams(Params& gets) {}
    virtual void GetBasePost(Params& form) {}
    /// What the network wants with every method: session, counter, signature.
    virtual void AddSNArguments(Params& getArgs) {}

private:
    std::string _server, _entryPoint, _secret;
};
