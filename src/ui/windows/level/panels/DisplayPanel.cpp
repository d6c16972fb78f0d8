/*
 * Runs a panel's setup once, on demand, and refreshes the panel whenever it is shown.
 */
#include "ui/windows/level/panels/DisplayPanel.h"

COMPONENT_FIELDS(DisplayPanel);

void DisplayPanel::InitOnce() {
    if (!std::exchange(_inited, true)) OnInit();
}

void DisplayPanel::SetActive(bool active) {
    Owner()->SetActive(active);
    if (active) Refresh();
}
