/*
 * Plays the outside services of a device: sign-in, notifications, analytics, attribution, sharing,
 * reviews, a host page and a screen keyboard. Where a service would need a network or a person, a
 * coroutine asks Simulation, and its ServiceError becomes a rejected promise, a result or an
 * event, as the interface of that service demands. What the game sent is kept in public fields,
 * and other public fields set what the services answer. Only the payments of the host page go into
 * StoreCustomer.
 */
#include "engine/device/SimulatedServices.h"

#include "engine/device/LastingSecret.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/ServiceError.h"
#include "engine/device/Simulation.h"
#include "engine/device/StoreCustomer.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"

#include <algorithm>

namespace {
/// Resolved with true if the request succeeds, and with false if it fails or the player refuses.
Promise<bool> Agrees(std::string kind) {
    // Only a ServiceError turns into false; another exception still reaches the caller.
    try {
        co_await Simulation::Ask(kind);
        co_return true;
    } catch (const ServiceError&) {
        co_return false;
    }
}
} // namespace

Promise<> SimulatedSignIn::Start(const std::string&, const std::vector<std::string>&) {
    return Simulation::Ask("sign in start");
}

Promise<> SimulatedSignIn::Enter() {
    // A player who is already signed in isn't asked again, so no prepared answer is used up.
    if (_signedIn) co_return;
    co_await Simulation::Ask("sign in", {profile.firstName + " " + profile.lastName});
    _signedIn = true;
}

Promise<AccountProfile> SimulatedSignIn::Profile() {
    co_await Simulation::Ask("account");
    co_return profile;
}

Promise<std::string> SimulatedSignIn::Request(const std::string& method, const Fields& fields) {
    // Noted before the request is decided, so a rejected request shows up here too. Answer takes
    // its own copy of the method, because it is still waiting when this function has returned.
    asked[method] = fields;
    return Answer(method);
}

Promise<std::string> SimulatedSignIn::Answer(std::string method) {
    co_await Simulation::Ask("account");
    // Tested after the wait, so that a Leave in the meantime also makes the request fail.
    if (!_signedIn) throw ServiceError("invalid token");
    const auto found = answers.find(method);
    co_return found == answers.end() ? "{}" : found->second;
}

Promise<bool> SimulatedNotifications::AskPermission() {
    _permitted = co_await Agrees("notification permission");
    co_return _permitted;
}

void SimulatedNotifications::Send(const Notification& notification) {
    scheduled[notification.id] = notification;
    // A time in the past gives no negative delay: for time 1000, the delay is 60 at 940 and 0 at
    // 1010.
    const auto seconds = static_cast<float>(std::max<std::int64_t>(0, notification.time - Clock::Utc()));
    // Cancel and Send change only the map and leave this call running, so it compares the times
    // when it fires. A notification moved from 1000 to 1200 is passed over at 1000 and received at
    // 1200.
    DelayedCall::Tied(this, seconds, [this, notification] {
        const auto found = scheduled.find(notification.id);
        if (found == scheduled.end() || found->second.time != notification.time)
            return; // the notification was cancelled or replaced
        // Removed before the event, so that a listener can send a notification with the same id
        // again without losing it here.
        scheduled.erase(found);
        Received.Raise(notification);
    }).Unscaled();
}

Promise<std::string> SimulatedAnalytics::Check() {
    try {
        co_await Simulation::Ask("analytics check");
        co_return Available;
    } catch (const ServiceError& error) {
        // A failure is a normal result here: the caller has to compare the text with Available.
        co_return error.what();
    }
}

Promise<bool> SimulatedAnalytics::AskPushPermission() {
    return Agrees("push permission");
}

Promise<std::string> SimulatedAnalytics::PushToken() {
    co_await Simulation::Ask("push token");
    co_return "simulated-push-token";
}

Promise<> SimulatedAttribution::Report() {
    try {
        co_await Simulation::Ask("attribution");
        Answered.Raise(answer);
    } catch (const ServiceError& error) {
        Failed.Raise(error.what());
    }
}

void SimulatedAttribution::SendAdvertIncome(const std::string& network, const std::string&, double income,
                                            const std::string& currency, const EventValues& values) {
    // The fixed entries come before those of the caller. An income of 0.05 is written as
    // "0.050000", since to_string gives six decimals.
    EventValues all = {{"network", network}, {"income", std::to_string(income)}, {"currency", currency}};
    all.insert(all.end(), values.begin(), values.end());
    sent.push_back({"income", std::move(all)});
}

