#include "engine/ui/Moment.h"
#include "flow/GameRoot.h"
#include "ui/hud/HUDController.h"

namespace {
const Moment menu("Menu/Main", [] {
    HUDController::Open(GameRoot::OpenLoaded()->Owner())->InitHud();
    Game::HUD->SetMenu();
});
} // namespace
