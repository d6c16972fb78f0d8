/*
 * Connects the mediation network to the common partner logic of the base class. UpdateData()
 * registers the handlers once and then starts each kind of advert that has a key. Loading begins
 * in OnStarted(), or at once if the network was already running. From then on OnNews() receives
 * what the network reports, sorts it by kind and turns it into calls of the base class.
 * Impressions leave this path early and go to the server log and the analytics partners as income.
 */
#include "platform/adverts/MediationAdvertising.h"

#include "core/Game.h"
#include "engine/device/Adverts.h"
#include "net/ServerLogs.h"
#include "platform/PlatformMobile.h"
#include "platform/analytics/AttributionPartner.h"
#include "platform/analytics/CloudAnalyticsPartner.h"
#include "platform/analytics/MobileAnalytics.h"

namespace {
using News = AdvertNews::Type;

/// Returns the network's data about an advert as JSON, for the log and the server.
Json ToDictionary(const AdvertInfo& info) {
    // A missing number becomes an empty Json instead of 0, so an unknown revenue can be told from
    // a revenue of zero.
    const auto number = [](std::optional<double> value) { return value ? Json(*value) : Json(); };
    return Json::Map{{"auctionId", info.auctionId},
                     {"adUnit", info.adUnit},
                     {"country", info.country},
                     {"ab", info.ab},
                     {"segmentName", info.segmentName},
                     {"adNetwork", info.adNetwork},
                     {"instanceName", info.instanceName},
                     {"instanceId", info.instanceId},
                     {"revenue", number(info.revenue)},
                     {"precision", info.precision},
                     {"lifetimeRevenue", number(info.lifetimeRevenue)},
                     {"encryptedCPM", info.encryptedCpm}};
}

std::string Reason(const AdvertNews& news) {
    return std::to_string(news.code) + " - " + news.text;
}
} // namespace

void MediationAdvertising::UpdateData(const ServerSettings& data) {
    if (data.Empty()) return Debug("Advert params not set");
    // The handlers must be registered before the first Start(), or the Started event could be
    // missed.
    if (!Inited) Listen();
    // Read before the calls of Start() below. With the first settings the network isn't running
    // yet, and OnStarted() loads what has a key. If a later answer brings the first interstitial
    // key, the network is already running and the advert is loaded here. Read afterwards, the
    // value could already be true because of these very calls, and an advert might be requested
    // twice.
    const bool isReady = Network().IsStarted();
    if (Start(AdvertKind::Rewarded, data, "is_rwrd", _rewardKey) && isReady) LoadRewardAd();
    if (Start(AdvertKind::Interstitial, data, "is_int", _interstitialKey) && isReady) LoadInterstitialAd();
    Start(AdvertKind::Banner, data, "is_bn", BannerUnitId);
    Inited = true;
}

void MediationAdvertising::Listen() {
    Network().SetMetaData("is_deviceid_optout", "true");
    Network().SetMetaData("is_child_directed", "true");
    Network().Started.Add(this, &MediationAdvertising::OnStarted);
    Network().News.Add(this, &MediationAdvertising::OnNews);
    Game::ApplicationUnFocus.Add(this, [] { Network().ApplicationPaused(true); });
    Game::ApplicationFocus.Add(this, [] { Network().ApplicationPaused(false); });
}

bool MediationAdvertising::Start(AdvertKind kind, const ServerSettings& data, const char* setting,
                                 std::string& key) {
    // The first key stays for good: after "A", a later "B" is ignored and the result is false, so
    // nothing is loaded again. A setting that was empty at first can still be filled by a later
    // answer.
    if (!key.empty() || data.Get(setting).empty()) return false;
    key = data.Get(setting);
    Debug(setting + (" = " + key));
    Network().Start(key, kind);
    return true;
}

void MediationAdvertising::OnStarted() {
    Debug("SdkInitializationCompletedEvent");
    // A key that isn't empty marks a kind that was passed to Start(). Kinds without a key are
    // skipped here, and UpdateData() loads them if their key comes later.
    if (!_rewardKey.empty()) LoadRewardAd();
    if (!_interstitialKey.empty()) LoadInterstitialAd();
}

// The network loads rewarded adverts and offer walls without being asked.
void MediationAdvertising::LoadRewardAd() {
    AbstractMobileAdvertising::LoadRewardAd();
    // Covers an advert that became ready earlier. One that becomes ready later is reported by the
    // Available news.
    if (Network().IsReady(AdvertKind::Rewarded)) OnRewardLoaded();
}

void MediationAdvertising::LoadOfferwallAd() {
    AbstractMobileAdvertising::LoadOfferwallAd();
    if (Network().IsReady(AdvertKind::OfferWall)) OnOfferwallLoaded();
}

void MediationAdvertising::LoadInterstitialAd() {
    AbstractMobileAdvertising::LoadInterstitialAd();
    Network().LoadInterstitial();
}

void MediationAdvertising::StartShowReward() {
    if (Network().IsReady(AdvertKind::Rewarded)) return Network().Show(AdvertKind::Rewarded);
    // Nothing opens in this case, so no Closed news can be expected. The show is ended here,
    // without a reward.
    OnRewardClosed();
}

void MediationAdvertising::StartShowInterstitial() {
    if (Network().IsReady(AdvertKind::Interstitial)) return Network().Show(AdvertKind::Interstitial);
    OnInterstitialFailedToShow("not ready");
}

void MediationAdvertising::StartShowOfferwall() {
    if (Network().IsReady(AdvertKind::OfferWall)) return Network().Show(AdvertKind::OfferWall);
    OnOfferwallClosed();
}

