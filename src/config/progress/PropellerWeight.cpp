/*
 * Reads the propeller weights from their records and logs a warning if the table is empty.
 */
#include "config/progress/PropellerWeight.h"

RECORD_FIELDS_FROM(PropellerWeight, StaticCollectionItemCode, KEY("name", Name), KEY("weights", Weights));

PropellerWeightsData::PropellerWeightsData(Map all)
    : StaticCollectionCode(std::move(all)) {
    // Has to look at the member `All`, because the parameter `all` has already been moved from.
    if (All.Empty()) LogWarning("[PropellerWeightsData] No propeller_weights");
}
