#pragma once

#include "engine/core/FieldTable.h"

#include <optional>
#include <string>

struct StoreProduct;

/// What the server is given to check a purchase. None of it may be logged.
struct PurchaseProof {
    std::string Signature, Data, TransactionId;
};

/// The envelope in which every store hands over its own receipt.
struct PurchaseReceipt {
    std::string Store; ///< its name
    std::string TransactionID;
    std::string Payload;

    /// None when the product has no receipt, or one that can't be read.
    static std::optional<PurchaseReceipt> GetPurchaseReceipt(const StoreProduct& product);
    /// As the store of this platform is checked; none when the payload can't be read.
    std::optional<PurchaseProof> Proof() const;

    RECORD(PurchaseReceipt);

private:
    std::optional<PurchaseProof> GetGooglePlayReceiptData() const;
    std::string WindowsStoreSignature() const;
};
