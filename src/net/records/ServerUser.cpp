/*
 * Maps the player's record, its team and channel parts and ServerServer to JSON keys, and finds an
 * offer by its type. Offers stay JSON when they are read, but their empty lists are put right at
 * once, so that ReadOffer can later parse them as typed records.
 */
#include "net/records/ServerUser.h"

#include "net/records/Rows.h"
#include "net/records/ServerGlobalData.h"

RECORD_FIELDS(ServerSocketChannel, IF_SET("name", Name), IF_SET("db", ServerId), IF_SET("pool", Pool));
RECORD_FIELDS(ServerUserCommunity, IF_SET("id", Id), IF_SET("tm", Time),
              IF_SET("retm_item", NextRequestTimeItems), IF_SET("invites", Invites),
              IF_SET("channels", Channel), IF_SET("event_chest", EventChestId),
              IF_SET("event_lock_chest", EventLockChest), IF_SET("event_battle", EventTeamBattleId));
RECORD_FIELDS(ServerUser, KEY("crash_log", CrashLog), KEY("info", Info), KEY("bank", Bank),
              KEY("bank_pos", BankPos), KEY("real_bank_pos", RealBankPos), KEY("items", Items),
              KEY("locations", Locations), KEY("shop", Shop), KEY("adverts", Ads).HiddenInLogs(),
              KEY("advert_data", AdvertsData), KEY("time_rewards", TimeRewards), KEY("level_data", LevelData),
              KEY("sett", Settings), KEY("tester", Tester).As(NumberFlag),
              KEY("adv_partners", AdvertisingPartners), KEY("bank_packs", BankPacks), KEY("lives", LiveInfo),
              KEY("bonus", WinBonus), IF_SET("reg_tm", RegisterTime), KEY("cmmnt", Community),
              KEY("cntc", Notices), KEY("channels", SocketChannels), KEY("friends", FriendsUids),
              KEY("friends_data", FriendsData), KEY("royal_score", RoyalScore), KEY("league", Leagues),
              KEY("new_events", NewEvents), KEY("server", RemoteData), KEY("win", OppenedWindows),
              KEY("return_reward", ReturnReward), KEY("mrthn", Marathon),
              IF_SET("last_action_tm", LastActionTime), KEY("rate_us", ShowRateUsOnNextWin),
              KEY("user_state", StateData), KEY("card_col", CardCollections));
RECORD_FIELDS(ServerDrop, KEY("action", Action), KEY("drop", Items), IF_SET("hide", IsHidden),
              IF_SET("add", NeedAddToUserItems), KEY("id", Id).OmitDefault());

namespace {
/// Replaces the empty lists in an offer, where the offer's record expects no list. Some servers write an
/// empty map as an empty list.
void GiveMapsTheirForm(Json& offer) {
    // These are keys of members that ServerOffers.cpp reads as maps or records. A new map member
    // in an offer needs its key here too, if a server may write it as an empty list.
    constexpr std::string_view maps[] = {"th", "thrs", "tsk", "needs", "bank"};
    for (auto& [key, value] : offer.MakeMap()) {
        // Goes down into nested maps, to reach for example "needs" inside a threshold of "thrs".
        // The elements of lists aren't visited.
        if (value.IsMap()) GiveMapsTheirForm(value);
        if (!value.IsList() || value.Count() > 0) continue;
        // The starting reward is a single record that may be absent, so an empty list becomes null
        // and not an empty map.
        if (key == "init_reward") value = nullptr;
        // A key of digits only is an entry's id in a map, such as "3" in {"thrs": {"3": []}}, and
        // that entry must be a record.
        if (std::ranges::count(maps, key) || key.find_first_not_of("0123456789") == key.npos)
            value = Json::Map();
    }
}

const Converter OffersOfServer{
    .read =
        [](JsonReader& from, void* member, const Kind& kind) {
            ReadValue(from, member, kind);
            // The offers are corrected in place after the ordinary read has filled the member. An
            // offer that isn't a map is left as it came.
            for (auto& [id, offer] : *static_cast<decltype(ServerServer::Offers)*>(member))
                if (offer.IsMap()) GiveMapsTheirForm(offer);
        },
};
} // namespace

RECORD_FIELDS(ServerServer, KEY("actions", Offers).As(OffersOfServer), KEY("drop", Drop),
              KEY("profile", Profile), KEY("global", ServerGlobal), KEY("look", Look),
              KEY("msg", ServerMessages), KEY("transactions", Transactions));

std::pair<int, Json>* ServerServer::GetOfferByType(std::string_view type) {
    // Gives the first match in the order of Offers. The result points into Offers, so changes made
    // through it alter this record, and it mustn't be kept while offers are added or removed.
    for (auto& offer : Offers)
        if (offer.second["type"].Text() == type) return &offer;
    return nullptr;
}
