/*
 * Shows the progress towards a wheel token and leads the player into a level. Init sets up the
 * button, draws the progress once and then has it redrawn every second, so the bar follows changes
 * in the profile. Play leaves the window for the main tab and starts a level.
 */
#include "ui/windows/events/wheel/WheelStartWindow.h"

#include "config/items/Item.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/rewards/UserWheel.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"

COMPONENT_FIELDS(WheelStartWindow, FIELD(_playButton), FIELD(_slider), FIELD(_sliderText));

WheelStartWindow* WheelStartWindow::Of() {
    return Game::Windows->ScreenChange<WheelStartWindow>(OtherWindows::Minimize,
                                                         [](WheelStartWindow* window) { window->Init(); });
}

void WheelStartWindow::Init() {
    SetUpButton(_playButton, "play", this, [this] { Play(); });
    ShowProgress();
    OpenWindowUpdates::EverySecond(this, [this] { ShowProgress(); });
}

void WheelStartWindow::ShowProgress() {
    const int need = Game::User->Wheel->WheelProgressNeed();
    // A player who already holds a token sees a full bar. With 2 of 5 steps done and a token in
    // hand, the text is "5/5" and not "2/5".
    const int have = (*Game::User->Items)[Item::WHEEL_TOKEN] > 0 ? need : Game::User->Wheel->WheelProgress();
    // The divisor is at least 1, so a need of 0 does not divide by zero.
    _slider->SetValue(static_cast<float>(have) / static_cast<float>(std::max(need, 1)));
    _sliderText->Set(Format("{}/{}", have, need));
}

void WheelStartWindow::Play() {
    Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN);
    Close();
    Game::TryStartLevel();
}
