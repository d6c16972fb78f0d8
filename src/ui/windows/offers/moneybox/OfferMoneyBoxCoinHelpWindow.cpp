/*
 * Shows the help for the money box, with a button that closes all screens and tries to start a
 * level. `animPlayed` lies outside the window, so it outlasts each single window, until the
 * registered reset clears it.
 */
#include "ui/windows/offers/moneybox/OfferMoneyBoxCoinHelpWindow.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/Engine.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "offers/UserOffer.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(OfferMoneyBoxCoinHelpWindow, FIELD(_title), FIELD(_steps), FIELD(_continueButton));

namespace {
constexpr float SCALE_TIME = 0.5f, SCALE_DELAY = 0.25f;

bool animPlayed = false;
const bool KNOWN = RegisterReset([] { animPlayed = false; });
} // namespace

OfferMoneyBoxCoinHelpWindow* OfferMoneyBoxCoinHelpWindow::Of(const UserOffer* offer) {
    return Game::Windows->ScreenChange<OfferMoneyBoxCoinHelpWindow>(
        OtherWindows::Minimize, [&](auto* window) { window->Init(offer); });
}

void OfferMoneyBoxCoinHelpWindow::Init(const UserOffer* offer) {
    _title->Set(offer->Title());
    _continueButton->SetOnClick([] {
        Game::Windows->CloseAllScreens("money box");
        Game::TryStartLevel();
    });
    // The flag is set before the animation starts, so a window closed halfway counts as played.
    if (!std::exchange(animPlayed, true)) ShowStepsInTurn();
}

Promise<> OfferMoneyBoxCoinHelpWindow::ShowStepsInTurn() {
    const LockHold lock = Locker::Hold("pass_info_w");
    std::vector<Promise<>> shown;
    for (Object* step : _steps) {
        // Three steps start after 0.25, 0.5 and 0.75 s. The last ends at 1.25 s, and the input
        // lock is held until then.
        const float delay = SCALE_DELAY * static_cast<float>(shown.size() + 1);
        shown.push_back(
            ScaleTween(step, 1.f, SCALE_TIME).From(Vector3()).Ease(Easing::OutBack).Delay(delay).Ending());
    }
    co_await AllSettled(shown);
}
