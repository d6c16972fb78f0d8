#pragma once

#include "social/adapters/AbstractAdapterNetworkManager.h"

/// Sends requests to the web interface of Odnoklassniki, with the session key that the surrounding page has
/// passed.
class OKAdapterNetworkManager : public AbstractAdapterNetworkManager {
public:
    explicit OKAdapterNetworkManager(const Json& vars)
        : AbstractAdapterNetworkManager(vars["api_server"].Text() + "api/", "",
                                        vars["session_secret_key"].Text())
        , _applicationKey(vars["application_key"].Text())
        , _sessionKey(vars["session_key"].Text()) {}

private:
    void AddSNArguments(Params& getArgs) override {
        getArgs["application_key"] = _applicationKey;
        getArgs["call_id"] = std::to_string(_callId++);
        getArgs["format"] = "JSON";
        getArgs["session_key"] = _sessionKey;
        if (!getArgs.Has("sig")) getArgs["sig"] = Signature(getArgs);
    }

    std::string _applicationKey, _sessionKey;
    int _callId = 1;
};
