/*
 * Finishes the affordable quests of a location in one go while stars fly off the counter. A
 * request through `UserLocations::ShowBuildWindow` opens the window and gets its `EndLocation`
 * promise to wait for. A press on the button runs `Build`, which lets the stars fly, finishes the
 * quests one after another and then shows the end of the location. `OnBuildClick` tidies up after
 * success or failure alike, and resolves the promise.
 */
#include "ui/windows/menu/places/BuildCafeWindow.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/menu/places/LocationProgressBar.h"

#include <algorithm>

COMPONENT_FIELDS(BuildCafeWindow, FIELD(_title), FIELD(_locationName), FIELD(_locationImage),
                 FIELD(_progress), FIELD(_buttonBuild), FIELD(_starsCanvas), FIELD(_starsCountText),
                 FIELD(_starsView));

static const bool KNOWN =
    UserLocations::ShowBuildWindow.Answer([](UserLocation* location, bool ignoreSettings) {
        // A resolved promise lets the caller go on when no window can be shown. The same holds for
        // a null window below.
        if (!Game::HUD || !Game::HUD->Content) return Promise<>::Resolved();
        Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN);
        const BuildCafeWindow* window = BuildCafeWindow::Of(location, ignoreSettings);
        return window ? window->EndLocation : Promise<>::Resolved();
    });

namespace {
constexpr int StarsInOneFlight = 20;

// Returns the first quest in the location's order that the player can complete now, or null if
// there is none. `Build` asks again after each quest, because finishing one can change what the
// player can complete.
UserQuest* NextAffordableQuest(const UserLocation& location) {
    const auto found =
        std::ranges::find_if(location.Quests, [](const auto& quest) { return quest->PlayerCanComplete(); });
    return found == location.Quests.end() ? nullptr : found->Get();
}
} // namespace

BuildCafeWindow* BuildCafeWindow::Of(UserLocation* location, bool ignoreAutoCompleteSettings) {
    return Game::Windows->ScreenChange<BuildCafeWindow>(OtherWindows::Minimize, [&](BuildCafeWindow* window) {
        window->Init(location, ignoreAutoCompleteSettings);
    });
}

void BuildCafeWindow::Init(UserLocation* location, bool ignoreAutoCompleteSettings) {
    _location = location;
    _ignoreAutoCompleteSettings = ignoreAutoCompleteSettings;
    // `ManualClose` sets this to true again before it closes the window.
    CanClose = false;
    _title->Set(Game::Localize("build_cafe"));
    _locationName->Set(location->Data->Name());
    IconPlacer::LoadFromAssets(_locationImage.Get(), location->IconPath(), false);
    _progress->GlideTo(location->GetLocationProgress());
    _buttonBuild->SetText(Game::Localize("build"));
    _buttonBuild->SetOnClick(this, &BuildCafeWindow::OnBuildClick);
    _starsView->SetItemCount(ItemCount(Game::Static->Items->Star(), CalculateStars()));
    // The stars stay invisible until `OnWindowStart` fades them in.
    _starsCanvas->alpha = 0;
    ShowStars(Game::User->Items->Stars());
}

// Adds up the prices from this location onwards while the player's stars cover the total. For
// example, with 50 stars and prices of 20, 15 and 30, the result is 35, because 65 would be too
// much. The price of this location counts without a check. The loop also ends at the first id that
// has no location.
int BuildCafeWindow::CalculateStars() const {
    int price = _location->GetNeedStarsToFinish();
    for (int id = _location->Id() + 1; const UserLocation* next = Game::User->Locations->GetByIdAndLeague(id);
         ++id) {
        if (Game::User->Items->Stars() < price + next->GetNeedStarsToFinish()) break;
        price += next->GetNeedStarsToFinish();
    }
    return price;
}

void BuildCafeWindow::OnBuildClick() {
    // Without its handler, the button can't start a second `Build` while the first one runs.
    _buttonBuild->RemoveOnClick();
    Build().Finally(this, [this] {
        if (Exists()) ManualClose(); // still open if a step of `Build` has failed
        Game::HUD->Show();
        if (Game::HUD->Content) Game::HUD->Content->UpdateMainButtons();
        // Comes last, so that whoever waits for the promise finds the HUD shown again and its
        // buttons updated.
        EndLocation.ResolveOnce();
    });
}

Promise<> BuildCafeWindow::Build() {
    {
        // Holds the lock through the flight and all quests. The block ends before
        // `ShowQuestEndLocation`, so that this lock doesn't cover the windows that follow.
        const LockHold lock = Locker::Hold(LOCK_KEY);
        co_await DrawFlyStars();
        while (UserQuest* quest = NextAffordableQuest(*_location)) co_await _location->FinishQuest(quest);
    }
    _progress->GlideTo(_location->GetLocationProgress());
    co_await Game::LocationLoader->ShowQuestEndLocation(this, _ignoreAutoCompleteSettings);
}

Promise<> BuildCafeWindow::DrawFlyStars() {
    const int price = CalculateStars();
    const int flying = std::min(price, MAX_STARS_TO_CREATE);
    // The speed grows with the number of stars within limits: 8 stars would give 1.0 and get 1.2,
    // 16 get 2.0, and 20 or more get 2.4.
    const float speedUp = std::clamp(static_cast<float>(flying) * 0.125f, 1.2f, 2.4f);
    const Vector3 from = _starsCanvas->Owner()->Find("Icon")->Position();
    const Vector3 to = _starsView->Icon()->Owner()->Position();
    // Takes off at once the stars that don't fly. For example, at a price of 65 only 40 fly, so
    // the counter drops by 25 here and then by 1 for each star that starts.
    ShowStars(_shownStars - (price - flying));

    const StarFlight flight{.destScale = Vector2{0.8f, 0.8f},
                            .onDropStart = {this, [this] { ShowStars(_shownStars - 1); }},
                            .speedUp = speedUp};
    std::vector<Promise<>> flights;
    // Splits the stars into flights that run side by side, for example 33 into 20 and 13.
    for (int left = flying; left > 0; left -= StarsInOneFlight)
        flights.push_back(
            DropController::Current()->DropSpecialStar(std::min(left, StarsInOneFlight), from, to, flight));
    return All(flights);
}

void BuildCafeWindow::ShowStars(int count) {
    _shownStars = count;
    _starsCountText->Set(std::to_string(count));
}

void BuildCafeWindow::FadeStars(float alpha) {
    // Stops a fade that is still running, so that fading in and fading out don't both write the
    // alpha.
    Tween::KillAll(_starsCanvas.Get());
    FadeTween(_starsCanvas.Get(), alpha, 0.4f);
}

void BuildCafeWindow::OnWindowStart() {
    AbstractWindow::OnWindowStart();
    FadeStars(1);
}

void BuildCafeWindow::OnClose() {
    FadeStars(0);
}

Vector3 BuildCafeWindow::GetChestPos() const {
    return _progress->Chest()->Position();
}

void BuildCafeWindow::HideChest() {
    _progress->Chest()->SetActive(false);
}

void BuildCafeWindow::ManualClose() {
    CanClose = true;
    Close();
}
