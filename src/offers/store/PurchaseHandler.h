#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Promise.h"
#include "offers/store/PurchaseReceipt.h"

/// A purchase that was started and isn't credited yet.
struct PayData {
    int Id = 0;      ///< the position of the bank
    std::string Pos; ///< the store's product
    std::optional<std::string> OrderId;

    RECORD(PayData);
};

/// Turns a receipt into items: the server checks it, and the device credits the position. A receipt names
/// only the product, so the position of each started purchase is kept in a preference until then.
class PurchaseHandler : public Counted {
public:
    static constexpr const char* PAYMENTS_PREF = "pays";

    enum class Verdict {
        Credited,
        AlreadyProvided, ///< the server knew the receipt, and nothing of the position is owed
    };
    /// Rejected when the server can't be asked or refuses; nothing is forgotten then. Asked quietly, it
    /// holds no input and opens no window.
    Promise<Verdict> PurchaseSuccessful(const std::string& productId, const PurchaseProof& proof,
                                        const std::string& productInfo, bool isQuiet = false);
    Promise<Verdict> HuaweiPurchaseSuccessful(const std::string& productId, const std::string& orderID,
                                              const std::string& purchaseToken, bool isQuiet = false);

    std::string lastGAPosition; ///< the product of the last purchase that was started

    // --- The preference ---

    static std::vector<PayData> Load();
    static void Save(const std::vector<PayData>& data);
    static void SaveOriginalBankId(const std::string& productId, int originalId);
    /// Of the newest entry; 0 without one.
    static int GetOriginalBankIdByProductIdReverse(const std::string& productId);
    /// The same entry.
    static void RemovePayments(const std::string& productId);

private:
    template <class Check, class Credit>
    Promise<Verdict> Validate(std::string productId, typename Check::Request request, bool isQuiet);
    static void LogPaymentsPref();
};
