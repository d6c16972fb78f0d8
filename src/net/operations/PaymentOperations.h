#pragma once

#include "net/operations/Operation.h"

// Operations for a purchase with real money. Usually the device first stores what the purchase is for, then
// the server checks the receipt, and then the device gives the goods.

struct ReceiptRequest : BaseApiRequest {
    int Position = 0;
    std::string Sign;
    std::string Data;
    std::string TransactionId;
    std::string ProductInfo; ///< the product's description, as a JSON text
    RECORD(ReceiptRequest);
};

struct HuaweiReceiptRequest : BaseApiRequest {
    int Position = 0;
    std::string OrderId;
    std::string PurchaseToken;
    std::string ProductId;
    RECORD(HuaweiReceiptRequest);
};

/// Asks the server to check the receipt of a purchase.
struct CheckPaymentOperation : Operation {
    using Request = ReceiptRequest;
    struct Response : BaseApiResponse {
        bool WasPay = false; ///< by the server's record, the goods of this receipt were given before
        RECORD(Response);
    };
    /// The error text of the server's refusal if the goods of this receipt belong to another game account.
    static constexpr const char* OfAnother = "Another player is getting it";
    OPERATION(CheckPaymentOperation);
};

struct CheckPaymentHuaweiOperation : Operation {
    using Request = HuaweiReceiptRequest;
    using Response = CheckPaymentOperation::Response;
    OPERATION(CheckPaymentHuaweiOperation);
};

struct PaymentOperation : Operation {
    using Request = ReceiptRequest;
    OPERATION(PaymentOperation);
};

struct PaymentHuaweiOperation : Operation {
    using Request = HuaweiReceiptRequest;
    OPERATION(PaymentHuaweiOperation);
};

struct AddMetaPaymentOperation : Operation {
    struct Request : BaseApiRequest {
        Json MetaPayment;
        /// True if an earlier purchase of the same product must be kept. When this one is deleted, the
        /// earlier one takes its place. Not sent to the server.
        bool KeepsEarlier = false;
        /// True if this purchase was noted as refused (see `DeleteMetaPaymentOperation::Refused`), but is
        /// paid for after all. Not sent to the server.
        bool WasRefused = false;
        RECORD(Request);
    };
    explicit AddMetaPaymentOperation(Json metaPayment)
        : AddMetaPaymentOperation(Request{.MetaPayment = std::move(metaPayment)}) {}
    OPERATION(AddMetaPaymentOperation);
};

struct DeleteMetaPaymentOperation : Operation {
    struct Request : BaseApiRequest {
        std::string ProductId;
        /// True if the player has left the store's dialog, or the payment has failed. Not sent to the server.
        bool WasRefused = false;
        RECORD(Request);
    };
    /// The player's setting that keeps the last unpaid purchase of each product, because the store may still
    /// charge for it.
    static constexpr const char* Refused = "refused_purchases";
    explicit DeleteMetaPaymentOperation(std::string productId, bool wasRefused = false)
        : DeleteMetaPaymentOperation(Request{.ProductId = std::move(productId), .WasRefused = wasRefused}) {}
    OPERATION(DeleteMetaPaymentOperation);
};

struct GetMetaPaymentOperation : Operation {
    struct Request : BaseApiRequest {
        std::string ProductId;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        Json MetaPayment;
        RECORD(Response);
    };
    explicit GetMetaPaymentOperation(std::string productId)
        : GetMetaPaymentOperation(Request{.ProductId = std::move(productId)}) {}
    OPERATION(GetMetaPaymentOperation);
};

/// Lists the products with an unfinished purchase that would end this offer.
struct GetClosingOfferMetaPaymentOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        std::vector<std::string> Products;
        RECORD(Response);
    };
    explicit GetClosingOfferMetaPaymentOperation(int offerId)
        : GetClosingOfferMetaPaymentOperation(Request{.OfferId = offerId}) {}
    OPERATION(GetClosingOfferMetaPaymentOperation);
};
