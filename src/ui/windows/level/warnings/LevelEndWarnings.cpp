#include "ui/windows/level/warnings/LevelEndWarnings.h"

#include "engine/ui/Text.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(LevelEndPanel, FIELD(kind), FIELD(desc));
COMPONENT_FIELDS(LevelEndWarnings);

bool LevelEndWarnings::ShowNext() {
    const auto applying = [](const std::vector<Warning>& possible) {
        return LevelEndConfirmDisplayConditions::GetProperConditions(possible, LevelStakes::Now());
    };
    const auto panels = Owner()->AllBelowOrInactive<LevelEndPanel>();
    if (!_conditions) {
        std::vector<Warning> held;
        for (const LevelEndPanel* panel : panels) held.push_back(panel->kind);
        _conditions = applying(held);
    }
    const std::vector<Warning> due = applying(*_conditions);
    if (due.empty()) return false;

    std::erase(*_conditions, due.front());
    for (LevelEndPanel* panel : panels) panel->SetActive(panel->kind == due.front());
    return true;
}
