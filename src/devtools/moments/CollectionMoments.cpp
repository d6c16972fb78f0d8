/*
 * Names moments that show the two collection tabs of the menu and the windows that belong to them.
 * Each sets up a player at a fixed level, gives the items that the state needs and opens the tab
 * through OnTab, then goes on with taps and waits as a player would. WithCards builds the card
 * collection that most of the card moments share, and TutorUpTo plays the tutorial up to a chosen
 * step.
 */
#include "config/StaticData.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Moment.h"
#include "foundation/Format.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/collections/UserCardCollections.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/tutorials/CollectionsTutor.h"
#include "ui/windows/level/boosts/UnlockBoostWindow.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionChangeCardWindow.h"
#include "ui/windows/menu/cards/CardCollectionInfoWindow.h"
#include "ui/windows/menu/cards/CardCollectionSliderInfoWindow.h"
#include "ui/windows/menu/cards/CardCollectionViewWindow.h"
#include "ui/windows/menu/collections/CollectionsInfoScreen.h"

namespace {
constexpr int Helpers = MenuSlider::TAB_COLLECTIONS, Cards = MenuSlider::TAB_CARD_COLLECTIONS;

// Items are given before the tab is selected, so it opens with them already owned. The short wait
// lets the tab appear before the caller taps on it.
void OnTab(int tab, int level, const std::vector<std::pair<const char*, int>>& items = {}) {
    PlayerMoment::AtLevel(level);
    for (const auto& [code, count] : items) Hand::Give(code, count);
    Game::HUD->Content->MenuPanel->SelectTab(tab, true);
    Hand::Wait(0.1);
}

// Gives one of each card. Album 1 and number 9 make the code "card_coll_1_9".
void GiveCards(int album, std::initializer_list<int> numbers) {
    for (const int number : numbers) Hand::Give(Format("card_coll_{}_{}", album, number), 1);
}

// Leaves album 1 one card short: it has 1 to 7 and 9, but not 8. The moments that complete the
// album or exchange for a card rely on this gap, so keep it if you change the lists.
void WithCards(int wildCards) {
    OnTab(Cards, 30, {{"tocken", 2}, {"wild_card", wildCards}});
    GiveCards(1, {1, 2, 3, 4, 5, 6, 7, 9});
    GiveCards(2, {1, 2, 5, 7});
}

void TutorUpTo(std::initializer_list<const char*> taps) {
    PlayerMoment::AtLevel(18);
    // Must be reset before OnInMenu, so that the tutorial counts as not yet done and can start.
    Game::User->Settings->Set(CollectionsTutor::KEY, 0);
    Game::TutorController->OnInMenu();
    Hand::WaitFor<UnlockBoostWindow>();
    // Taps whatever comes last among the things that can be tapped, which is why the window must
    // have appeared first.
    Hand::Tap(Hand::Tappable().back());
    Hand::Tap("ButtonOk");
    for (const char* button : taps) Hand::Tap(button);
    // Only a tap from the list needs time to take effect. Without one, the moment stays at the
    // step after "ButtonOk".
    Hand::Wait(taps.size() ? 3 : 0);
}

// Players at level 10 show a tab still locked, and those at level 18 and above show it open.
const Moment KNOWN[] = {
    {"Windows/CollectionsScreen",
     [] { OnTab(Helpers, 20, {{"col_linebomb_1", 3}, {"virtual_col_tnt", 1}}); }},
    {"Windows/CollectionsScreen/Locked", [] { OnTab(Helpers, 10); }},
    {"Windows/CollectionsScreen/Jokers",
     [] {
         OnTab(Helpers, 20,
               {{"col_propeller_1", 1},
                {"col_propeller_3", 2},
                {"col_joker_1", 1},
                {"col_joker_2", 1},
                {"double_col_time", 3600}});
         Hand::Tap("Tab3");
         Hand::Tap("Best/UseButton");
         Hand::Wait(2);
     }},
    {"Windows/FadeBackScreen", // the dark screen behind an upgrade that is being made
     [] {
         OnTab(Helpers, 20);
         // No wait follows, because the screen is wanted while the upgrade is still being made.
         Hand::Tap("Good2/CraftButton");
     }},
    {"Windows/CollectionsScreen/BestRuns",
     [] {
         OnTab(Helpers, 20, {{"time_tnt_3", 600}});
         Hand::Wait(1);
         Hand::Tap("Good1/UseButton");
     }},
    {"Windows/CollectionsScreen/Recipes",
     [] {
         OnTab(Helpers, 20, {{"virtual_col_tnt", 2}, {"virtual_col_propeller", 1}});
         // The advert is made available before the tap that opens the recipes.
         PlayerMoment::WithAdvert(UserAdType::AD_COLLECTION_EXCHANGE);
         Hand::Tap("RequestTabButton");
     }},
    {"Windows/CollectionsScreen/NoRecipes",
     [] {
         OnTab(Helpers, 20);
         Hand::Tap("RequestTabButton");
     }},
    {"Windows/CollectionsScreen/Tutor", [] { TutorUpTo({}); }},
    {"Windows/CollectionsScreen/TutorBest", [] { TutorUpTo({"Good2/CraftButton"}); }},
    {"Windows/CollectionsInfoScreen",
     [] {
         OnTab(Helpers, 20);
         CollectionsInfoScreen::Of(Game::Static->StaticChipCollections.front());
     }},

    {"Windows/CardCollectionsScreen", [] { WithCards(1); }},
    {"Windows/CardCollectionsScreen/Locked", [] { OnTab(Cards, 10); }},
    {"Windows/CardCollectionsScreen/Complete",
     [] {
         WithCards(0);
         // Card 8 is the one that WithCards leaves out, so this completes album 1.
         GiveCards(1, {8});
         Hand::Wait(2);
     }},
    {"Windows/CardCollectionsScreen/DoneAndLocked",
     [] {
         OnTab(Cards, 22);
         GiveCards(1, {1, 2, 3, 4, 5, 6, 7, 8, 9});
         Hand::Tap("RewardButton");
         Hand::ReachMenu();
         // Selects the tab again, so that the moment ends on the cards wherever the reward has
         // led.
         Game::HUD->Content->MenuPanel->SelectTab(Cards, true);
     }},
    {"Windows/CardCollectionViewWindow",
     [] {
         WithCards(1);
         // The card serves only to find its album, the second one.
         CardCollectionViewWindow::Of(Albums::Card("card_coll_2_1")->Collection());
     }},
    {"Windows/CardCollectionInfoWindow",
     [] {
         WithCards(0);
         CardCollectionInfoWindow::Of(false);
     }},
    {"Windows/CardCollectionSliderInfoWindow",
     [] {
         WithCards(0);
         CardCollectionSliderInfoWindow::Of();
     }},
    {"Windows/CardCollectionChangeCardWindow",
     [] {
         WithCards(1);
         CardCollectionChangeCardWindow::Of();
         // Picks the missing card. The player has one wild card here, and none in the variant
         // below.
         Hand::Tap("card_coll_1_8");
     }},
    {"Windows/CardCollectionChangeCardWindow/None",
     [] {
         WithCards(0);
         CardCollectionChangeCardWindow::Of();
     }},
    {"Windows/ChangeCardWindow",
     [] {
         WithCards(1);
         // Makes the exchange directly, without the window where a player would choose the card.
         Game::User->CardCollections->ChangeCard(Albums::Card("card_coll_1_8"));
         Hand::Wait(2);
     }},
    {"Windows/ChangeCardWindow/Turned",
     [] {
         WithCards(1);
         Game::User->CardCollections->ChangeCard(Albums::Card("card_coll_1_8"));
         Hand::Wait(2);
         // The first wait lets the new card appear, so that this tap turns it. The second gives
         // the turn time to finish.
         Hand::TapAt();
         Hand::Wait(1);
     }},
};
} // namespace
