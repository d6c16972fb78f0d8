/*
 * Binds the wheel and capsule machine operations to command names and maps their fields to keys;
 * the token and refresh operations have none of their own.
 */
#include "net/operations/WheelOperations.h"

OPERATION_KIND(WheelSpinOperation, "wheel_spin");
REQUEST_FIELDS(WheelSpinOperation::Request, KEY("sector", Sector), KEY("price", Price));
RESPONSE_FIELDS(WheelSpinOperation::Response, FIELD(rs));

OPERATION_KIND(WheelGetTokenOperation, "wheel_get_token");
OPERATION_KIND(WheelRefreshDataOperation, "wheel_refresh");

OPERATION_KIND(GashaponWinOperation, "gashapon_end");
REQUEST_FIELDS(GashaponWinOperation::Request, KEY("isJackpot", IsJackpot).OmitDefault(),
               KEY("itemsWon", ItemsWon));
RESPONSE_FIELDS(GashaponWinOperation::Response, FIELD(rs));
