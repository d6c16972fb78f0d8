/*
 * Runs the start that adapters share, offers callbacks to the surrounding web page, and passes the
 * game's actions to handlers. Start registers the callbacks, runs the virtual Init, and then tells
 * the page that the adapter is ready, even if Init failed or took too long. Derived classes
 * register handlers with AddActionHandler, and Request searches them. The other methods are
 * defaults for platforms without a feature, or small helpers.
 */
#include "social/adapters/AbstractSocialAdapter.h"

#include "core/BuildSettings.h"
#include "core/Game.h"
#include "core/GameLogger.h"
#include "engine/core/TypeName.h"
#include "engine/data/Encoding.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Streams.h"
#include "social/ExternalInterface.h"

AbstractSocialAdapter::AbstractSocialAdapter(SocialAdapterParams params, std::string sn)
    : _params(std::move(params))
    , _sn(std::move(sn)) {}

Promise<> AbstractSocialAdapter::Start() {
    Log("Create");
    ListenToPage();
    try {
        const Promise<> init = Init();
        // An Init that has already finished needs no timer. If the timer wins, Start goes on, but
        // nothing here stops Init, which may still finish later.
        co_await (init.IsPending() ? Race({init, DelayedCall::UnscaledWait(LongestStart, this)}) : init);
    } catch (...) {
        Log("Not initialised: " + Failure::Current().Text());
    }
    co_await Streams::NextFrame();
    ExternalInterface::CallFromIframe("onAdapterInit");
}

void AbstractSocialAdapter::ListenToPage() {
    if (!ExternalInterface::IsAvailable()) return;
    ExternalInterface::AddCallback("getUserName", {this, [this](const Json&) -> Json {
                                                       if (!_userProfile) return "";
                                                       return _userProfile->FirstName + " " +
                                                              _userProfile->LastName;
                                                   }});
    ExternalInterface::AddCallback("getLogString", [](const Json&) -> Json {
        return Game::GameLogger ? Game::GameLogger->GetCurrentLog() : "";
    });
    // An empty function, because the game takes no keys away from the page.
    ExternalInterface::AddListener("enableDisableKeyboardCapture", {});
    ExternalInterface::AddCallback(
        "getScreenshot", [](const Json&) -> Json { return Base64(Renderer::Pixels().EncodePng()); });
}

Promise<Json> AbstractSocialAdapter::Invite(std::string message, Json parameters) {
    LogMessage(TypeName(typeid(*this)) + " has no implementation for Invite");
    return Promise<Json>::Resolved();
}

Promise<> AbstractSocialAdapter::Share(std::string link) {
    LogError("Share is not available on " + SN() + " adapter");
    return Promise<>::Rejected();
}

Promise<Json> AbstractSocialAdapter::Request(const ISocialAction& action) {
    // Handlers are tried in the order of their registration, and one whose class doesn't match
    // returns a null promise. Derived classes match too, so a handler for SocialSale also takes a
    // Payment, and a separate one for Payment must be registered before it.
    for (const auto& handler : _snActionsHandlers)
        if (Promise<Json> answer = handler(action)) return answer;
    return Promise<Json>::Rejected();
}

TransactionQueueData AbstractSocialAdapter::ParseTransactionQueue(const Json& data) const {
    throw std::logic_error("not implemented");
}

Promise<Json> AbstractSocialAdapter::ReloadPage() {
    // In a coroutine this throw becomes a rejected promise.
    if (!ExternalInterface::IsAvailable()) throw std::runtime_error("reload error");
    ExternalInterface::CallFromIframe("reloadPage");
    co_return Json::Map{{"result", 1}};
}

void AbstractSocialAdapter::Log(const std::string& text) const {
    LogMessage("[" + TypeName(typeid(*this)) + "] " + text);
}

std::string AbstractSocialAdapter::GroupPage(const std::string& network, const std::string& path) const {
    if (!IframeVars().Has("commun")) return "";
    return BuildSettings::Instance().socialSites.Get(network) + path + Var("commun");
}

Json AbstractSocialAdapter::SplitPairs(std::string_view text, char between) {
    Json::Map pairs;
    // For "a=1_b=2" the first pair is "a=1"; four characters are removed, the separator included,
    // which leaves "b=2". No separator follows the last pair, hence the min. Only the first "="
    // divides, so "a=b=c" gives a the value "b=c".
    while (!text.empty()) {
        const std::string_view pair = text.substr(0, text.find(between));
        const std::size_t sign = pair.find('=');
        // This also discards the pairs already read. A doubled separator, as in "a=1__b=2", makes
        // an empty pair and ends here.
        if (sign == pair.npos) return Json::Map{};
        pairs[std::string(pair.substr(0, sign))] = pair.substr(sign + 1);
        text.remove_prefix(std::min(text.size(), pair.size() + 1));
    }
    return pairs;
}
