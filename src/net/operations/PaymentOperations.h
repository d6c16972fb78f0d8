#pragma once

#include "net/operations/Operation.h"

// A purchase in the store: what it is for is stored first, then the server checks the receipt, and only then
// the device gives the goods.

struct ReceiptRequest : BaseApiRequest {
    int Position = 0;
    std::string Sign;
    std::string Data;
    std::string TransactionId;
    std::string ProductInfo; ///< as a JSON text
    RECORD(ReceiptRequest);
};

struct HuaweiReceiptRequest : BaseApiRequest {
    int Position = 0;
    std::string OrderId;
    std::string PurchaseToken;
    std::string ProductId;
    RECORD(HuaweiReceiptRequest);
};

/// No failure of it asks the player to try again: they have paid.
struct CheckPaymentOperation : Operation {
    using Request = ReceiptRequest;
    struct Response : BaseApiResponse {
        bool WasPay = false; ///< this receipt was credited before
        RECORD(Response);
    };
    /// The refusal when others of the same customer, who have accounts of their own, are to get the goods.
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
        /// The product's last context isn't replaced, but comes back when this one is deleted. Only for the
        /// device.
        bool KeepsEarlier = false;
        /// It was kept as the product's last refused one, and is paid for after all. Only for the device.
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
        bool WasRefused = false; ///< the player has left the dialog, or it has failed. Only for the device.
        RECORD(Request);
    };
    /// The setting that keeps the last one so refused of each product. It may have been charged all the same:
    /// a payment for nothing that is known was for this.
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

/// The products under way whose purchase ends this offer.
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
