/*
 * Passes calls by name between the program and its web page. One subscription to the page hands
 * each message to `Callback`, which finds the function in the shared map `callbacks`, runs it, and
 * may send its result back through `CallFromIframe`. A name has at most one function, and the
 * registered reset removes them all.
 */
#include "social/ExternalInterface.h"

#include "engine/core/Log.h"
#include "engine/device/HostPage.h"
#include "engine/device/OutsideServices.h"
#include "engine/time/Engine.h"

#include <map>

namespace {
std::map<std::string, std::function<Json(const Json&)>> callbacks;
Subscription listening;

const bool KNOWN = RegisterReset([] {
    callbacks.clear();
    listening.End();
});

HostPage& Page() {
    return *OutsideServices::All().page;
}

void Register(const std::string& name, std::function<Json(const Json&)> callback) {
    callbacks[name] = std::move(callback);
    // Ends the former subscription first, so that a message runs its function once, however many
    // names are registered.
    listening.End();
    listening = Page().Called.Add([](const std::string& message) { ExternalInterface::Callback(message); });
}
} // namespace

bool ExternalInterface::IsAvailable() {
    return Page().Exists();
}

void ExternalInterface::AddCallback(const std::string& name, ::Callback<Json(const Json&)> callback) {
    Register(name, std::move(callback));
}

void ExternalInterface::AddListener(const std::string& name, ::Callback<void(const Json&)> listener) {
    Register(name, [listener = std::move(listener)](const Json& data) {
        listener(data);
        // Null, so the page gets no answer even if it asks for one.
        return Json();
    });
}

void ExternalInterface::Callback(const std::string& message) {
    std::string error;
    const Json call = Json::Parse(message, error);
    if (!error.empty()) return LogWarning("The page's call can't be read: " + error);

    const std::string name = call["name"].Text();
    LogMessage("callback " + name); // without the call's data, which may contain secrets
    const auto found = callbacks.find(name);
    if (found == callbacks.end()) return;
    const auto callback = found->second; // a copy, because the function may replace itself while it runs
    const Json answer = callback(call["data"]);
    // For example, a call of "buy" is answered by calling "Response_buy" in the page.
    if (answer && call["needResponse"].Flag()) CallFromIframe("Response_" + name, {answer});
}

void ExternalInterface::CallFromIframe(const std::string& functionName, Json::List arguments) {
    Page().Call(functionName, std::move(arguments));
}

void ExternalInterface::OnGameLoaded(::Callback<Json(const Json&)> callback) {
    // Registered first, because the page may call back as soon as it is told.
    AddCallback("onGameLoaded", std::move(callback));
    CallFromIframe("onGameLoaded");
}
