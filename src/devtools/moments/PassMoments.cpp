/*
 * Builds states of the Café Pass and lists them by name in one table. `Season` starts a game at
 * level 34 and waits for the pass, `Joined` enters it with points and taken rewards, and `Bought`
 * adds the premium part. The resulting pass is handed to a window, or the game goes on into a
 * tutorial or a level.
 */
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/device/Console.h"
#include "engine/ui/Moment.h"
#include "events/passes/GlobalPasses.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/tutorials/CafePassTutor.h"
#include "ui/windows/events/common/EventEnterWindow.h"
#include "ui/windows/events/pass/BuyCafePassWindow.h"
#include "ui/windows/events/pass/CafePassInfoWindow.h"
#include "ui/windows/events/pass/PassCafeActivatedWindow.h"
#include "ui/windows/events/pass/PassCafeWindow.h"

namespace {
UserPassCafe* Season() {
    PlayerMoment::AtLevel(34);
    // The current pass is null until the timetable is there, and `Joined` uses the result without
    // a check.
    Hand::WaitUntil("the timetable", [] { return GlobalPasses::CurrentCafe() != nullptr; });
    return GlobalPasses::CurrentCafe();
}

/// Joins the Café Pass with this number of points, and takes the free rewards of the first `taken` steps.
UserPassCafe* Joined(int points, int taken = 0) {
    UserPassCafe* pass = Season();
    // The pass must be started before it gets points, and must have the points before rewards are
    // taken.
    pass->StartEvent();
    Console::Run(Format("pass_score {}", points));
    // Counts from threshold 0, so `taken` = 2 takes the regular rewards of thresholds 0 and 1. The
    // number mustn't exceed the thresholds there are.
    for (int step = 0; step < taken; ++step) pass->TakeReward(pass->GetThresholdAt(step)->Regular);
    return pass;
}

// Returns its argument so that it can wrap `Joined`. The free rewards are therefore taken before
// the premium part is added.
UserPassCafe* Bought(UserPassCafe* pass) {
    pass->GetPremium();
    return pass;
}

void TutorAfter(int taps) {
    Joined(0);
    Hand::Wait(1.5);
    // The key is reset before the controller is told about the menu, so that it meets the new
    // value.
    Game::User->Settings->Set(CafePassTutor::KEY, 0);
    Game::TutorController->OnInMenu();
    // Each tap has a wait on both sides, 4 in all, to let the tutorial move on. Three taps take
    // 12, after the first 1.5.
    for (int tap = 0; tap < taps; ++tap) {
        Hand::Wait(1);
        Hand::TapAt();
        Hand::Wait(3);
    }
}

const Moment KNOWN[] = {
    {"Windows/PassCafeWindow", [] { PassCafeWindow::Of(Joined(26, 2)); }},
    {"Windows/PassCafeWindow/Premium", [] { PassCafeWindow::Of(Bought(Joined(81, 5))); }},
    {"Windows/PassCafeWindow/CashboxLocked", [] { PassCafeWindow::Of(Joined(370, 13)); }},
    {"Windows/PassCafeWindow/CashboxFilling", [] { PassCafeWindow::Of(Bought(Joined(290, 16))); }},
    {"Windows/PassCafeWindow/CashboxFull", [] { PassCafeWindow::Of(Bought(Joined(600, 16))); }},
    {"Windows/PassCafeWindow/Invitation", [] { EventEnterWindow::Of(Season()); }},
    {"Windows/PassCafeWindow/TutorIcon", [] { TutorAfter(0); }},
    {"Windows/PassCafeWindow/TutorReward", [] { TutorAfter(1); }},
    {"Windows/PassCafeWindow/TutorBar", [] { TutorAfter(2); }},
    {"Windows/PassCafeWindow/TutorGift",
     [] {
         TutorAfter(3);
         Hand::Tap("ContinueButton");
         Hand::Wait(2);
     }},
    {"Windows/PassCafeWindow/FinaleBar",
     [] {
         Joined(26);
         Hand::EnterLevel();
         // Counts whatever each goal still lacks in one go, so the level is completed without
         // playing it.
         for (const auto& goal : Game::PlayField->Stats()->Goals())
             Game::PlayField->CountCollected(goal->ChipType, goal->CountLeft());
         Game::PlayField->OnMove(false);
         Hand::Wait(1.5);
     }},
    {"Windows/TryAgainWindow/CafePass",
     [] {
         Joined(26);
         Hand::EnterLevel();
         Hand::RunOutOfMoves();
         Hand::Wait(2);
     }},
    {"Windows/BuyCafePassWindow", [] { BuyCafePassWindow::Of(Joined(26)); }},
    {"Windows/PassCafeActivatedWindow", [] { PassCafeActivatedWindow::Of(Joined(26)); }},
    {"Windows/CafePassInfoWindow", [] { CafePassInfoWindow::Of(Joined(26)); }},
};
} // namespace
