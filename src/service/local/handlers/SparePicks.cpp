/*
 * Keeps pickaxes bought outside a dig as a count in a setting, and pays them out once a dig is
 * running.
 */
#include "service/local/handlers/SparePicks.h"

#include "config/StaticData.h"
#include "config/items/Items.h"

// The schedule is checked too, so a dig that is merely left over in the profile doesn't count as
// running.
static bool IsDigRunning(BaseApiResponse& profile) {
    const ServerTemples& temples = profile.GetTemples();
    const ServerTempleEventData* dig = temples.Caribbean.Get();
    return dig && dig->LocalData && temples.IsActiveInSchedule(dig->Id.value_or(0));
}

void SparePicks::AddOrKeep(LocalCall& call, std::span<const ItemCount> bought) {
    for (const ItemCount& entry : bought) {
        const bool isPickaxe = entry.Item() && entry.Item()->ModelId == Item::CARIBBEAN_PICKAXE;
        if (isPickaxe && !IsDigRunning(call.profile))
            call.SetSetting(SETTING, call.Setting(SETTING) + entry.Count);
        else
            call.AddItem(entry, true);
    }
}

void SparePicks::HandOver(LocalCall& call) {
    const int spare = call.Setting(SETTING);
    if (spare <= 0 || !IsDigRunning(call.profile)) return;
    // Cleared so that a second call finds 0 and gives nothing.
    call.SetSetting(SETTING, 0);
    call.AddItem(Game::Static->Items->CaribbeanPickaxe(), spare, true);
}
