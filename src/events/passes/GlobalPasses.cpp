#include "events/passes/GlobalPasses.h"

#include "core/Game.h"
#include "events/GlobalData.h"

GlobalPasses::GlobalPasses()
    : GlobalEventScheduled({KindOf<UserPassCafe, &ServerPasses::Cafe>(UserPassCafe::TYPE)}) {}

UserPassCafe* GlobalPasses::CurrentCafe() {
    if (!Game::Global || !Game::Global->BattlePasses) return nullptr;
    return dynamic_cast<UserPassCafe*>(Game::Global->BattlePasses->Current());
}

void GlobalPasses::UpdateUserEvent(const std::string& type, const ServerEventData& record) {
    if (record.Id && static_cast<const ServerPassData&>(record).Ended()) _endedPasses.insert(*record.Id);
    GlobalEventScheduled::UpdateUserEvent(type, record);
}

void GlobalPasses::AddNewEvent(int id, const std::string& type) {
    if (_endedPasses.contains(id)) return;
    GlobalEventScheduled::AddNewEvent(id, type);
    // If the player ends a pass late, its object may already have the times of the next season. The object is
    // dropped, so that the next season gets its own.
    if (const Keep<UserPassBase> pass = All.Get(type))
        pass->Closed.Add(this, [this, type] {
            Drop(type);
            ChooseSchedules();
        });
}
