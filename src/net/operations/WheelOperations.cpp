#include "net/operations/WheelOperations.h"

OPERATION_KIND(WheelSpinOperation, "wheel_spin", OnDevice);
REQUEST_FIELDS(WheelSpinOperation::Request, KEY("sector", Sector), KEY("price", Price));
RESPONSE_FIELDS(WheelSpinOperation::Response, FIELD(rs));

OPERATION_KIND(WheelGetTokenOperation, "wheel_get_token", OnDevice);
OPERATION_KIND(WheelRefreshDataOperation, "wheel_refresh", OnDevice);

OPERATION_KIND(GashaponWinOperation, "gashapon_end", ToServer);
REQUEST_FIELDS(GashaponWinOperation::Request, KEY("isJackpot", IsJackpot).OmitDefault(),
               KEY("itemsWon", ItemsWon));
RESPONSE_FIELDS(GashaponWinOperation::Response, FIELD(rs));
