/*
 * Builds a request from parameters, sends it over HTTP and hands back the answer. SendToSN passes
 * its method name to POSTGET as the entry point, then parses the text that comes back as JSON. The
 * virtual hooks add shared parameters to copies of the maps, so the caller's own maps stay
 * unchanged. Neither sending method calls Signature or SignQuery, so a signature must be among the
 * parameters or come from a hook.
 */
#include "social/adapters/AbstractAdapterNetworkManager.h"

#include "engine/core/Log.h"
#include "engine/data/Digest.h"
#include "engine/data/Encoding.h"
#include "engine/net/HttpRequest.h"

#include <map>

namespace {
std::string QueryText(const AdapterNetworkQuery::Params& params) {
    std::string text;
    for (const auto& [name, value] : params)
        text += (text.empty() ? "" : "&") + EscapeAddress(name) + "=" + EscapeAddress(value);
    return text;
}
} // namespace

void AbstractAdapterNetworkManager::SetServer(std::string server, std::string entryPoint) {
    _server = std::move(server);
    _entryPoint = std::move(entryPoint);
}

Promise<std::string> AbstractAdapterNetworkManager::POSTGET(AdapterNetworkQuery query) {
    const std::string entryPoint = query.EntryPoint.value_or(_entryPoint);
    AddBaseParams(query.GetParams);
    HttpRequest request{_server + entryPoint + "?" + QueryText(query.GetParams)};
    if (query.PostParams) {
        GetBasePost(*query.PostParams);
        request.form = {{"post", "1"}};
        request.form.insert(request.form.end(), query.PostParams->begin(), query.PostParams->end());
    }

    // With Retries at 3, iteration runs from 0 to 3, so a request is sent up to four times, each
    // directly after the last failure. A successful but empty answer isn't repeated: it rejects at
    // once.
    for (int iteration = 0;; ++iteration) {
        LogMessage("Server request: " + entryPoint);
        const HttpAnswer answer = co_await request.Send();
        if (answer.outcome == HttpOutcome::Success) {
            if (!answer.bytes.empty()) co_return answer.bytes;
            LogWarning("Server error : ");
            throw std::runtime_error("The answer is empty");
        }
        if (iteration == Retries) {
            LogWarning("Server does not respond : " + answer.error);
            throw std::runtime_error(answer.error);
        }
        LogWarning("Server does not respond : iteration=" + std::to_string(iteration) +
                   " error=" + answer.error);
    }
}

Promise<Json> AbstractAdapterNetworkManager::SendToSN(std::string method, Params gets) {
    AddSNArguments(gets);
    const std::string text = co_await POSTGET({std::move(method), std::move(gets)});
    // The await stands outside the try, so a failed request keeps its own message. A JsonError
    // stays nested inside the new exception.
    try {
        co_return Json::Parse(text);
    } catch (const JsonError&) {
        std::throw_with_nested(std::runtime_error("SN error"));
    }
}

std::string AbstractAdapterNetworkManager::Signature(const Params& dict) const {
    std::string text;
    // The std::map sorts by name, so b=2 and a=1 become "a=1b=2", with nothing between the pairs.
    for (const auto& [name, value] : std::map<std::string, std::string>(dict.begin(), dict.end()))
        text += name + "=" + value;
    return SignQuery(text);
}

std::string AbstractAdapterNetworkManager::SignQuery(const std::string& query) const {
    return Md5Text(query + _secret);
}
