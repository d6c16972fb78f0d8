/*
 * Turns the selected tab into a mode by casting its index, so the tabs must stand in the order of
 * ModeType: World, then Country.
 */
#include "ui/windows/ratings/LeaderboardModeSelector.h"

COMPONENT_FIELDS(LeaderboardModeSelector, KEY("modes", _tabs));

void LeaderboardModeSelector::OnCreated() {
    _tabs.Init(this, {}, [this](Object*, bool isSelected, int index) {
        // The mode is stored before the event goes out, because listeners read IsWorld().
        if (isSelected) OnModeChanged.Raise(_mode = static_cast<ModeType>(index));
    });
}
