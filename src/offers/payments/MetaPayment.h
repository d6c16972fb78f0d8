#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"

class UserBankItem;

/// What a purchase is for: the follow-up that runs when the store's purchase of a position has ended. It is
/// saved before the store is asked, because the end may come in another run, with no window left.
///
/// This base class does nothing by itself. It stands for a context whose type the game doesn't know.
class MetaPayment : public Counted {
public:
    explicit MetaPayment(std::string type = "", const UserBankItem* position = nullptr);

    std::string Type;
    std::string ProductId;
    int BankId = 0;
    /// A payment for its position was credited since it was stored.
    bool IsPaid = false;
    /// The operation that gives its goods has been saved. That operation says so, in the same write.
    bool IsGranted = false;
    /// OnConfirm has found nothing to show: the player reads that the purchase is there.
    bool IsUnseen = false;

    /// Null when the bank has the position no longer.
    UserBankItem* BankItem() const;

    /// The position's own items are credited by now. After a rejection, or the end of the program, it is
    /// called again.
    virtual Promise<> OnConfirm() { return Promise<>::Resolved(); }
    /// The screen is to wait no longer. An OnConfirm may still follow.
    virtual void OnCancel() {}

    /// A second one would bring nothing new: nobody is to pay for it while the first is on its way.
    virtual bool IsForOnce() const { return false; }
    /// While the player waits.
    virtual std::string LockKey() const { return "purchase"; }

    /// As the kind that its "type" names.
    static Keep<MetaPayment> FromJson(const Json& json);
    /// For a purchase of which nobody knows any more what it was for, as the game in which it was begun was
    /// given up. It brings what the player's offer of that position holds. Without one, or if its money box
    /// held more, it brings what the server says.
    static Keep<MetaPayment> OfPosition(const UserBankItem* position, std::vector<ItemCount> soldThere);
    void Read(const Json& json);
    Json ToJson() const;
    /// The same before anything was given.
    Json AsBegun() const { return AsBegun(ToJson()); }
    static Json AsBegun(Json saved);

    RECORD(MetaPayment);
};

/// A purchase has lost its context.
struct PurchaseTransactionException : std::runtime_error {
    enum Reason { metaPaymentIsEmpty = 0, internalError = 1 };

    PurchaseTransactionException(const std::string& productId, Reason reason);
};
