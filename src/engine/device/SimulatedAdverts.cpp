/*
 * Stands in for an advert network: its requests ask Simulation how they end, and coroutines turn
 * the endings into news. Start, Show and the loading calls don't wait for the outcome, so the game
 * learns it from News. The ready flags, one for each kind, link the steps: starting or loading
 * sets them, and playing an advert uses them up.
 */
#include "engine/device/SimulatedAdverts.h"

#include "engine/device/ServiceError.h"
#include "engine/device/Simulation.h"
#include "engine/time/DelayedCall.h"

using Type = AdvertNews::Type;

void SimulatedAdverts::Tell(AdvertKind kind, Type type, const std::string& text) {
    static constexpr const char* Names[] = {"rewardedVideo", "interstitial", "offerwall", "banner"};
    AdvertNews news{kind, type};
    news.text = text;
    news.info.emplace();
    news.info->adUnit = Names[static_cast<int>(kind)];
    news.info->adNetwork = "simulated";
    news.info->revenue = 0;
    News.Raise(news);
}

void SimulatedAdverts::SetReady(AdvertKind kind, bool ready) {
    _ready[static_cast<int>(kind)] = ready;
    Tell(kind, ready ? Type::Available : Type::Unavailable);
}

void SimulatedAdverts::Start(const std::string& key, AdvertKind kind) {
    Begin(kind);
}

Promise<> SimulatedAdverts::Begin(AdvertKind kind) {
    co_await Simulation::Ask("advert start");
    // A refused start throws before this line, so a later Start can try again. The exchange raises
    // Started once, even if Start is called for several kinds.
    if (!std::exchange(_started, true)) Started.Raise();
    if (kind == AdvertKind::Rewarded || kind == AdvertKind::OfferWall) SetReady(kind, true);
}

Promise<> SimulatedAdverts::Load(AdvertKind kind) {
    try {
        co_await Simulation::Ask("advert load");
        SetReady(kind, true);
    } catch (const ServiceError& error) {
        Tell(kind, Type::LoadFailed, error.what());
    }
}

void SimulatedAdverts::Show(AdvertKind kind) {
    if (kind != AdvertKind::Banner)
        Play(kind);
    else
        _bannerShown = IsReady(kind);
}

void SimulatedAdverts::DestroyBanner() {
    _bannerShown = false;
    // Cleared directly instead of through SetReady, so no Unavailable news goes out.
    _ready[static_cast<int>(AdvertKind::Banner)] = false;
}

Promise<> SimulatedAdverts::Play(AdvertKind kind) {
    if (!IsReady(kind)) {
        co_await DelayedCall::UnscaledWait(0, this);
        Tell(kind, Type::ShowFailed, "NotReady");
        co_return;
    }
    // Withdrawn before the advert runs, so a second Show during it ends with NotReady.
    SetReady(kind, false);
    Tell(kind, Type::Opened);
    bool watched = true;
    std::string failure;
    try {
        co_await Simulation::Ask("advert", {}, seconds);
    } catch (const ServiceError& error) {
        watched = false;
        // A refusal by the player leaves the text empty, so the advert counts as closed early and
        // not as failed.
        if (!error.cancelled) failure = error.what();
    }
    const bool reward = watched && kind == AdvertKind::Rewarded;
    if (!failure.empty()) {
        Tell(kind, Type::ShowFailed, failure);
    } else {
        Tell(kind, Type::Impression);
        if (reward && !rewardAfterClose) Tell(kind, Type::Rewarded);
        Tell(kind, Type::Closed);
    }
    // With rewardAfterClose at 2, the news is Impression, Closed and, 2 seconds later, Rewarded.
    // Without a value it is Impression, Rewarded, Closed.
    if (reward && rewardAfterClose) {
        if (*rewardAfterClose > 0) co_await DelayedCall::UnscaledWait(*rewardAfterClose, this);
        Tell(kind, Type::Rewarded);
    }
    // This is reached after a failure too. An interstitial stays unavailable until
    // LoadInterstitial is called.
    if (kind != AdvertKind::Interstitial) SetReady(kind, true);
}

void SimulatedAdverts::AskCredits() {
    CountCredits();
}

Promise<> SimulatedAdverts::CountCredits() {
    try {
        co_await Simulation::Ask("credits");
        Tell(AdvertKind::OfferWall, Type::Rewarded, credits);
    } catch (const ServiceError& error) {
        Tell(AdvertKind::OfferWall, Type::CreditsFailed, error.what());
    }
}
