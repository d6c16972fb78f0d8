/*
 * Ties the user's record to its JSON key, omitted at default.
 */
#include "net/BaseApiResponse.h"

RECORD_FIELDS(BaseApiResponse, KEY("user", User).OmitDefault());
