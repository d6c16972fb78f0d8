#pragma once

#include "engine/device/Analytics.h"
#include "engine/device/HostPage.h"
#include "engine/device/Notifications.h"
#include "engine/device/ScreenKeyboard.h"
#include "engine/device/Sharing.h"
#include "engine/device/SignIn.h"

#include <map>

/// A simulated sign-in. `Simulation` decides how its requests "sign in start", "sign in" and "account" end.
class SimulatedSignIn : public SignIn {
public:
    AccountProfile profile{"1001", "Robin", "Baker", "robin@example.com", ""};
    std::map<std::string, std::string> answers; ///< method → answer to its requests; other methods get "{}"
    std::map<std::string, Fields> asked;        ///< method → the fields of its last request

    Promise<> Start(const std::string& application, const std::vector<std::string>& permissions) override;
    bool IsSignedIn() const override { return _signedIn; }
    Promise<> Enter() override;
    void Leave() override { _signedIn = false; }
    std::string Token() const override { return _signedIn ? "simulated-" + profile.id : ""; }
    Promise<AccountProfile> Profile() override;
    Promise<std::string> Request(const std::string& method, const Fields& fields) override;

private:
    Promise<std::string> Answer(std::string method);
    bool _signedIn = false;
};

/// Simulated notifications. `Simulation` decides how the request "notification permission" ends.
class SimulatedNotifications : public Notifications {
public:
    std::map<int, Notification> scheduled;
    std::optional<Notification> openedBy;

    bool IsPermitted() const override { return _permitted; }
    Promise<bool> AskPermission() override;
    void Send(const Notification& notification) override;
    void Cancel(int id) override { scheduled.erase(id); }
    void CancelAll() override { scheduled.clear(); }
    std::optional<Notification> OpenedBy() const override { return openedBy; }

private:
    bool _permitted = false;
};

struct SentEvent {
    std::string name;
    EventValues values;
};

/// A simulated analytics service. `Simulation` decides how its requests "analytics check", "push permission"
/// and "push token" end.
class SimulatedAnalytics : public Analytics {
public:
    std::vector<SentEvent> sent;
    std::string user;
    bool collects = false;

    Promise<std::string> Check() override;
    void Collect(bool on) override { collects = on; }
    void SetUser(const std::string& id) override { user = id; }
    void Send(const std::string& event, const EventValues& values) override {
        sent.push_back({event, values});
    }
    void Forget() override {
        sent.clear();
        user.clear();
    }
    Promise<bool> AskPushPermission() override;
    Promise<std::string> PushToken() override;
};

/// A simulated attribution service. `Simulation` decides how its requests "attribution", "tracking prompt"
/// and "tracking consent" end.
class SimulatedAttribution : public Attribution {
public:
    std::vector<SentEvent> sent; ///< all events; the income from adverts is an event "income"
    std::string user;
    std::string answer = R"({"status":"organic"})";
    std::optional<std::string> installSource;
    std::string advertisingId; ///< if it is empty, each persistent folder gets an identifier of its own
    std::optional<TrackingStatus> tracking;

    void Start(const std::string& key, const std::string& application) override { Report(); }
    std::string DeviceId() const override { return "simulated-device"; }
    void SetUser(const std::string& id) override { user = id; }
    void Send(const std::string& event, const EventValues& values) override {
        sent.push_back({event, values});
    }
    void SendAdvertIncome(const std::string& network, const std::string& mediation, double income,
                          const std::string& currency, const EventValues& values) override;
    std::optional<TrackingStatus> Tracking() const override { return tracking; }
    Promise<TrackingStatus> AskTracking() override;
    Promise<std::optional<std::string>> AdvertisingId() override;
    Promise<std::optional<std::string>> InstallSource() override;

private:
    Promise<> Report();
};

/// A simulated dialog for sharing. `Simulation` decides how the request "share" ends.
class SimulatedSharing : public Sharing {
public:
    std::vector<std::string> texts;
    Promise<ShareResult> Share(const std::string& title, const std::string& text,
                               const Picture& picture) override;

private:
    Promise<ShareResult> AskPerson(std::string text);
};

/// A simulated dialog for reviews. `Simulation` decides how its requests "review prepare" and "review" end.
class SimulatedReviewPrompt : public ReviewPrompt {
public:
    Promise<> Prepare() override;
    Promise<> Show() override;

private:
    bool _prepared = false;
};

/// A simulated web page around the game, which sells for play money. The stand-in server reads the payments
/// from Payments. `Simulation` decides how the request "buy" ends.
class SimulatedHostPage : public HostPage {
public:
    struct Asked {
        std::string function;
        Json arguments;
    };
    std::vector<Asked> calls;
    Json variables;
    std::map<std::string, Json> answers; ///< method → answer to calls of "api"; other methods get no answer
    /// Gives the price of an item of the shop, as the payment dialog shows it.
    std::function<std::string(const std::string& position)> priceOf;

    /// Returns the payments that were made on simulated web pages, by transaction: {"user_id": …, "item_id":
    /// …, "sig": …}.
    static Json Payments();

    bool Exists() const override { return true; }
    Json Variables() const override { return variables; }
    void Call(const std::string& function, const Json& arguments) override;

private:
    Promise<> Sell(Json position, Json goods);
    void Tell(const std::string& callback, Json data) const;
};

class SimulatedKeyboard : public ScreenKeyboard {
public:
    std::string text, hint;
    int limit = 0;
    State state = State::Closed;

    bool Exists() const override { return true; }
    void Open(const std::string& present, const std::string& shownHint, int most) override;
    void Close() override { state = State::Closed; }
    State GetState() const override { return state; }
    std::string Text() const override { return text; }
};
