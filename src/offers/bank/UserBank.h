#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "engine/time/DelayedCall.h"
#include "net/operations/AdOptions.h"
#include "offers/bank/BankItem.h"
#include "offers/bank/UserBankItem.h"
#include "offers/payments/MetaPayment.h"

#include <map>
#include <set>

class UserBankPackItem;
struct ServerUserBank;

/// What the player may buy for money, what they have bought so far, and both ends of every purchase.
///
/// - A position is a row of the bank: what is sold there, and at which price.
/// - A product is what the store sells for it. Several positions may share one.
/// - The context of a purchase is its MetaPayment: what it is for.
/// - A purchase is open from the payment on, until the game confirms it to the store.
/// - It is credited once the saved game has the position's items.
///
/// A purchase is started, reported by the store, verified by the server, credited, followed up by its
/// context, and only then confirmed to the store. If that chain breaks anywhere, the store reports the
/// purchase again. Steps that have already given something then give nothing more.
class UserBank : public Counted {
public:
    /// Seconds for which the screen waits for a purchase, and after the payment for the server. If a level
    /// needs the moves, the screen waits for the server LongestWait without a connection, and twice that with
    /// one. A purchase that ends later is delivered all the same.
    static constexpr float LongestWait = 15, LongestCheck = 3;

    UserBank();

    // --- Positions; null if there is none ---

    OrderedMap<int, Keep<UserBankItem>> All;
    UserBankItem* GetById(int id) const { return All.Get(id); }
    UserBankItem* GetByProductId(const std::string& productId) const;
    /// In the bank of the present player.
    static UserBankItem* Position(int id);

    /// The products that the store is asked for; they outlast reloads.
    static inline std::vector<BankItem> BankItems;
    static const BankItem* GetBankItemById(const std::string& id);

    // --- Statistics ---

    int UserBuyWeight = 0; ///< of the dearest purchase
    int UserBuyWeightSum = 0;
    int PayCount = 0;
    std::int64_t LevelLastPay = 0;

    bool IsPayer() const { return UserBuyWeight > 0; }
    // Old profiles know the weight only.
    int FixedUserBuyWeightSum() const { return std::max(UserBuyWeightSum, UserBuyWeight); }
    int FixedPayCount() const { return PayCount < 1 && IsPayer() ? 1 : PayCount; }

    void Update(const ServerUserBank* data, bool byServer);

    // --- Buying ---

    /// Locks input and shows the spinner until the purchase has ended in any way, or the player has waited
    /// long enough, of which they are told. Resolved after the context's OnConfirm, rejected after its
    /// OnCancel.
    Promise<> Buy(const UserBankItem* bankItem, Keep<MetaPayment> metaPayment);
    /// The place that sells the next purchase, for the statistics.
    void SetRef(std::string refName);
    void SetRefNull();

    struct AdPurchase {
        std::vector<ItemCount> Drop; ///< the model has it
        AdOptions Options;
    };
    /// Rejected when there is no advert, or it isn't watched to its end.
    Promise<AdPurchase> BuyAd(Keep<UserBankPackItem> pack);

    Event<const UserBankItem*> OnBuySuccess;
    Event<const std::string& /*productId*/> OnEndedProccessingProduct;

    // --- For the store's side ---

    /// The player waits for this purchase, and can do nothing else.
    bool IsAwaited(const std::string& productId) const { return _waits.contains(productId); }
    /// They do, or have begun it since the game was loaded, and want to hear what becomes of it.
    bool IsFollowed(const std::string& productId) const {
        return IsAwaited(productId) || _startedHere.contains(productId);
    }
    /// Something that one needs only once is paid for, and the player waits no longer. All products that sell
    /// it have contexts of this type.
    bool IsOnItsWay(const std::string& contextType) const;
    /// The player has done their part, and needn't wait for the server.
    void OnPaid(const std::string& productId);
    /// The position was credited. Rejected when the follow-up has failed: the purchase must stay open.
    Promise<> ExecSuccessCallback(std::string productId);
    /// The context is kept for a purchase that may yet succeed.
    Promise<> ExecErrorCallback(std::string productId, Failure e, bool isStillOpen = false);
    void EndProccessingProduct(const std::string& productId) { OnEndedProccessingProduct.Raise(productId); }

