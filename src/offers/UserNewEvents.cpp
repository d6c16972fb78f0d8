#include "offers/UserNewEvents.h"

#include "net/records/ServerUserParts.h"

// Adds one notice for each event id. Known notices are reused, and an empty version doesn't
// overwrite theirs.
void UserNewEvents::Update(const OrderedMap<int, ServerNewEvent>& data) {
    for (const auto& [id, record] : data) {
        Keep<UserNewEvent>& notice = All[id];
        if (!notice) notice = Make<UserNewEvent>(id);
        if (!record.Version.empty()) notice->Version = record.Version;
    }
}
