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

/// Sells positions of the bank for real money.
///
/// - A position is a row of bank.json: what is sold, and for how much.
/// - A product is the name by which the app store sells a position. Several positions may share one product.
/// - The context of a purchase is its MetaPayment: what the purchase is for.
/// - A purchase is open from the payment until the game confirms the purchase to the store.
/// - A purchase is credited when the saved game has the position's items.
///
/// A purchase in an app store takes these steps: the player pays in the store's dialog, the store reports the
/// purchase, the server checks the receipt, the device credits the position's items, the context gives what
/// else belongs to the purchase, and only then the game confirms the purchase to the store. If a step after
/// the payment fails, the purchase stays open, and the game repeats these steps later. Steps that have
/// already given something then give nothing more.
class UserBank : public Counted {
public:
    /// Seconds that the player waits at most: LongestWait until the payment, then LongestCheck for the
    /// server. If a lost level needs the bought moves, the player waits longer.
    static constexpr float LongestWait = 15, LongestCheck = 3;

    UserBank();

    // --- Positions of the bank. The functions return null if there is none ---

    OrderedMap<int, Keep<UserBankItem>> All;
    UserBankItem* GetById(int id) const { return All.Get(id); }
    UserBankItem* GetByProductId(const std::string& productId) const;
    /// The position with this number in the current player's bank.
    static UserBankItem* Position(int id);

    /// All products that the app store is asked about. They stay when the game loads anew.
    static inline std::vector<BankItem> BankItems;
    static const BankItem* GetBankItemById(const std::string& id);

    // --- Statistics of the player's purchases ---

    int UserBuyWeight = 0; ///< UserBankItem::WeighUsd of the dearest purchase
    int UserBuyWeightSum = 0;
    int PayCount = 0;
    std::int64_t LevelLastPay = 0;

    bool IsPayer() const { return UserBuyWeight > 0; }
    // Old saved games have only the weight of the dearest purchase, and neither sum nor count.
    int FixedUserBuyWeightSum() const { return std::max(UserBuyWeightSum, UserBuyWeight); }
    int FixedPayCount() const { return PayCount < 1 && IsPayer() ? 1 : PayCount; }

    void Update(const ServerUserBank* data, bool byServer);

    // --- Buying ---

    /// Lets the player buy the position. Locks the input and shows the spinner meanwhile. Resolved when the
    /// player has the goods. Rejected if the purchase fails or takes too long.
    Promise<> Buy(const UserBankItem* bankItem, Keep<MetaPayment> metaPayment);
    /// Sets the name that a social network's page gets for the next purchase, such as "pb2_102".
    void SetRef(std::string refName);
    void SetRefNull();

    struct AdPurchase {
        std::vector<ItemCount> Drop; ///< the pack's items, which were credited
        AdOptions Options;
    };
    /// Shows an advert, and then gives the pack's items. Rejected if there is no advert, or if the advert is
    /// closed without its reward.
    Promise<AdPurchase> BuyAd(Keep<UserBankPackItem> pack);

    Event<const UserBankItem*> OnBuySuccess;
    Event<const std::string& /*productId*/> OnEndedProccessingProduct;

    // --- Functions for the code that talks to the app store ---

    /// True while the player waits for a purchase of this product, and the input is locked.
    bool IsAwaited(const std::string& productId) const { return _waits.contains(productId); }
    /// True if the player waits for a purchase of this product, or if `_startedHere` still has the purchase's
    /// context.
    bool IsFollowed(const std::string& productId) const {
        return IsAwaited(productId) || _startedHere.contains(productId);
    }
    /// True if a paid purchase with a context of this type hasn't brought its goods yet, and the player isn't
    /// waiting for them.
    bool IsOnItsWay(const std::string& contextType) const;
    /// Called when the player has paid for the product. Limits how much longer the player waits: see
    /// LongestCheck.
    void OnPaid(const std::string& productId);
    /// Runs OnConfirm of the purchase's context after the position's items were credited. Rejected if
    /// OnConfirm fails: then the purchase must stay open in the store.
    Promise<> ExecSuccessCallback(std::string productId);
    /// Ends the player's wait for a purchase that brings no goods now. If `isStillOpen` is true, the purchase
    /// may still succeed, and its context stays in the saved game.
    Promise<> ExecErrorCallback(std::string productId, Failure e, bool isStillOpen = false);
    void EndProccessingProduct(const std::string& productId) { OnEndedProccessingProduct.Raise(productId); }

