/*
 * Holds the one set of services that the game uses, and defines how a missing service answers. The
 * set starts with objects of the base classes. Simulate exchanges most of them for simulated ones,
 * and Reset goes back to the start. Sign-ins are made one by one, when Accounts is first asked for
 * a network.
 */
#include "engine/device/OutsideServices.h"

#include "engine/device/ServiceError.h"
#include "engine/device/SimulatedAdverts.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/SimulatedStore.h"
#include "engine/time/Engine.h"

namespace {
[[maybe_unused]] const bool KNOWN = RegisterReset(&OutsideServices::Reset);
// The one error with which all promises of missing services are rejected below.
const ServiceAbsent Absent;
} // namespace

OutsideServices::OutsideServices()
    : store(Make<Store>())
    , adverts(Make<Adverts>())
    , notifications(Make<Notifications>())
    , analytics(Make<Analytics>())
    , socialAnalytics(Make<Analytics>())
    , attribution(Make<Attribution>())
    , sharing(Make<Sharing>())
    , review(Make<ReviewPrompt>())
    , page(Make<HostPage>())
    , keyboard(Make<ScreenKeyboard>())
    , newAccounts([] { return Make<SignIn>(); }) {}

// Defined here because the header only declares the service classes by name.
OutsideServices::~OutsideServices() = default;

OutsideServices& OutsideServices::All() {
    static OutsideServices services;
    return services;
}

// Assigns a new set to the same object, so references from All stay valid. The known sign-ins are
// forgotten, and `newAccounts` makes base class objects again.
void OutsideServices::Reset() {
    All() = OutsideServices();
}

void OutsideServices::Simulate() {
    OutsideServices& all = All();
    all.store = Make<SimulatedStore>();
    all.adverts = Make<SimulatedAdverts>();
    all.notifications = Make<SimulatedNotifications>();
    all.analytics = Make<SimulatedAnalytics>();
    all.socialAnalytics = Make<SimulatedAnalytics>();
    all.attribution = Make<SimulatedAttribution>();
    all.sharing = Make<SimulatedSharing>();
    all.review = Make<SimulatedReviewPrompt>();
    // The return type is spelled out so that the lambda fits the type of `newAccounts`. Only
    // networks that are asked for later get a simulated sign-in.
    all.newAccounts = []() -> Keep<SignIn> { return Make<SimulatedSignIn>(); };
}

Keep<SignIn> OutsideServices::Accounts(const std::string& network) {
    // The index adds an empty entry for a new network, which is filled at once. Later calls return
    // the same object.
    Keep<SignIn>& known = accounts[network];
    if (!known) known = newAccounts();
    return known;
}

// --- Answers of the base classes, which stand for missing services ---

Promise<> Store::Start() {
    return Promise<>::Rejected(Absent);
}
Promise<> Store::FetchMore(std::vector<Wanted>) {
    return Promise<>::Rejected(Absent);
}
// Buying has no promise, so the refusal comes as an event. It is raised before Buy returns, so
// listeners must be added earlier. The product carries just the id.
void Store::Buy(const std::string& id) {
    Failed.Raise(StoreProduct{id}, "PurchasingUnavailable");
}
Promise<> SignIn::Enter() {
    return Promise<>::Rejected(Absent);
}
Promise<AccountProfile> SignIn::Profile() {
    return Promise<AccountProfile>::Rejected(Absent);
}
Promise<std::string> SignIn::Request(const std::string&, const Fields&) {
    return Promise<std::string>::Rejected(Absent);
}
Promise<std::string> Analytics::PushToken() {
    return Promise<std::string>::Rejected(Absent);
}
// A missing identifier is a normal answer, so this resolves with nothing instead of failing.
Promise<std::optional<std::string>> Attribution::AdvertisingId() {
    return Promise<std::optional<std::string>>::Resolved(std::nullopt);
}
Promise<std::optional<std::string>> Attribution::InstallSource() {
    return Promise<std::optional<std::string>>::Resolved(std::nullopt);
}
Promise<> ReviewPrompt::Prepare() {
    return Promise<>::Rejected(Absent);
}
Promise<> ReviewPrompt::Show() {
    return Promise<>::Rejected(Absent);
}
