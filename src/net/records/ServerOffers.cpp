/*
 * Maps each kind of offer to its JSON keys, and answers whether an offer still runs and which item
 * a team purchase gives. The kinds extend the fields of ServerOffer, some of them by way of the
 * starter kit. ReadOffer and OfferJson turn offers from JSON into these records and back, so a
 * changed key loses the value in JSON that was written before.
 */
#include "net/records/ServerOffers.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "foundation/GameTime.h"
#include "net/records/Rows.h"

RECORD_FIELDS(ServerOffer, IF_SET("id", Id), IF_SET("type", Type), IF_SET("tm", TimeEnd), IF_SET("ttl", Ttl),
              IF_SET("stm", Stm), IF_SET("slevel", LevelNeed), IF_SET("transl", TranslKey),
              IF_SET("reset", NeedReset), IF_SET("init_reward", StartReward), IF_SET("init", Inited));
RECORD_FIELDS_FROM(ServerOfferStarterKit, ServerOffer, IF_SET("pos", BankPosition),
                   IF_SET("old_pos", BankPositionOld), IF_SET("sale", Sale), IF_SET("items", Items),
                   IF_SET("buy_limit", BuyLimit));
RECORD_FIELDS_FROM(ServerOfferFirstAid, ServerOfferStarterKit, IF_SET("money_limit", MoneyLimit),
                   IF_SET("pos2", BankPositionSmall), IF_SET("items2", ItemsSmall));
RECORD_FIELDS_FROM(ServerOfferOneTime, ServerOfferStarterKit, IF_SET("pre_boost", PreBoostFilter),
                   IF_SET("col_boost", CollectionsFilter), IF_SET("money_limit", MoneyLimit),
                   IF_SET("closed", Closed));
// The key "pos2" is the position with a reward here, but the small pack's position in the first
// aid offer.
RECORD_FIELDS_FROM(ServerOfferNoAds, ServerOffer, IF_SET("freq", Frequency), IF_SET("day_show", ShowPerDay),
                   IF_SET("end_levels", LevelsPerShow), IF_SET("lvl_cnt", LevelsCount),
                   IF_SET("pos", BankPosition), IF_SET("pos2", BankPositionWithReward));
RECORD_FIELDS_FROM(ServerOfferCaribbean, ServerOffer, IF_SET("pos", BankPosition), IF_SET("items", Items));
RECORD_FIELDS(ServerOfferLadderThreshold, IF_SET("items", Items), IF_SET("pos", Pos), IF_SET("drop", Drop));
RECORD_FIELDS_FROM(ServerOfferLadder, ServerOffer, IF_SET("th", Thresholds),
                   IF_SET("return_idx", ReturnIndex), IF_SET("availible_item_id", LastBuyThresholdId));
RECORD_FIELDS(ServerOfferMoneyBox::CountData, KEY("cnt", Count));
RECORD_FIELDS_FROM(ServerOfferMoneyBox, ServerOffer, IF_SET("cnt", Count), IF_SET("show", NeedShow),
                   KEY("pos", BankPosition), KEY("item", Item), KEY("th", Thresholds), KEY("tsk", Tasks));
// With "need" 10, "needs" {2: 6} and "pay" 2, CountNeed gives 6. With "pay" 3, which "needs"
// doesn't list, or with no "pay", it gives 10.
RECORD_FIELDS(ServerOfferCollect::CollectThresholdData, IF_SET("need", Need), IF_SET("needs", Needs),
              IF_SET("reward", Reward), IF_SET("t", IsTaken), IF_SET("pay", ChoosedPayCount));
RECORD_FIELDS_FROM(ServerOfferCollect, ServerOffer, IF_SET("thrs", Thresholds), IF_SET("c", Count),
                   IF_SET("target_chip", TargetChipId));
RECORD_FIELDS_FROM(ServerOfferInviteFriends, ServerOffer, KEY("rits", Reward), KEY("fits", FriendReward),
                   KEY("need", Need), KEY("prg", Progress), KEY("new_friends", NewFriendsUids),
                   KEY("pneed", PNeed), KEY("hide_noads", HideNoAds));
RECORD_FIELDS(ServerOfferTeam::BankData, IF_SET("pos", Position), IF_SET("buy_limit", BuyLimit),
              IF_SET("team_item", TeamItemId));
RECORD_FIELDS_FROM(ServerOfferTeam, ServerOffer, IF_SET("bank", Bank));

bool ServerOffer::Enabled() const {
    // An offer without an end time counts as not running. The end itself is excluded: with TimeEnd
    // 1000, the offer is enabled at 999 but not at 1000.
    return TimeEnd && GameTime::Now() < *TimeEnd;
}

Item* ServerOfferTeam::BankData::TeamLivesItem() const {
    // Only the id is stored, and the item is looked up at each call. Without an id there is no
    // lookup.
    return TeamItemId ? StaticData::Find(&StaticData::Items, *TeamItemId) : nullptr;
}