    /// Saves the context of a purchase as the newest one of its product. With `keepsEarlier`, the product's
    /// earlier context comes back when this one is deleted. With `wasRefused`, also deletes the note that the
    /// purchase was refused.
    Promise<> AddMetaPayment(Keep<MetaPayment> metaPayment, bool keepsEarlier, bool wasRefused = false);
    /// Finds the newest saved MetaPayment of this product. Null if there is none.
    Promise<Keep<MetaPayment>> GetMetaPayment(std::string productId);
    /// Makes this transaction's MetaPayment the newest saved one of the product, and notes it in
    /// CreditedPurchases. Called before the transaction is credited.
    Promise<> KeepMetaPayment(std::string transaction, std::string productId, int position,
                              std::vector<ItemCount> soldThere = {});
    /// True if a purchase of this product was credited, but the OnConfirm of its MetaPayment hasn't succeeded
    /// yet.
    Promise<bool> IsOwed(std::string productId);
    /// Runs OnConfirm of the product's saved context, if IsOwed is true.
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
    /// Locks the input and shows the spinner until the player's wait for this purchase has ended.
    Promise<> Hold(std::string productId, Keep<MetaPayment> context);
    Promise<> Start(const UserBankItem* position, Keep<MetaPayment> context, Promise<> ended);
    /// Finds a product for which the player needn't pay again, because it was paid for already. Looks for
    /// `productId` and, if the context's IsForOnce() is true, for others that serve the same purpose. Empty
    /// if there is none. Rejected if `ended` is settled meanwhile.
    Promise<std::string> FindPaid(std::string productId, Keep<MetaPayment> context, Promise<> ended);
    /// Lets the player wait for the purchase that FindPaid has found, instead of paying again for
    /// `productId`.
    Promise<> FinishPaid(std::string paid, std::string productId, Keep<MetaPayment> context);
    static Promise<bool> HasBuyer();
    /// Saves the purchase's context before the store asks the player for money. Rejected if the context can't
    /// be saved.
    Promise<> Announce(std::string productId, Keep<MetaPayment> context);
    Promise<> OpenDialog(const UserBankItem* position, Promise<> ended);
    /// Finds a product that was paid for with a context of this type, and whose goods haven't come yet. Empty
    /// if there is none.
    std::string PaidProduct(const std::string& contextType) const;
    /// Finds a product that was paid for, and that serves the purpose `contextType`, such as "noads". Empty
    /// if there is none. Called if PaidProduct finds none.
    std::string ChargedUnseen(const std::string& contextType) const;
    /// True if a purchase of another product for the same purpose still has no answer from the store.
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
    /// Removes the product's entry from `_waits`, and returns the entry's promise `Ended`. Returns a null
    /// promise if there is no entry.
    Promise<> TakeWait(const std::string& productId);

    /// Contexts that were passed to `AddMetaPayment`, by product. The saved game stores contexts without
    /// their callbacks.
    std::map<std::string, Keep<MetaPayment>> _startedHere;
    std::map<std::string, Wait> _waits;
    std::set<std::string> _paid; ///< products that were paid for; `RemoveMetaPayment` removes them
    /// By product: the context that is sent to the server before a social network's page opens its payment
    /// dialog, and the promise of TellServer.
    std::map<std::string, std::pair<Json, Promise<>>> _announced;
    std::string _curRef;
    Json _refParams;
};
