#include "ui/windows/level/warnings/LevelEndWarnings.h"

#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(LevelEndPanel, FIELD(kind), FIELD(desc));
COMPONENT_FIELDS(LevelEndWarnings);

bool LevelEndWarnings::ShowNext() {
    const auto panels = Owner()->AllBelowOrInactive<LevelEndPanel>();
    if (!_toCome) {
        _toCome.emplace();
        for (const LevelEndPanel* panel : panels) _toCome->push_back(panel->kind);
    }
    const std::vector<Warning> due =
        LevelEndConfirmDisplayConditions::GetProperConditions(*_toCome, LevelStakes::Now());
    if (due.empty()) return false;

    Pointer::IgnoreTapsOnUnread(); // the player hasn't read the new warning yet
    std::erase(*_toCome, due.front());
    for (LevelEndPanel* panel : panels) panel->SetActive(panel->kind == due.front());
    return true;
}
