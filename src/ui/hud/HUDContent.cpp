#include "ui/hud/HUDContent.h"

#include "engine/ui/CanvasGroup.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/hud/menu/MenuSlider.h"

COMPONENT_FIELDS(HUDContent, FIELD(MenuPanel), FIELD(Money1Panel), FIELD(LivesPanel), FIELD(StarsPanel),
                 FIELD(_topBar));

void HUDContent::ShowState(HudState state) {
    const bool inMenu = state == HudState::Menu;
    MenuPanel->Owner()->SetActive(inMenu);
    _topBar->alpha = inMenu ? 1 : 0;
    _topBar->blocksTouches = inMenu;
    // TODO(level): InGamePanel is active only in HudState::Game
    // TODO(devtools): DebugPanel is active only in HudState::Game
}
