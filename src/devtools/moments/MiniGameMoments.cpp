/*
 * Builds ready-made states of the hot kitchen, the island party and the wheel, and lists them by
 * name in one table. Each entry goes through `PlayerMoment::AtLevel`, which starts the game on a
 * new device, so no state carries over from an earlier moment. For the two events, `AtBeginOf`
 * then moves the clock to the start, `Kitchen` or `Party` marks the tutorial as seen, and further
 * helpers add played levels or dug sand before a window opens. The wheel's moments need no change
 * of the clock.
 */
#include "config/items/Item.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Moment.h"
#include "events/GlobalData.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/UserFireHunger.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "profile/UserAdType.h"
#include "profile/UserSettings.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/windows/events/common/FireHungerInfoWindow.h"
#include "ui/windows/events/dig/CaribbeanPartyInfoWindow.h"
#include "ui/windows/events/hunger/FireHungerRewardWindow.h"
#include "ui/windows/events/wheel/WheelScreen.h"
#include "ui/windows/events/wheel/WheelStartWindow.h"
#include "ui/windows/events/wheel/WheelWindow.h"

namespace {
/// Shows the menu just after an event of this type has begun.
void AtBeginOf(const char* type) {
    Hand& hand = PlayerMoment::AtLevel(47);
    // The extra 1 puts the clock just inside the event. With a start at 1000 and a present time of
    // 400, 601 passes and the clock reads 1001.
    hand.Pass(EventCalendar::Upcoming(type, GameTime::Now()).TimeStart - GameTime::Now() + 1);
    Hand::Wait(3);
    Hand::ReachMenu();
}

// --- The hot kitchen ---

UserFireHunger& Kitchen() {
    AtBeginOf(UserFireHunger::TYPE);
    // Set before any caller reaches `StartEvent`, so that the other moments don't land in the
    // tutorial.
    Game::User->Settings->WasHungerFireTutorShown = true;
    return *UserFireHunger::Current();
}

/// The hot kitchen after `wins` won levels and one more, which was won or lost. The event's window hasn't
/// shown the last level's result yet.
UserFireHunger& KitchenAfter(int wins, bool winsNext) {
    UserFireHunger& hunger = Kitchen();
    hunger.StartEvent();
    Hand::ReachMenu();
    ServerFireEventData& record = *Game::ServiceProvider->Data()->GetHunger().Fire;
    // Runs `wins` + 1 times, and just the last pass looks at `winsNext`. For `KitchenAfter(2,
    // false)`, levels 0 and 1 are won and level 2 is lost.
    for (int level = 0; level <= wins; ++level) {
        // This comes before the record changes, so the seen values stay one level behind and the
        // window still has a step to show.
        hunger.UpdateLastSeenValues();
        level < wins || winsNext ? record.AddWinScore(0) : record.SetLose(0);
        hunger.Update(record);
    }
    return hunger;
}

void ShowTutorial(int taps) {
    UserFireHunger& hunger = Kitchen();
    // `Kitchen` has just set this flag, so it must be cleared after that call and before
    // `StartEvent`.
    Game::User->Settings->WasHungerFireTutorShown = false;
    hunger.StartEvent();
    for (int i = 0; i < taps; ++i) Hand::Tap("TutorButton");
}

// --- The island party ---

UserTempleBase& Party() {
    AtBeginOf(ServerTemples::CARIBBEAN);
    Game::User->Settings->WasCaribbeanTutorShown = true;
    return *Game::Global->Temples->Current();
}

/// Opens the island party on the field with this index. The sand of the first `columns` columns is already
/// dug away.
void ShowField(int index, int columns) {
    UserTempleBase& dig = Party();
    dig.StartEvent();
    // The fields are used right below, so the event must be ready first.
    Hand::WaitUntil("the fields", [&] { return dig.IsInited(); });
    Hand::Give(Item::CARIBBEAN_PICKAXE, 20);
    // Finishes the earlier fields in order, since digging below works on the current one. Index 4
    // finishes fields 0 to 3.
    for (int field = 0; field < index; ++field) dig.FinishField(field);
    // Three columns mean x from 0 to 2, each over the current field's full height. With 0 no block
    // is opened.
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < dig.CurrentField()->Height; ++y) dig.OpenBlock(index, {x, y});
    dig.ShowMainWindowPromise();
}

