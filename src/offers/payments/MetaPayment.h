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
    /// True if a payment was credited for this context.
    bool IsPaid = false;
    /// True if OnConfirm must not send its operation again. The operation saves this flag together with its
    /// other changes.
    bool IsGranted = false;
    /// If OnConfirm sets this flag, a message says that the purchase has arrived.
    bool IsUnseen = false;

    /// The position that was sold; null if the bank no longer has it.
    UserBankItem* BankItem() const;

    /// Gives or shows the goods, after the bank position's own items were credited. Called again later if the
    /// promise is rejected, or if the program ends meanwhile.
    virtual Promise<> OnConfirm() { return Promise<>::Resolved(); }
    /// Reacts to a purchase that brings no goods now, for example by unlocking the buttons of its window.
    /// OnConfirm may still follow.
    virtual void OnCancel() {}

    /// True if the game starts no second purchase of this type while one is paid for and on its way. An
    /// example is the purchase that ends the adverts.
    virtual bool IsForOnce() const { return false; }
    /// The key by which the input is locked while the player waits for the purchase.
    virtual std::string LockKey() const { return "purchase"; }

    /// Reads a saved context, as an object of the class that belongs to its "type".
    static Keep<MetaPayment> FromJson(const Json& json);
    /// Creates a context for a purchase whose own context was lost. `soldThere` lists the goods that the
    /// server has named, if any.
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
