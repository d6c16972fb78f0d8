#include "ui/windows/level/warnings/LevelEndWarnings.h"

#include "engine/ui/Text.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(LevelEndPanel, FIELD(desc));
COMPONENT_FIELDS(LevelEndWarnings, FIELD(panels));

bool LevelEndWarnings::ShowNext() {
    const auto applying = [](const std::vector<Warning>& possible) {
        return LevelEndConfirmDisplayConditions::GetProperConditions(possible, LevelStakes::Now());
    };
    if (!_conditions) {
        std::vector<Warning> held;
        for (const auto& [warning, panel] : panels) held.push_back(warning);
        _conditions = applying(held);
    }
    const std::vector<Warning> due = applying(*_conditions);
    if (due.empty()) return false;

    std::erase(*_conditions, due.front());
    for (const auto& [warning, panel] : panels) panel->SetActive(warning == due.front());
    return true;
}
