/*
 * Switches the HUD's panels between menu and level, passes calls for the menu's main tab on to
 * MainScreen, and flies sparks from world positions to the tasks button. ShowParticlesFromLocation
 * starts a FlySpark coroutine per position and combines their promises for the landing effect. The
 * result of MainTab() is used without a null check, so MenuPanel must have its MainScreen tab
 * before these calls.
 */
#include "ui/hud/HUDContent.h"

#include "config/SoundManager.h"
#include "engine/core/Random.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/CanvasGroup.h"
#include "profile/locations/UserLocation.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/hud/level/InGameHUD.h"
#include "ui/hud/main/LocationQuestsButton.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/profile/UserProfileButton.h"
#include "ui/hud/widgets/BonusChestBalloon.h"
#include "ui/hud/widgets/ProgressWheelSlider.h"
#include "ui/windows/menu/main/MainScreen.h"

COMPONENT_FIELDS(HUDContent, FIELD(MenuPanel), FIELD(OffersController), FIELD(InGamePanel),
                 FIELD(LoadingScreen), FIELD(DebugPanel), FIELD(Money1Panel), FIELD(LivesPanel),
                 FIELD(StarsPanel), FIELD(ProfileButton), FIELD(BonusChestBalloon),
                 FIELD(ProgressWheelSlider), FIELD(_locationParticles), FIELD(_topBar));

// Registered at static initialisation, before a HUD exists, and kept while the content is
// destroyed and built again. Hence both null checks: without content the request is dropped.
static const bool KNOWN = UserLocation::UpdateMainButtons.Answer([] {
    if (Game::HUD && Game::HUD->Content) Game::HUD->Content->UpdateMainButtons();
});

void HUDContent::ShowState(HudState state) {
    const bool inMenu = state == HudState::Menu;
    MenuPanel->Owner()->SetActive(inMenu);
    // Alpha only hides the group. Without blocksTouches, the invisible counters would still catch
    // touches during a level.
    _topBar->alpha = inMenu ? 1 : 0;
    _topBar->blocksTouches = inMenu;
    InGamePanel->Owner()->SetActive(state == HudState::Game);
    DebugPanel->SetActive(state == HudState::Game);
}

MainScreen* HUDContent::MainTab() const {
    return MenuPanel->GetTab<MainScreen>();
}

void HUDContent::UpdateMainButtons(bool fakeLocation) {
    MainTab()->UpdateButtons(fakeLocation);
}

Promise<> HUDContent::UpdateMainButtonsAnim() {
    return MainTab()->UpdateButtonsAnim();
}

void HUDContent::SetUpdateMainButtonsLock(bool locked) {
    MainTab()->SetUpdateLock(locked);
}

Promise<> HUDContent::ShowParticlesFromLocation(const std::vector<Vector3>& positions) {
    if (positions.empty()) return Promise<>::Resolved();
    if (Game::Sound) Game::Sound->PlaySoundFlySuperboom();
    std::vector<Promise<>> flights;
    float delay = 0;
    for (const Vector3& position : positions) {
        flights.push_back(FlySpark(position, delay));
        // The delays add up, so the sparks leave one by one: the first at 0 s, the second after
        // 0.05 to 0.1 s, the third after 0.1 to 0.2 s.
        delay += Random::Real(0.05f, 0.1f);
    }
    const Ref<Object> landing = MainTab()->BtnTasksNew->Particles;
    flights.front().Then(this, [landing] { landing->SetActive(true); });
    // The callback returns nothing, so the promise doesn't wait for the half second during which
    // the effect stays on.
    return All(flights).Then(
        this, [landing] { DelayedCall::Tied(landing, 0.5f, [landing] { landing->SetActive(false); }); });
}

// `from` is taken by value because the coroutine outlives the call, and a reference into the
// caller's vector could dangle after the first wait.
Promise<> HUDContent::FlySpark(Vector3 from, float delay) {
    Object* layer = Game::HUD->HudTopLayer();
    const Vector2 start = layer->ToLocal(from);
    // Fixed before the delay, so a spark doesn't follow a button that moves later.
    const Vector2 end = layer->ToLocal(MainTab()->BtnTasksNew->Particles->Position());
    const Ref<Object> spark = _locationParticles.Make(layer);
    spark->SetLocalPosition(start);
    co_await DelayedCall::Wait(delay, spark);
    co_await DropController::TweenTransform(spark, start, end, {.speedUp = 1.5f}).Ending();
    co_await DelayedCall::Wait(0.1f, spark);
    spark->Destroy();
}
