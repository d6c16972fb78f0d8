/*
 * Steps through the warnings below this object, one per call of ShowNext. The stakes are read anew
 * at each step, so a warning can drop out or come in between two calls.
 */
#include "ui/windows/level/warnings/LevelEndWarnings.h"

#include "engine/time/ObjectTweens.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(LevelEndPanel, FIELD(kind), FIELD(desc), FIELD(newMouse).Optional());
COMPONENT_FIELDS(LevelEndWarnings);

bool LevelEndWarnings::ShowNext() {
    const auto panels = Owner()->AllBelowOrInactive<LevelEndPanel>();
    // After Clear the list is empty but set, so it isn't filled again and ShowNext returns false.
    if (!_toCome) {
        _toCome.emplace();
        for (const LevelEndPanel* panel : panels) _toCome->push_back(panel->kind);
    }
    const std::vector<Warning> due =
        LevelEndConfirmDisplayConditions::GetProperConditions(*_toCome, LevelStakes::Now());
    if (due.empty()) return false;

    Pointer::IgnoreTapsOnUnread(); // the player hasn't read the new warning yet
    std::erase(*_toCome, due.front());
    for (LevelEndPanel* panel : panels) {
        const bool isNext = panel->kind == due.front();
        panel->SetActive(isNext);
        // The flag is exchanged last in the condition, so a warning without a mouse doesn't use up
        // the one pop-in.
        if (Object* mouse = panel->newMouse; isNext && mouse && !std::exchange(_hasMouse, true))
            ScaleTween(mouse, mouse->Scale(), 0.6f).From(Vector3()).Ease(Easing::OutBack);
    }
    return true;
}
