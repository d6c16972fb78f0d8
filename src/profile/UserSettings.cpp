#include "profile/UserSettings.h"

#include "foundation/Utils.h"

void UserSettings::SetViewedItem(int id, bool viewed) {
    if (viewed)
        Utils::AddOnce(_viewedItems, id);
    else
        std::erase(_viewedItems, id);
    OnSeenItemsUpdated.Raise();
}
