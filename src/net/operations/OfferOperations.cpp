/*
 * Gives the offer operations their action names and JSON keys. The same OfferId is called "id" in
 * some actions and "aid" in others, so a row can't simply be copied from one table to the next.
 * Most numbers use OmitDefault, which means that a missing key stands for 0.
 */
#include "net/operations/OfferOperations.h"

OPERATION_KIND(OfferUpdateOperation, "offer_update", Unlogged);
// These keys are the member names themselves, unlike the short ones below.
REQUEST_FIELDS(OfferUpdateOperation::Request, FIELD(OfferId), FIELD(Data));

OPERATION_KIND(OfferMultiUpdateOperation, "offer_multi_update", Unlogged);
REQUEST_FIELDS(OfferMultiUpdateOperation::Request, KEY("offers", Offers));

OPERATION_KIND(OfferWindowShowedOperation, "offer_win");
REQUEST_FIELDS(OfferWindowShowedOperation::Request, KEY("type", Type).OmitNull(),
               KEY("id", Id).OmitDefault());

OPERATION_KIND(InitOfferOperation, "offer_init");
REQUEST_FIELDS(InitOfferOperation::Request, KEY("id", OfferId).OmitDefault());

OPERATION_KIND(ActionCloseOperation, "action_close");
REQUEST_FIELDS(ActionCloseOperation::Request, KEY("aid", OfferId).OmitDefault(),
               KEY("type", Type).OmitNull());

OPERATION_KIND(FriendInviteGetPrizeOperation, "actionrwrd");
REQUEST_FIELDS(FriendInviteGetPrizeOperation::Request, KEY("aid", OfferId).OmitDefault(),
               KEY("fuid", FriendUid).OmitNull());

OPERATION_KIND(CollectOfferInitOperation, "collect_init");
REQUEST_FIELDS(CollectOfferInitOperation::Request, KEY("id", OfferId).OmitDefault());
RESPONSE_FIELDS(CollectOfferInitOperation::Response, KEY("init_rwrd", InitReward).OmitNull());

OPERATION_KIND(CollectOfferRewardOperation, "collect_get_rwrd");
// With a PaidCount of 0 and a NeedCount of 10, "cnt" is written as 10 and "p" is left out.
REQUEST_FIELDS(CollectOfferRewardOperation::Request, KEY("id", OfferId).OmitDefault(),
               KEY("t", ThresholdId).OmitDefault(), KEY("p", PaidCount).OmitDefault(),
               KEY("cnt", NeedCount).OmitDefault());

OPERATION_KIND(LadderOfferBuyOperation, "ladder_buy");
REQUEST_FIELDS(LadderOfferBuyOperation::Request, KEY("id", OfferId).OmitDefault(),
               KEY("th_id", ThresholdId).OmitDefault());

OPERATION_KIND(LadderOfferDropOperation, "ladder_drop");
REQUEST_FIELDS(LadderOfferDropOperation::Request, KEY("id", OfferId).OmitDefault(),
               KEY("items", Items).OmitDefault(), KEY("th_id", ThresholdId).OmitDefault());

OPERATION_KIND(LocalOfferTeamCmmntRewardOperation, "local_offer_team_cmmnt_reward");
// Index 0 is also the default, so a present for pack 0 has no "idx" at all.
REQUEST_FIELDS(LocalOfferTeamCmmntRewardOperation::Request, KEY("u", BuyerUid).OmitDefault(),
               KEY("idx", PackIndex).OmitDefault(), KEY("i", ItemId).OmitDefault());

OPERATION_KIND(MoneyBoxProgressOperation, "pb2_add");
// An empty Count drops "cnt", but a Count of 0 keeps it. Reward and ProductId have no rows and so
// stay on the device.
REQUEST_FIELDS(MoneyBoxProgressOperation::Request, KEY("aid", OfferId).OmitDefault(),
               KEY("cnt", Count).OmitNull());

// One table serves all the purchases below, because they share this request type; a row added here
// reaches each of them. ProductId is left out on purpose.
REQUEST_FIELDS(OfferBuyRequest, KEY("aid", OfferId).OmitDefault(), KEY("cnt", Items).OmitNull());

OPERATION_KIND(StarterKitBuyOperation, "sp_buy");
OPERATION_KIND(ChiefPackBuyOperation, "cp_buy");
OPERATION_KIND(OfferElectroBuyOperation, "eg_buy");
OPERATION_KIND(OfferBoostersPackBuyOperation, "bp_buy");
OPERATION_KIND(BoostersTrolleyBuyOperation, "bt_buy");
OPERATION_KIND(CaribbeanOfferBuyOperation, "caribbean_offer_buy");
