#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"

class UserBankItem;

/// The context of a purchase: says what the player pays for, and gives or shows it after the payment. A
/// context is saved before the store asks for money, because the payment may end only after a restart of the
/// game.
///
/// This base class gives nothing. It stands for a context whose type the game doesn't know.
class MetaPayment : public Counted {
public:
    explicit MetaPayment(std::string type = "", const UserBankItem* position = nullptr);

    std::string Type;
    std::string ProductId;
    int BankId = 0;
    /// True if a payment for the position was credited after this context was saved.
    bool IsPaid = false;
    /// True if the operation that gives the goods has been saved. The operation itself sets this flag, in the
    /// same save.
    bool IsGranted = false;
    /// Set by OnConfirm if no window shows the goods. Then a message says that the purchase has arrived.
    bool IsUnseen = false;

    /// The position that was sold; null if the bank no longer has it.
    UserBankItem* BankItem() const;

    /// Gives or shows the goods, after the position's own items were credited. Called again later if the
    /// promise is rejected, or if the program ends before.
    virtual Promise<> OnConfirm() { return Promise<>::Resolved(); }
    /// Mostly called when the purchase fails or takes too long. OnConfirm may still follow.
    virtual void OnCancel() {}

    /// True if the player needs this purchase only once, such as the end of the adverts. While one is paid
    /// for and on its way, the game sells no second one.
    virtual bool IsForOnce() const { return false; }
    /// The key by which the input is locked while the player waits for the purchase.
    virtual std::string LockKey() const { return "purchase"; }

    /// Reads a saved context, as an object of the class that belongs to its "type".
    static Keep<MetaPayment> FromJson(const Json& json);
    /// Creates a context for a purchase whose own context was lost. Mostly it gives what the player's offer
    /// with this position sells now, or else `soldThere`, the goods that the server has named.
    static Keep<MetaPayment> OfPosition(const UserBankItem* position, std::vector<ItemCount> soldThere);
    void Read(const Json& json);
    Json ToJson() const;
    /// The context as JSON, as it was before the payment: without the flags for steps that are done.
    Json AsBegun() const { return AsBegun(ToJson()); }
    static Json AsBegun(Json saved);

    RECORD(MetaPayment);
};

/// The error that is logged if the context of a credited purchase is missing.
struct PurchaseTransactionException : std::runtime_error {
    enum Reason { metaPaymentIsEmpty = 0, internalError = 1 };

    PurchaseTransactionException(const std::string& productId, Reason reason);
};