// --- The wheel ---

void ShowWheelTab(int level) {
    PlayerMoment::AtLevel(level);
    Template("Hud/Tabs/Wheel").Make<WheelScreen>(Game::Windows->HOLDER())->OnShow();
}

// The functions run when a moment is asked for, not when the table is built.
const Moment KNOWN[] = {
    {"Windows/EventEnterWindow/Fire", [] { Kitchen().ShowWindowOnIconClick(); }},
    {"Windows/EventWaitEnterWindow",
     [] {
         UserFireHunger& hunger = KitchenAfter(1, false);
         hunger.EndEvent(false);
         hunger.ShowWindowOnIconClick();
     }},
    {"Windows/FireHungerWindow", [] { KitchenAfter(1, true).ShowWindowOnIconClick(); }},
    {"Windows/FireHungerWindow/Joining", [] { Kitchen().StartEvent(); }},
    {"Windows/FireHungerWindow/Tutorial", [] { ShowTutorial(0); }},
    {"Windows/FireHungerWindow/TutorialEnd", [] { ShowTutorial(2); }},
    {"Windows/FireHungerWindow/Step", [] { KitchenAfter(0, true).ShowMainWindow(false, true); }},
    {"Windows/FireHungerWindow/Lost", [] { KitchenAfter(2, false).ShowMainWindow(false, true); }},
    {"Windows/FireHungerWindow/Won", [] { KitchenAfter(4, true).ShowMainWindow(false, true); }},
    {"Windows/FireHungerInfoWindow", [] { FireHungerInfoWindow::Of(&Kitchen(), 100, 5, false); }},
    {"Windows/FireHungerRewardWindow", [] { KitchenAfter(4, true).EndEvent(true); }},
    {"Menu/Icons/HotKitchen", [] { Kitchen(); }},

    {"Windows/CaribbeanPartyEnterWindow", [] { Party().ShowWindowOnIconClick(); }},
    {"Windows/CaribbeanPartyInfoWindow", [] { CaribbeanPartyInfoWindow::Of(&Party()); }},
    {"Windows/CaribbeanPartyOfferWindow",
     [] {
         // This starts the event first; the offer is then looked up under the event's own type.
         ShowField(0, 0);
         Game::User->Offers->GetByType(ServerTemples::CARIBBEAN)->OnIconClick({});
     }},
    {"Windows/CaribbeanPartyWindow", [] { ShowField(0, 0); }},
    {"Windows/CaribbeanPartyWindow/Digging", [] { ShowField(4, 3); }},
    {"Windows/CaribbeanPartyWindow/Served",
     [] {
         ShowField(3, 5);
         Hand::Wait(4);
     }},

    {"Windows/WheelWindow",
     [] {
         PlayerMoment::AtLevel(20);
         WheelWindow::Of();
     }},
    {"Windows/WheelWindow/Advert",
     [] {
         PlayerMoment::AtLevel(20);
         Game::User->Settings->LastWheelProgressStep = 1;
         PlayerMoment::WithAdvert(UserAdType::AD_REWARD_WHEEL);
         WheelWindow::Of();
     }},
    {"Windows/WheelWindow/Jackpot",
     [] {
         PlayerMoment::AtLevel(20).Give(Item::WHEEL_TOKEN, 1);
         WheelWindow::Of()->Owner()->FindBelow("JackpotAll")->SetActive(true);
     }},
    {"Windows/WheelStartWindow",
     [] {
         PlayerMoment::AtLevel(20);
         Game::User->Settings->LastWheelProgress = 2;
         WheelStartWindow::Of();
     }},
    {"Menu/WheelTab", [] { ShowWheelTab(20); }},
    {"Menu/WheelTab/Locked", [] { ShowWheelTab(5); }},
};
} // namespace
