/*
 * Registers moments for the menu, its places and its windows. Each moment begins with InPlace,
 * which sets the player's progress, loads the location and lets the menu settle. After that a
 * moment changes items or the HUD, loads another scene or opens a window. Changes to stars or
 * quests have to come after InPlace, because it overwrites both.
 */
#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "profile/rewards/UserWheel.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/location/LocationController.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/hud/main/LocationQuestsButton.h"
#include "ui/hud/main/RoyalLeagueButton.h"
#include "ui/hud/main/StartLevelButton.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/widgets/BonusChestBalloon.h"
#include "ui/windows/level/NeedStarsLevelScreen.h"
#include "ui/windows/menu/main/MainScreen.h"
#include "ui/windows/menu/places/BuildCafeWindow.h"
#include "ui/windows/menu/places/LocationCongratsWindow.h"
#include "ui/windows/menu/places/NewLocationWindow.h"
#include "ui/windows/menu/tasks/TasksNewPage.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"

namespace {
// Must be at least the number of quests in the largest location, or InPlace would leave some of
// them open.
constexpr int AllQuests = 99;

/// Shows the menu of a player who has finished `questsDone` tasks in this location.
UserLocation* InPlace(int id, int questsDone, int stars = 2) {
    // Derives a level that suits the place: 3 for the first location, 15 for the second and 63 for
    // the sixth.
    PlayerMoment::AtLevel(id * 12 - 9);
    UserLocations* locations = Game::User->Locations;
    for (const auto& location : locations->All) {
        // Earlier locations are complete, this one has the given number of finished quests, and
        // later ones have none.
        int left = location->Id() < id ? AllQuests : location->Id() == id ? questsDone : 0;
        // Counts down while it goes through the quests in order. With 2 the first two are
        // finished; then the counter is 0 or below, and the rest stay open.
        for (UserQuest* quest : location->GetLocationQuestsInOrder()) quest->IsFinished = left-- > 0;
        location->IsFinished = location->GetQuestsLeft() == 0;
    }
    locations->Current = locations->GetById(id);
    Game::User->Items->Set(Game::Static->Items->Star()->Id, stars);
    // Loads only after the progress is set, so the location appears in the state chosen above.
    Game::LocationLoader->LoadCurrentLocation();
    Game::HUD->Content->UpdateMainButtons();
    // Lets the loaded location and the buttons settle before the caller goes on.
    Engine::RunSeconds(1.1);
    return locations->Current;
}

// The id is a template parameter, so the lambdas can use it without a capture.
template <int id>
struct PlaceMoments {
    Moment before{"Places/" + std::to_string(id) + "/Before", [] { InPlace(id, 0); }};
    Moment after{"Places/" + std::to_string(id) + "/After", [] { InPlace(id, AllQuests); }};
    Moment replay{"Replays/" + std::to_string(id), [] {
                      UserLocation* location = InPlace(id, AllQuests);
                      Game::LocationLoader->ShowLocationPreview(location);
                  }};
};
// Each id gives a type of its own, hence a tuple and not an array. Creating it creates three
// moments per place, and a new place needs an entry here.
const std::tuple<PlaceMoments<1>, PlaceMoments<2>, PlaceMoments<3>, PlaceMoments<4>, PlaceMoments<5>,
                 PlaceMoments<6>>
    places;

// --- The menu ---

const Moment menu("Menu/Main", [] { InPlace(1, 3); });

const Moment busy("Menu/Busy", [] {
    InPlace(3, 5, 128);
    // This item gets a point in time, 5400 after now, while the items below get plain counts.
    Game::User->Items->Set(Game::Static->Items->DoubleRewardsTime()->Id, GameTime::Now() + 5400);
    Game::User->Items->Set(Game::Static->Items->Money1()->Id, 128450);
    Game::User->Items->Set(Game::Static->Items->Live()->Id, 12);
    Game::User->Items->Set(Game::Static->Items->WildCard()->Id, 1);
    Game::User->Items->Set(Game::Static->Items->WheelToken()->Id, 1);
    // Comes after the token is set, so the wheel takes it into account.
    Game::User->Wheel->TriggerUpdate();
    // Passes a pointer into the settings, which must have at least one chest option.
    Game::HUD->Content->BonusChestBalloon->Show(&Game::Settings->BonusChestOptions.front());
});

const Moment league("Menu/League", [] {
    InPlace(6, AllQuests);
    // The league button and the play button both get this one state, so they can't disagree.
    const LeagueState state{.IsInLeague = true,
                            .IsActive = true,
                            .Type = "royal",
                            .NextRound = 7,
                            .Rank = 12,
                            .TimeEnd = GameTime::Now() + 200000};
    Game::LocationLoader->LoadLocation(Game::LocationLoader->LocationPlace(), nullptr, true,
                                       "Locations/location_league_royal");
    Game::HUD->Content->MainTab()->buttonRoyalLeague->Show(state);
    Game::HUD->Content->MainTab()->BtnPlay()->UpdateButtonVisual(state);
});

const Moment hunger("Menu/HungerScene", [] {
    InPlace(1, 0);
    Game::HUD->SetNone();
    Game::LocationLoader->ShowEventLocation("fire", "Locations/location_hunger_fire", 0);
});

const Moment slide("Menu/NextTab", [] {
    InPlace(1, 3);
    Game::HUD->Content->MenuPanel->NextTab();
});

const Moment upgrade("Menu/Upgrade", [] {
    const UserLocation* location = InPlace(1, 0);
    // With no quests done, the first one is still open and its upgrade can be shown.
    Game::LocationLoader->CurrentController()->ShowQuestUpgrade(location->Quests.front()->Data, 0);
});

// --- The windows of the menu ---

const Moment tasks("Windows/TasksNewWindow", [] {
    InPlace(3, 2);
    TasksNewWindow::Of();
});

const Moment tasksAfterOne("Windows/TasksNewWindow/Done", [] {
    const UserLocation* location = InPlace(1, 1);
    // The quest is marked before the window is created, so that the window finds the mark when it
    // opens.
    location->Quests.front()->NeedToShowAsFinishedOnce = true;
    location->MaskOpenedQuests(location->Quests.front());
    TasksNewWindow::Of();
});

const Moment chestHint("Windows/TasksNewWindow/Chest", [] {
    InPlace(6, 2);
    // Raises the click of the chest button directly. The window must have an object named "Chest"
    // with a BasicButton on it.
    TasksNewWindow::Of()->Owner()->FindBelow("Chest")->Get<BasicButton>()->onClick().Raise();
});

const Moment placesPage("Windows/TasksNewWindow/Places", [] {
    InPlace(2, 3);
    TasksNewWindow::Of()->Pages().SelectTab(1);
});

const Moment finishedPlace("Windows/TasksNewWindow/FinishedPlace", [] {
    InPlace(4, AllQuests);
    TasksNewWindow::Of()->Pages().SelectTab(1);
});

// InPlace runs first, as an argument, so the 14 stars are there when the window is created.
const Moment build("Windows/BuildCafeWindow", [] { BuildCafeWindow::Of(InPlace(2, 2, 14), true); });

const Moment newLocation("Windows/NewLocationWindow", [] {
    InPlace(4, AllQuests);
    NewLocationWindow::Of();
});

const Moment congrats("Windows/LocationCongratsWindow", [] {
    InPlace(1, AllQuests);
    Game::HUD->Hide();
    LocationCongratsWindow::Of();
});

const Moment needStars("Windows/NeedStarsLevelScreen", [] {
    // Leaves the player with 0 stars, the situation this screen is about.
    InPlace(1, 2, 0);
    NeedStarsLevelScreen::Of(OtherWindows::Close);
});
} // namespace
