#include "ui/hud/HUDContent.h"

#include "engine/ui/CanvasGroup.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/hud/level/InGameHUD.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/menu/MenuSlider.h"

COMPONENT_FIELDS(HUDContent, FIELD(MenuPanel), FIELD(OffersController), FIELD(InGamePanel), FIELD(LoadingScreen), FIELD(Money1Panel), FIELD(LivesPanel), FIELD(StarsPanel),
                 FIELD(_topBar));

void HUDContent::ShowState(HudState state) {
    const bool inMenu = state == HudState::Menu;
    MenuPanel->Owner()->SetActive(inMenu);
    _topBar->alpha = inMenu ? 1 : 0;
    _topBar->blocksTouches = inMenu;
    InGamePanel->Owner()->SetActive(state == HudState::Game);
    // TODO(devtools): DebugPanel is active only in HudState::Game
}
