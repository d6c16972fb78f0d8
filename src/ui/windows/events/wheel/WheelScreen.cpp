/*
 * Shows either the playable wheel or a locked preview, depending on the player's level. The choice
 * is made again on every showing, so a level gained in between counts the next time the tab is
 * shown. The locked preview needs no prepared WheelGame and uses only its static functions.
 */
#include "ui/windows/events/wheel/WheelScreen.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/rewards/UserWheel.h"
#include "ui/windows/events/wheel/Wheel.h"
#include "ui/windows/events/wheel/WheelGame.h"

COMPONENT_FIELDS(WheelScreen, FIELD(normalContainer), FIELD(noLevelContainer), FIELD(wheelNoLevel),
                 FIELD(jackpotAmountFreeNotEnoughLevel), FIELD(txtLevelNeed));

void WheelScreen::OnShow() {
    MenuScreen::OnShow();
    const bool isOpen = Game::User->Wheel->CanGetByLevel();
    normalContainer->Owner()->SetActive(isOpen);
    noLevelContainer->SetActive(!isOpen);
    isOpen ? normalContainer->Prepare() : ShowLocked();
}

void WheelScreen::ShowLocked() {
    // Dereferenced below without a check, because a player with no configured wheel gets one
    // without sections.
    const Keep<StaticWheel> wheel = WheelGame::WheelOfPlayer();
    txtLevelNeed->Set(Game::Localize("wheel_low_level_desc", {std::to_string(Game::User->Wheel->MinLevel)}));
    jackpotAmountFreeNotEnoughLevel->Set(WheelGame::JackpotText(*wheel));
    wheelNoLevel->SetupSectors(wheel->Sections);
    wheelNoLevel->AppearAnimationStart();
}
