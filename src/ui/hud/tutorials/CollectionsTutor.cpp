/*
 * Has the player craft a second-level piece, craft the third-level item from it, and use that
 * item, and then offers to start a level. Run first shows the unlock window and the collection's
 * info screen, and then awaits the craft and use steps. Each of those waits for the player's click
 * and then for the animation that the click starts. The view is fetched anew through View() after
 * a wait, so that leaving the menu ends the tutorial.
 */
#include "ui/hud/tutorials/CollectionsTutor.h"

#include "config/StaticData.h"
#include "config/collections/StaticChipCollection.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "profile/GameChecks.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/level/boosts/UnlockBoostWindow.h"
#include "ui/windows/menu/collections/CollectionsInfoScreen.h"
#include "ui/windows/menu/collections/CollectionsMainCraft.h"
#include "ui/windows/menu/collections/CollectionsMainView.h"
#include "ui/windows/menu/collections/CollectionsScreen.h"

const StaticChipCollection* CollectionsTutor::Pot() {
    // Iterates by reference, because the returned address must point into the configuration's own
    // list: OpenCollectionScreenStep computes an index from it.
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections)
        if (collection.ChipType == static_cast<int>(ChipType::TNT)) return &collection;
    return nullptr;
}

bool CollectionsTutor::CanCreateBomb3() {
    if (!Pot() || Pot()->CraftCollection.size() < 2) return false;
    // The second step must be exactly one piece short, which is the piece that the first craft
    // yields. If the recipe needs 3 and then 2 pieces, the player must own 3 and 1.
    const ItemCount &first = Pot()->CraftCollection[0].In, &second = Pot()->CraftCollection[1].In;
    return first.Item() && second.Item() && first.UserCount() == first.Count &&
           second.UserCount() == second.Count - 1;
}

bool CollectionsTutor::IsTutorNeed() {
    return Game::User && !WasTutor(KEY) && Game::Checks->IsCollectionsAvailable() && CanCreateBomb3();
}

CollectionsMainView& CollectionsTutor::View() {
    if (!Game::IsInMenu()) throw Rejection();
    return *Tabs().GetTab<CollectionsScreen>()->MainView;
}

// Relies on IsTutorNeed having been true: Pot() and the first step of its recipe are used here
// without a check.
Promise<> CollectionsTutor::Run() {
    LockTabs();
    if (Game::WasLevelPlayed) co_await Pause(1.5f);
    co_await FreeMenu();
    co_await Step(AbstractWindow::WhenClosed(
        UnlockBoostWindow::Of(Pot()->CraftCollection[0].In.Item(), {0.75f, 0.75f, 0.75f})));
    co_await Pause(2.5f);
    co_await OpenCollectionScreenStep();
    co_await Step(AbstractWindow::WhenClosed(CollectionsInfoScreen::Of(*Pot())));
    co_await Pause(AbstractWindow::CLOSE_ANIM_DURATION); // until the window has faded out

    const Ref<CollectionsMainCraft> rows = View().CraftTab;
    co_await CraftStep(rows->Level1Objects(), *rows->FreeLevel2Item(), "quest_tutor_coll_1", 200);
    co_await CraftStep(rows->Level2Objects(), *rows->Level3Item, "quest_tutor_coll_3_1", -480);
    co_await UseStep(*rows->Level3Item);
    co_await ShowFinal();
}

Promise<> CollectionsTutor::OpenCollectionScreenStep() {
    CollectionsMainView& view = View();
    const LockHold lock = Locker::Hold(ToString());
    // The tabs have been locked since the start of Run, so they are unlocked just for this switch.
    // Nothing is awaited before they are locked again.
    UnlockTabs();
    Tabs().SelectTab(MenuSlider::TAB_COLLECTIONS, true);
    LockTabs();
    // The distance from the start of the list is the collection's index: 2 for the third
    // collection.
    view.OnTabClick(static_cast<int>(Pot() - Game::Static->StaticChipCollections.data()));
    co_await Step(Utils::NextFrame(2));
}

Promise<> CollectionsTutor::CraftStep(const std::vector<Image*>& pieces, const CollectionsScreenItem& cell,
                                      const char* text, float textY) {
    // Without a button, the step would block all touches and leave nothing to tap.
    if (!cell.CraftButton->Owner()->Active()) co_return;
    // The pieces and the picture of the result are lifted without touch, so that the craft button
    // is the one lifted control that reacts.
    UniversalTutorScreen& step =
        NewStep().SetFade(0.5f).SetText(text, textY).Lift(cell.ItemImage->Owner(), false);
    for (const Image* piece : pieces) step.Lift(piece->Owner(), false);
    Object* button = cell.CraftButton->Owner();
    // The side of the button on which the arrow has room.
    const float side = step.PlaceOf(button).x > 1 ? -1 : 1;
    // Replaces the arrow that PointAt has placed. For a button 120 wide at x = 150, `side` is -1:
    // the arrow sits 60 to the left of the button's position and, turned by -90 degrees, points
    // right at it.
    co_await Guide(
        step.PointAt(cell.CraftButton).SetArrow(button, {side * button->Size().x / 2, 0}, side * 90));
    // The button's own action runs on the same click. A frame later, CraftAnim is the animation of
    // this craft and not an earlier one.
    co_await Step(Utils::NextFrame());
    co_await Step(View().CraftAnim);
}

Promise<> CollectionsTutor::UseStep(const CollectionsScreenItem& cell) {
    UniversalTutorScreen& step = NewStep().SetFade(0.5f).SetText("quest_tutor_coll_2_1", -350);
    co_await Guide(step.Lift(cell.ItemImage->Owner(), false).PointAt(cell.UseButton));
    co_await Step(Utils::NextFrame());
    co_await Step(View().UseAnim);
}

Promise<> CollectionsTutor::ShowFinal() {
    InfoWindow* window =
        InfoWindow::Of(Game::Localize("complete_congrats"), Game::Localize("quest_tutor_coll_final"));
    // Without the window there is nothing to wait for, and the tutorial counts as completed.
    if (!window) return Promise<>::Resolved();
    const auto play = [this] {
        UnlockTabs();
        Tabs().SelectTab(MenuSlider::TAB_MAIN);
        Game::TryStartLevel();
    };
    window
        ->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("play"), nullptr, {this, play})
        ->FinishAddingButtons();
    // Closing the window completes the tutorial, whether or not the player has pressed "play".
    return Step(window->ClosePromise);
}
