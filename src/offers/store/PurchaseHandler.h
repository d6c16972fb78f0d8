#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Promise.h"
#include "offers/store/PurchaseReceipt.h"

/// A purchase that was started and isn't credited yet.
struct PayData {
    int Id = 0;      ///< number of the bank position, as in bank.json
    std::string Pos; ///< the id of the store's product
    std::optional<std::string> OrderId;

    RECORD(PayData);
};

/// Exchanges a receipt for items: the server checks the receipt, and the device credits the items of the bank
/// position. A receipt names the store's product and not the position, so a preference keeps the position of
/// each started purchase.
class PurchaseHandler : public Counted {
public:
    static constexpr const char* PAYMENTS_PREF = "pays";

    enum class Verdict {
        Credited,
        AlreadyProvided, ///< the bought items were given before
    };
    /// Has the server check a purchase, and credits the items that were bought. Rejected if the server can't
    /// be asked or refuses. With `isQuiet`, a failure is logged as a warning and not as an error.
    Promise<Verdict> PurchaseSuccessful(const std::string& productId, const PurchaseProof& proof,
                                        const std::string& productInfo, bool isQuiet = false);
    Promise<Verdict> HuaweiPurchaseSuccessful(const std::string& productId, const std::string& orderID,
                                              const std::string& purchaseToken, bool isQuiet = false);

    std::string lastGAPosition; ///< the product of a recent purchase; no code reads it

    // --- The preference with the started purchases ---

    static std::vector<PayData> Load();
    static void Save(const std::vector<PayData>& data);
    static void SaveOriginalBankId(const std::string& productId, int originalId);
    /// Finds the product's newest started purchase, and returns the number of its bank position; 0 if none is
    /// noted.
    static int GetOriginalBankIdByProductIdReverse(const std::string& productId);
    /// Removes the note of the product's newest started purchase.
    static void RemovePayments(const std::string& productId);

private:
    template <class Check, class Credit>
    Promise<Verdict> Validate(std::string productId, typename Check::Request request, bool isQuiet);
    static void LogPaymentsPref();
};