void MediationAdvertising::OnNews(const AdvertNews& news) {
    const Json params = news.info ? ToDictionary(*news.info) : Json();
    // These types are only logged, whatever the kind of advert, so the handlers below don't
    // receive them.
    if (news.type == News::Clicked || news.type == News::Other)
        return Debug(news.text + ", info: " + params.Print());
    if (news.type == News::Impression) {
        Debug("ImpressionSuccessEvent allData: " + (params ? params.Print() : ""));
        // Income is counted here for every kind of advert, before the switch. Without data from
        // the network there is nothing to report.
        if (news.info) ReportIncome(*news.info);
        return;
    }
    switch (news.kind) {
    case AdvertKind::Rewarded:
        return OnRewardNews(news, params);
    case AdvertKind::Interstitial:
        return OnInterstitialNews(news, params);
    case AdvertKind::OfferWall:
        return OnOfferwallNews(news);
    case AdvertKind::Banner:
        return OnBannerNews(news, params);
    }
}

void MediationAdvertising::OnRewardNews(const AdvertNews& news, const Json& params) {
    switch (news.type) {
    case News::Available:
        OnRewardLoaded();
        break;
    case News::Opened:
        OnRewardOpened(params);
        break;
    case News::Rewarded:
        OnRewarded(news.text, params);
        break;
    case News::Closed:
        OnRewardClosed(params);
        break;
    case News::ShowFailed:
        SendLog("REWARD show failed: " + Reason(news), params);
        // A failed show ends like an advert that was closed without a reward. The details go to
        // the log line above, not to the base class.
        OnRewardClosed();
        break;
    default:
        break;
    }
}

void MediationAdvertising::OnInterstitialNews(const AdvertNews& news, const Json& params) {
    switch (news.type) {
    case News::Available:
        OnInterstitialLoaded(params);
        break;
    case News::LoadFailed:
        OnInterstitialLoadFailed(Reason(news));
        break;
    case News::Opened:
        OnInterstitialOpened(params);
        break;
    case News::Closed:
        OnInterstitialClosed(params);
        break;
    case News::ShowFailed:
        SendLog("INTERSTITIAL show failed: " + Reason(news), params);
        OnInterstitialFailedToShow(Reason(news));
        break;
    default:
        break;
    }
}

void MediationAdvertising::OnOfferwallNews(const AdvertNews& news) {
    switch (news.type) {
    case News::Available:
        OnOfferwallLoaded();
        break;
    case News::Opened:
        OnOfferwallOpened();
        break;
    case News::Rewarded:
        // The network gives the amount as text, and it is passed on as text: "50" becomes
        // {"credits": "50"}.
        OnOfferwallRewarded(Json::Map{{"credits", news.text}});
        break;
    case News::CreditsFailed:
        OnOfferwallLoadFailed(Reason(news));
        break;
    case News::Closed:
        OnOfferwallClosed();
        // The credits are requested after a normal close only. A failed show also ends in
        // OnOfferwallClosed(), but asks for nothing.
        Network().AskCredits();
        break;
    case News::ShowFailed:
        SendLog("OFFERWALL show failed: " + Reason(news));
        OnOfferwallClosed();
        break;
    default:
        break;
    }
}

void MediationAdvertising::OnBannerNews(const AdvertNews& news, const Json& params) {
    if (news.type == News::LoadFailed)
        return OnBannerLoadFailed("code: " + std::to_string(news.code) + ", description: " + news.text);
    if (news.type != News::Available) return;
    // Both fields are set before OnBannerLoaded(), because BannerShow() reads them and would use
    // the previous banner's values if it were called from there.
    BannerParams = params;
    _wasBannerShowed = false;
    OnBannerLoaded(params);
}

void MediationAdvertising::ReportIncome(const AdvertInfo& impression) {
    const EventValues record = {
        {"auctionId", impression.auctionId},       {"adUnit", impression.adUnit},
        {"country", impression.country},           {"ab", impression.ab},
        {"segmentName", impression.segmentName},   {"placement", impression.placement},
        {"instanceName", impression.instanceName}, {"instanceId", impression.instanceId},
        {"precision", impression.precision}};
    Json::Map values;
    for (const auto& [key, value] : record) values[key] = value;
    ServerLogs::SendLog("af_ad_revenue", values);

    // The server log above is written in any case. Only the analytics partners depend on
    // Game::Mobile.
    if (!Game::Mobile) return;
    const MobileAnalytics& analytics = *Game::Mobile->Analytics;
    // Unlike in ToDictionary(), an unknown revenue counts as 0 here. The network's name and the
    // revenue are arguments of their own and so aren't part of `record`.
    analytics.Attribution->LogAdRevenue(impression.adNetwork, NAME, impression.revenue.value_or(0), "USD",
                                        record);
    analytics.CloudAnalytics->LogMediationImpressionData(impression);
}

void MediationAdvertising::BannerShow() {
    NetworkAdvertising::BannerShow();
    // Reports the opening once for each loaded banner. Showing the same banner again reports
    // nothing, until a new load or BannerDestroy() resets the flag.
    if (!std::exchange(_wasBannerShowed, true))
        OnBannerOpened(BannerParams ? Json(BannerParams.Print()) : Json());
}

void MediationAdvertising::BannerDestroy() {
    // Forgets the banner's data along with the flag, so a later show can't report an opening with
    // the data of a destroyed banner.
    BannerParams = {};
    _wasBannerShowed = false;
    NetworkAdvertising::BannerDestroy();
}
