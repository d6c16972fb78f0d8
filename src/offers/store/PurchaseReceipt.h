#pragma once

#include "engine/core/FieldTable.h"

#include <optional>
#include <string>

struct StoreProduct;

/// The data by which the server checks a purchase. `Signature` and `Data` must not be logged.
struct PurchaseProof {
    std::string Signature, Data, TransactionId;
};

/// The common form of the receipts of all stores but Huawei's. The store's own receipt is in Payload.
struct PurchaseReceipt {
    std::string Store; ///< the store's name
    std::string TransactionID;
    std::string Payload;

    /// Reads the receipt of this product. Nothing if the product has no receipt, or one that can't be read.
    static std::optional<PurchaseReceipt> GetPurchaseReceipt(const StoreProduct& product);
    /// The data that the server needs to check this receipt. Nothing if the payload can't be read.
    std::optional<PurchaseProof> Proof() const;

    RECORD(PurchaseReceipt);

private:
    std::optional<PurchaseProof> GetGooglePlayReceiptData() const;
    std::string WindowsStoreSignature() const;
};
