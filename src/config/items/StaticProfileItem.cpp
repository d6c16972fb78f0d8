/*
 * Reads the extra fields of avatars and frames, builds the default ones and decides whether the
 * player can use an item.
 */
#include "config/items/StaticProfileItem.h"

#include "core/CurrentPlayer.h"

RECORD_FIELDS_FROM(StaticProfileItem, Item, KEY("need_to_get", NeedToGet),
                   KEY("r_weight", RandomGenerationWeight));

namespace {
Keep<StaticProfileItem> Default(const char* icon) {
    // Each call makes a new object, so defaults from two calls differ as pointers.
    auto item = Make<StaticProfileItem>();
    item->IconReplace = icon;
    item->RandomGenerationWeight = 1;
    return item;
}
} // namespace

Keep<StaticProfileItem> StaticProfileItem::DefaultAvatar() {
    return Default("ava_default");
}
Keep<StaticProfileItem> StaticProfileItem::DefaultFrame() {
    return Default("frame_default");
}

bool StaticProfileItem::IsAvailable() const {
    // For a timed item only the timer counts; `NeedToGet` and the level are ignored.
    if (IsTimeItem()) return IsTimerActive();
    switch (NeedToGet) {
    case GetWay::Inventory:
        return UserAmount() >= 1;
    case GetWay::NotRequired:
        return CurrentLevel() >= NeedLevel;
    }
    return false;
}
