// The stand-in server decides at which points of the game a player may see adverts, and for how long a point
// offers none after an advert.

#include "net/operations/LevelOperations.h"
#include "profile/UserAdType.h"
#include "standin/StandInOffers.h"
#include "standin/StandInServer.h"

namespace {
struct Point {
    UserAdType id;
    const char* kind;
    int fromLevel;
    int restMinutes;

    /// True if this advert starts without a tap of the player. Players who have bought the offer "No adverts"
    /// don't get it.
    bool StartsByItself() const {
        return kind != std::string_view(ServerAd::REWARD) || id == UserAdType::AD_BOOST_LEVEL_REWARD;
    }
};

/// The points of the game at which adverts are shown. After an advert, a point offers no other for
/// `restMinutes`.
constexpr Point Points[] = {
    {UserAdType::AD_BOOST_LEVEL, ServerAd::REWARD, 6, 0},
    {UserAdType::AD_LIVES_REFILL, ServerAd::REWARD, 6, 10},
    {UserAdType::AD_BANK_MONEY, ServerAd::REWARD, 6, 60},
    {UserAdType::AD_REWARD_LOCATION_DOUBLE, ServerAd::REWARD, 6, 0},
    {UserAdType::AD_REWARD_PLAY_DOUBLE, ServerAd::REWARD, 8, 5},
    {UserAdType::AD_RETURN_REWARD, ServerAd::REWARD, 8, 0},
    {UserAdType::AD_MARATHON_DOUBLE, ServerAd::REWARD, 8, 0},
    {UserAdType::AD_REWARD_WHEEL, ServerAd::REWARD, 10, 240},
    {UserAdType::AD_COLLECTION_EXCHANGE, ServerAd::REWARD, 10, 5},
    {UserAdType::AD_BATTLE_PASS_DOUBLE, ServerAd::REWARD, 10, 0},
    {UserAdType::AD_BOOST_LEVEL_REWARD, ServerAd::REWARD, 25, 30},
    {UserAdType::AD_INTERSTITIAL_LEVEL_WIN, ServerAd::INTERSTITIAL, 30, 10},
    {UserAdType::AD_BANNER, ServerAd::BANNER, 60, 0},
};
constexpr const char* Partner = "mediation";
/// For the adverts that the server itself starts if `SendsAdverts` is set.
constexpr Point SentPoint{UserAdType::AD_UNIVERSAL_SERVER_POINT, ServerAd::INTERSTITIAL, 1, 0};

struct SavedAdverts {
    static constexpr const char* Key = "adverts";
    /// When the server last heard of a watched advert, by its UserAdType.
    OrderedMap<int, std::int64_t> Watched;
    /// The player's level when the server last sent the list of adverts; 0 to send a new list.
    int ToldAtLevel = 0;
    RECORD(SavedAdverts);
};
RECORD_FIELDS(SavedAdverts, KEY("watched", Watched), KEY("told", ToldAtLevel));

void TellPoints(StandInCall& call, BaseApiResponse& answer) {
    SavedAdverts& saved = call.Account.Saved.Get<SavedAdverts>();
    saved.ToldAtLevel = call.Account.Level;
    ServerUser& user = answer.User.Make();
    std::vector<Point> points(std::begin(Points), std::end(Points));
    if (call.Server.SendsAdverts) points.push_back(SentPoint);
    for (const Point& point : points) {
        if (call.Account.Level < point.fromLevel) continue;
        const int id = static_cast<int>(point.id);
        ServerAd& record = user.Ads[id];
        record.AdvertType = point.kind;
        // If the clock was ahead when the advert was watched, `restMinutes` count from now.
        record.Time =
            saved.Watched.Has(id) ? std::min(saved.Watched[id], call.Now) + point.restMinutes * 60 : 0;
        const bool isShown = !point.StartsByItself() || !StandInOffers::HasBoughtNoAds(call);
        record.Partners.push_back({.PointId = 100 + id, .Name = Partner, .Available = isShown});
    }
    if (!user.Ads.Empty())
        user.AdvertisingPartners[Partner] = {
            {"is_rwrd", "rewarded"}, {"is_int", "interstitial"}, {"is_bn", "banner"}};
}

void NoteWatched(StandInCall& call, const Json& record, BaseApiResponse& answer) {
    const Json& request = record["req"];
    if (call.Server.SendsAdverts && request["action"].Text() == LevelEndOperation::Kind.Action)
        answer.ServerAdvert = UserServerAdvert{.Id = static_cast<int>(SentPoint.id), .OfferId = 1};
    const Json& point = request["action"].Text() == "adshow" ? request["adPoint"] : request["adp_id"];
    SavedAdverts& saved = call.Account.Saved.Get<SavedAdverts>();
    // The player may have bought the offer "No adverts", so the device needs a new list of adverts.
    if (request["action"].Text() == "payment") saved.ToldAtLevel = 0;
    if (point.Integer() == 0) return;
    saved.Watched[static_cast<int>(point.Integer())] = call.Now;
    saved.ToldAtLevel = 0;
}

void TellAdvertNews(StandInCall& call, BaseApiResponse& answer) {
    if (call.Account.Saved.Get<SavedAdverts>().ToldAtLevel != call.Account.Level) TellPoints(call, answer);
}

const bool KNOWN[] = {
    StandInServer::OnInfo(TellPoints),
    StandInServer::OnJournal(NoteWatched),
    StandInServer::AfterJournal(TellAdvertNews),
};
} // namespace