Promise<TrackingStatus> SimulatedAttribution::AskTracking() {
    // The await binds tighter than the question mark, so the answer is what gets tested. A failed
    // request counts as Denied, just like a refusal.
    tracking = co_await Agrees("tracking prompt") ? TrackingStatus::Authorized : TrackingStatus::Denied;
    co_return *tracking;
}

Promise<std::optional<std::string>> SimulatedAttribution::AdvertisingId() {
    if (OutsideServices::All().page->Exists()) co_return std::nullopt; // several players could share this id
    // A player who was never asked about tracking passes this test; only a recorded status other
    // than Authorized ends here.
    if (tracking && tracking != TrackingStatus::Authorized) co_return std::nullopt;
    if (!co_await Agrees("tracking consent")) co_return std::nullopt;
    // Made at the first consent and then kept. An id that was set beforehand is returned as it is.
    if (advertisingId.empty()) advertisingId = "simulated-" + LastingSecret::OfDevice("advertising");
    co_return advertisingId;
}

Promise<std::optional<std::string>> SimulatedAttribution::InstallSource() {
    return Promise<std::optional<std::string>>::Resolved(installSource);
}

Promise<ShareResult> SimulatedSharing::Share(const std::string&, const std::string& text, const Picture&) {
    return AskPerson(text);
}

Promise<ShareResult> SimulatedSharing::AskPerson(std::string text) {
    try {
        co_await Simulation::Ask("share", {text});
    } catch (const ServiceError& error) {
        // A refusal is a clear no, while after a failure nobody knows whether the text was shared.
        co_return error.cancelled ? ShareResult::NotShared : ShareResult::Undetermined;
    }
    texts.push_back(text);
    co_return ShareResult::Shared;
}

Promise<> SimulatedReviewPrompt::Prepare() {
    co_await Simulation::Ask("review prepare");
    _prepared = true;
}

Promise<> SimulatedReviewPrompt::Show() {
    // The exchange uses up the preparation before the dialog is asked for, so a Show that fails
    // needs a new Prepare as well.
    if (!std::exchange(_prepared, false)) throw ServiceError("NotPrepared");
    co_await Simulation::Ask("review");
}

static constexpr const char* PagePayments = "simulated_page_payments";

Json SimulatedHostPage::Payments() {
    return StoreCustomer::Recall(PagePayments);
}

void SimulatedHostPage::Call(const std::string& function, const Json& arguments) {
    calls.push_back({function, arguments});
    if (function == "payment") Sell(arguments[0], arguments[2]);
    if (function != "api") return;
    // The third argument goes back as the id, by which the game can match the answer to its call.
    if (const auto found = answers.find(arguments[0].Text()); found != answers.end())
        Tell("apiCallback",
             Json::Map{{"id", arguments[2]}, {"data", Json::Map{{"response", found->second}}}});
}

Promise<> SimulatedHostPage::Sell(Json position, Json goods) {
    bool isPaid = true;
    // The buyer is read when the sale begins, so a later change of the variables doesn't alter who
    // has paid.
    const auto takeMoney = [position, buyer = variables["viewer_id"]] {
        // Read again at the moment of payment, so that other sales made meanwhile aren't
        // overwritten. With 2 payments stored, the new one is "page-3"; the ids stay unique as
        // long as no payment is removed.
        Json payments = Payments();
        const std::string id = "page-" + std::to_string(payments.Count() + 1);
        payments.Set(id, Json::Map{{"user_id", buyer}, {"item_id", position}, {"sig", "simulated:" + id}});
        StoreCustomer::Remember(PagePayments, payments);
    };
    // The payment is handed to Ask and not made after it, because a Mistaken answer takes the
    // money and still reports a failure. The page then says false although the payment is stored.
    try {
        co_await Simulation::Ask("buy", {goods.Text(), priceOf ? priceOf(position.Text()) : ""}, 0,
                                 takeMoney);
    } catch (const ServiceError&) {
        isPaid = false;
    }
    Tell("onPayment", isPaid);
}

void SimulatedHostPage::Tell(const std::string& callback, Json data) const {
    Called.Raise(Json(Json::Map{{"name", callback}, {"data", std::move(data)}}).Print());
}

// Nothing in this class moves the state on to Done or Cancelled. Like the typed text, it is set
// from outside through the public fields.
void SimulatedKeyboard::Open(const std::string& present, const std::string& shownHint, int most) {
    text = present;
    hint = shownHint;
    limit = most;
    state = State::Open;
}
