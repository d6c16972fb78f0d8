/*
 * Ties the purchase operations to their actions and JSON keys. Receipts come in two forms, each
 * with one field table that serves both the check and the payment, so a changed key affects both
 * steps.
 */
#include "net/operations/PaymentOperations.h"

#include "net/operations/NullWhenEmpty.h"

/// A row for a text that is written as null when it is empty.
#define TEXT_OR_NULL(key, member) KEY(key, member).As(NullWhenEmpty)

REQUEST_FIELDS(ReceiptRequest, KEY("pos", Position), TEXT_OR_NULL("sign", Sign), TEXT_OR_NULL("data", Data),
               TEXT_OR_NULL("transaction_id", TransactionId)
                   LATE_ROWS TEXT_OR_NULL("product_info", ProductInfo));

REQUEST_FIELDS(HuaweiReceiptRequest, KEY("pos", Position), KEY("orderId", OrderId),
               KEY("purchase_token", PurchaseToken), KEY("productId", ProductId));

OPERATION_KIND(CheckPaymentOperation, "check_payment");
RESPONSE_FIELDS(CheckPaymentOperation::Response, KEY("was_pay", WasPay).OmitDefault());

// Shares its action with CheckPaymentOperation, but `Is` compares the addresses of kinds. Code
// that handles both forms must test for both classes, and the same holds for the two payment
// kinds.
OPERATION_KIND(CheckPaymentHuaweiOperation, "check_payment");
OPERATION_KIND(PaymentOperation, "payment");
OPERATION_KIND(PaymentHuaweiOperation, "payment");

OPERATION_KIND(AddMetaPaymentOperation, "add_pp");
// `KeepsEarlier` and `WasRefused` stay on the device because they have no row here. A request
// rebuilt from its JSON loses them.
REQUEST_FIELDS(AddMetaPaymentOperation::Request, KEY("data", MetaPayment));

OPERATION_KIND(DeleteMetaPaymentOperation, "del_pp");
REQUEST_FIELDS(DeleteMetaPaymentOperation::Request, KEY("product_id", ProductId));

OPERATION_KIND(GetMetaPaymentOperation, "get_pp");
REQUEST_FIELDS(GetMetaPaymentOperation::Request, KEY("product_id", ProductId));
RESPONSE_FIELDS(GetMetaPaymentOperation::Response, KEY("data", MetaPayment).OmitNull());

// `Unlogged` changes only `NeedLog`; the options for failures stay at their defaults.
OPERATION_KIND(GetClosingOfferMetaPaymentOperation, "get_pp_close", Unlogged);
REQUEST_FIELDS(GetClosingOfferMetaPaymentOperation::Request, KEY("offer_id", OfferId));
RESPONSE_FIELDS(GetClosingOfferMetaPaymentOperation::Response, KEY("products", Products));