    /// Contexts are kept in the saved profile, one for each product. An earlier one comes back when this one
    /// is over, if it is to be kept.
    Promise<> AddMetaPayment(Keep<MetaPayment> metaPayment, bool keepsEarlier, bool wasRefused = false);
    /// Null where there is none.
    Promise<Keep<MetaPayment>> GetMetaPayment(std::string productId);
    /// Before a transaction is credited: its context becomes the product's newest, and is kept for other
    /// saved games. Where that is lost, it is for what was kept before, or was refused last, or else for what
    /// is sold there now.
    Promise<> KeepMetaPayment(std::string transaction, std::string productId, int position,
                              std::vector<ItemCount> soldThere = {});
    /// Its context was paid for, and has not had its follow-up.
    Promise<bool> IsOwed(std::string productId);
    /// Gives it that.
    Promise<> FollowUp(std::string productId);

private:
    static void AddProduct(const BankItem& product);

    struct Wait {
        enum class Stage : std::uint8_t { BeforeDialog, InDialog, Paid };
        Promise<> Ended;
        Keep<MetaPayment> Context;
        Stage At = Stage::BeforeDialog;
        DelayedCall Limit;
    };
    /// Lock and spinner, until that wait has ended.
    Promise<> Hold(std::string productId, Keep<MetaPayment> context);
    Promise<> Start(const UserBankItem* position, Keep<MetaPayment> context, Promise<> ended);
    /// The product whose open purchase brings what this one would; "" without any.
    Promise<std::string> FindPaid(std::string productId, Keep<MetaPayment> context, Promise<> ended);
    /// That purchase ends the wait for this one, and nobody is charged again.
    Promise<> FinishPaid(std::string paid, std::string productId, Keep<MetaPayment> context);
    static Promise<bool> HasBuyer();
    /// What it is for is saved before anybody is asked for money.
    Promise<> Announce(std::string productId, Keep<MetaPayment> context);
    Promise<> OpenDialog(const UserBankItem* position, Promise<> ended);
    /// The one that was paid for, and whose goods have yet to come; "" without any.
    std::string PaidProduct(const std::string& contextType) const;
    /// Finds a charged product that PaidProduct doesn't: its purchase was reported as refused, was begun on
    /// another device, or brings other things, too. The server has yet to check it. "" without any.
    std::string ChargedUnseen(const std::string& contextType) const;
    /// True if the store hasn't answered yet for another product with a context of this type. A parent may
    /// have to agree first.
    bool IsOtherInDialog(const std::string& productId, const std::string& contextType) const;
    static Promise<> TellServer();
    bool IsAnnounced(const MetaPayment& context) const;
    void KeepAnnounced(const std::string& productId);
    Promise<> WaitUntilAnnounced(std::string productId, Promise<> ended);
    void StopWaitingAfter(float seconds, const std::string& productId);
    Promise<> RemoveMetaPayment(const std::string& productId, bool wasRefused);
    Promise<> ConfirmMetaPayment(Keep<MetaPayment> metaPayment);
    Promise<> SaveBankItemData(const UserBankItem& bankItem);
    void CancelMetaPayment(const std::string& productId, MetaPayment* metaPayment, const Failure& why);
    /// What Buy waits for; no promise when nobody does.
    Promise<> TakeWait(const std::string& productId);

    std::map<std::string, Keep<MetaPayment>> _startedHere; ///< they may hold what isn't saved
    std::map<std::string, Wait> _waits;
    std::set<std::string> _paid; ///< and their goods have yet to come
    /// What a page's server hears of before the dialog comes.
    std::map<std::string, std::pair<Json, Promise<>>> _announced;
    std::string _curRef;
    Json _refParams;
};
