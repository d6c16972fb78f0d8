/*
 * Saves purchase contexts as JSON, restores them as objects of the right class, and makes a
 * replacement for a context that was lost. FromJson picks the class by the saved type and then
 * lets Read fill in the fields. OfPosition has no saved data, so it works from the bank position
 * and the goods that the server named.
 */
#include "offers/payments/MetaPayment.h"

#include "config/StaticData.h"
#include "config/bank/StaticBankItem.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/data/Records.h"
#include "events/passes/UserPassCafe.h"
#include "foundation/Format.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/OfferPayments.h"
#include "profile/UserData.h"

// IsUnseen isn't listed, so it doesn't outlast a restart.
RECORD_FIELDS(MetaPayment, KEY("type", Type), KEY("product_id", ProductId), KEY("bank_id", BankId),
              KEY("paid", IsPaid).OmitDefault(), KEY("granted", IsGranted).OmitDefault());

// The objects start with default values. Read sets their Type afterwards, which also tells Big
// from Small in the shared first-aid class.
static Keep<MetaPayment> MakeOfType(const std::string& type) {
    if (OfferPackMetaPayment::IsKind(type)) return Make<OfferPackMetaPayment>();
    if (type == FirstAidMetaPayment::Big || type == FirstAidMetaPayment::Small)
        return Make<FirstAidMetaPayment>();
    if (type == CafePassMetaPayment::Code) return Make<CafePassMetaPayment>();
    if (type == ShopMetaPayment::Code) return Make<ShopMetaPayment>();
    if (type == OfferTeamMetaPayment::Code) return Make<OfferTeamMetaPayment>();
    if (type == OfferLadderMetaPayment::Code) return Make<OfferLadderMetaPayment>();
    if (type == MoneyBoxMetaPayment::Code) return Make<MoneyBoxMetaPayment>();
    if (type == NoAdsMetaPayment::Code) return Make<NoAdsMetaPayment>();
    LogError("Payment type (" + type + ") missing in meta payment");
    // The base class still keeps the ids of the purchase, but its OnConfirm gives nothing.
    return Make<MetaPayment>();
}

MetaPayment::MetaPayment(std::string type, const UserBankItem* position)
    : Type(std::move(type))
    , ProductId(position ? position->ProductId() : "")
    , BankId(position ? position->Id : 0) {}

UserBankItem* MetaPayment::BankItem() const {
    // Looked up by id at each call, since the context may outlive the position.
    return UserBank::Position(BankId);
}

Keep<MetaPayment> MetaPayment::FromJson(const Json& json) {
    const Keep<MetaPayment> context = MakeOfType(json["type"].Text());
    context->Read(json);
    return context;
}

/// True if `own` is a money box with fewer coins than were paid for.
static bool HoldsLess(const MetaPayment& own, const std::vector<ItemCount>& soldThere) {
    const auto* box = dynamic_cast<const MoneyBoxMetaPayment*>(&own);
    // A box with 500 coins holds less than a sale of 800, but not less than one of 500. Only the
    // first entry of Reward is compared.
    return box && std::ranges::any_of(soldThere, [box](const ItemCount& sold) {
               return sold.ItemId == box->Reward.front().ItemId && sold.Count > box->Reward.front().Count;
           });
}

// Tries the most exact source first: a running offer that sells this position, then the pass, then
// the shop or a pack. `position` must not be null.
Keep<MetaPayment> MetaPayment::OfPosition(const UserBankItem* position, std::vector<ItemCount> soldThere) {
    for (const UserOffer* offer : Game::User->Offers->All)
        if (offer->TimeLeft() > 0 && !offer->Removed)
            if (Keep<MetaPayment> own = offer->ContextAt(*position); own && !HoldsLess(*own, soldThere))
                return own;
    const StaticBankItem* entry = StaticData::Find(&StaticData::Bank, position->Id);
    // With 0 moves, the constructor leaves MovesCount missing, and the position's items say the
    // number.
    if (entry && entry->PosType == "pass") return Make<CafePassMetaPayment>(UserPassCafe::TYPE, position, 0);
    if (soldThere.empty()) return Make<ShopMetaPayment>(position, true);
    const bool isForDig = std::ranges::any_of(soldThere, [](const ItemCount& entry) {
        return entry.Item() && entry.Item()->ModelId == Item::CARIBBEAN_PICKAXE;
    });
    // No running offer has matched, so the pack gets the offer id 0 and the goods come from
    // `soldThere`. One pickaxe among them is enough to choose Caribbean.
    const char* const kind = isForDig ? OfferPackMetaPayment::Caribbean : OfferPackMetaPayment::StarterKit;
    return Make<OfferPackMetaPayment>(kind, position, 0, std::move(soldThere));
}

void MetaPayment::Read(const Json& json) {
    const std::string text = json.Print();
    JsonReader reader(text);
    // Read belongs to the base class, but the object is often of a derived one. The field table of
    // the real class is needed to fill in fields such as `items` or `offer_id` too.
    const RealRecord real = RealRecordOf(this);
    real.fields ? ReadRecord(reader, real.record, *real.fields) : ReadValue(reader, *this);
}

Json MetaPayment::ToJson() const {
    return Json::Parse(WriteJson(*this));
}

Json MetaPayment::AsBegun(Json saved) {
    // These names must match the keys in RECORD_FIELDS above, or the flags would stay in the
    // result.
    for (const char* step : {"paid", "granted"}) saved.MakeMap().Remove(step);
    return saved;
}

PurchaseTransactionException::PurchaseTransactionException(const std::string& productId, Reason reason)
    : runtime_error(Format("Purchase {} drop with error: {}", productId,
                           reason == metaPaymentIsEmpty ? "metaPaymentIsEmpty" : "internalError")) {}
