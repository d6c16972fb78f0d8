/*
 * Plays a seeded run in which each step lets one frame pass, gives the world a chance to
 * interfere, lets the fingers act and then asks the watches for faults. When the menu has come to
 * rest, the watches check more and copies of the game are compared. A sudden end of the game only
 * cuts the current step short, and the loop goes on with a new start. Faults leave `Run` as a
 * runtime_error that holds the diary's account.
 */
#include "devtools/wander/Wanderer.h"

#include "core/Locker.h"
#include "devtools/wander/CrashReport.h"
#include "devtools/wander/RestartComparison.h"
#include "devtools/wander/Sights.h"
#include "devtools/wander/World.h"
#include "devtools/wander/watches/CountWatch.h"
#include "devtools/wander/watches/DeviceWatch.h"
#include "devtools/wander/watches/GrowthWatch.h"
#include "devtools/wander/watches/LogWatch.h"
#include "devtools/wander/watches/MovesWatch.h"
#include "devtools/wander/watches/PrizeWatch.h"
#include "devtools/wander/watches/PurchaseWatch.h"
#include "devtools/wander/watches/SaveWatch.h"
#include "devtools/wander/watches/ScreenWatch.h"
#include "devtools/wander/watches/ShopWatch.h"
#include "engine/data/Preferences.h"
#include "engine/device/Screen.h"
#include "engine/time/Engine.h"
#include "foundation/Format.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "service/SaveChoice.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/menu/dialogs/ForcedUpdateWindow.h"

namespace {
constexpr int StepsBetweenRests = 30; ///< minimum number of steps
constexpr double SecondsOfRest = 3;
constexpr double MostSecondsToComeToRest = 60;
constexpr double SecondsToSettle = 15;
constexpr int MostStepsToChoose = 500;

/// True if the player is in the menu, and no window, tutorial or input lock is in the way.
bool IsMenuFree() {
    // `IsLoaded` comes first, so that the locker and the windows are used only in a loaded game.
    return Game::IsLoaded && Game::IsInMenu() && !Game::PlayField && !Game::Locker->IsLocked &&
           Game::Windows->OpenedWindowsCount() == 0 && !Hand::IsLed();
}

/// Names something that still goes on in the menu and must end by itself, such as a flying reward. Null if
/// there is nothing.
const char* WhatGoesOn() {
    if (Game::User->Items->IsAnyDropInFlight()) return "a reward flies";
    if (!Game::Windows->NewWindowsCreationAvailable()) return "no window may open";
    const MenuSlider& tabs = *Game::HUD->Content->MenuPanel;
    if (tabs.ClickLocked()) return "the tabs are locked";
    // A pending promise counts only on the main tab; on the others, the menu can be at rest in
    // spite of it.
    if (Game::AfterLevelStuffPromise.IsPending() && tabs.CurrentIndex() == MenuSlider::TAB_MAIN)
        return "what follows a level goes on";
    return nullptr;
}

// True while the game quits or loads, or while the choice between two saved games is open. The
// last checks should wait until this is over.
bool MayGameChange() {
    return Engine::Quitting() || !Game::IsLoaded || !SaveChoice::IsSettled();
}

/// True if a window demands that the player installs an update. It can't be closed, so only a restart helps.
bool IsSentToTheStore() {
    return dynamic_cast<ForcedUpdateWindow*>(Hand::ReadyWindow()) != nullptr;
}
} // namespace

// The settings come from the walk's own dice, so `_walk` must be initialised first, and one draw
// more or less changes the rest of the run for the same seed.
Wanderer::Wanderer(std::uint64_t seed)
    : _walk(Make<Walk>(seed))
    , _temper(_walk->dice)
    , _fingers(*_walk) {}

Wanderer::~Wanderer() {
    // The speed is static and would otherwise carry over into whatever runs next in this process.
    EventCalendar::WeeksPerWeek = 1;
}

void Wanderer::Run(int taps, int tapsBetweenComparisons) {
    const CrashReport lastWords(_walk->diary);
    try {
        Begin(tapsBetweenComparisons);
        while (_walk->diary.Taps() < taps) {
            lastWords.StillAlive();
            try {
                // `CutOff` isn't a std::exception, so the handlers below wouldn't catch it. What
                // was left of the step is dropped, including the watches' checks.
                Step();
            } catch (const Walk::CutOff&) {
                _walk->Kill();
                _walk->Launch();
            }
        }
        End();
    } catch (const HandError& fault) {
        throw std::runtime_error(_walk->diary.Tell(fault.what()) + "\n" + PromiseState::WhereFlowsWait());
    } catch (const std::exception& fault) {
        throw std::runtime_error(_walk->diary.Tell(HandError(fault.what()).what()) + "\n" +
                                 PromiseState::WhereFlowsWait());
    }
}

void Wanderer::Begin(int tapsBetweenComparisons) {
    Walk& walk = *_walk;
    walk.diary.Note(_temper.Describe());
    Screen::SetSize(_temper.screen.x, _temper.screen.y);
    // Pixels per millimetre become pixels per inch: 10 give 254.
    Screen::SetDensity(Finger::Millimetre() * 25.4f);
    walk.framesAPicture = _temper.framesAPicture;
    // Stored before the launch, so that the first start already finds the language.
    Preferences::SetText("locale", _temper.speaksRussian ? "ru" : "en");
    Preferences::Flush();
    walk.device.IsInPage = _temper.isInPage;
    EventCalendar::WeeksPerWeek = _temper.weeksPerWeek;
    walk.device.SkipTo(_temper.firstLevel);

    // Watches, sights and world are made before `Launch`, so that they hear its `Launched` event.
    _watches = {Make<LogWatch>(walk),      Make<ScreenWatch>(walk), Make<CountWatch>(walk),
                Make<PurchaseWatch>(walk), Make<MovesWatch>(walk),  Make<SaveWatch>(walk),
                Make<GrowthWatch>(walk),   Make<ShopWatch>(walk),   Make<DeviceWatch>(walk),
                Make<PrizeWatch>(walk)};
    _sights = Make<Sights>(walk);
    _world = Make<World>(walk, _temper);
    _twins = Make<RestartComparison>(walk, *_world, tapsBetweenComparisons);
    walk.Launch();
}

void Wanderer::Step() {
    if (Engine::Quitting() || IsSentToTheStore()) {
        _walk->Quit();
        _walk->Launch();
    }
    _walk->Frames(1);
    _world->Step();
    if (_walk->dice.OneIn(_temper.stepsPerSpree)) _fingers.BeginSpree(1 + _walk->dice.Below(8));
    _fingers.Step();
    for (Watch* watch : _watches) watch->AfterStep();
    // Tried at the 31st step at the earliest. A failed attempt leaves the count as it is, so the
    // next step tries again.
    if (++_stepsSinceRest > StepsBetweenRests && Rest()) {
        _stepsSinceRest = 0;
        for (Watch* watch : _watches) watch->AtRest();
        _twins->AtRest();
    }
    // Watches only store a fault by `Fail`; this throws it before another step begins.
    _walk->ThrowIfFailed();
}

bool Wanderer::Rest() {
    const double begin = _walk->Seconds();
    bool wasStill = false;
    for (double stillSince = begin; IsMenuFree(); _walk->Wait(0.1)) {
        const double now = _walk->Seconds();
        if (const char* unfinished = WhatGoesOn()) {
            // The time of stillness starts anew whenever something goes on: if a reward flies
            // until second 2, rest comes at second 5 at the earliest.
            stillSince = now;
            // The limit counts from the later of the two times: with a begin at 100 s and an
            // excuse until 130 s, the fault comes after 190 s.
            if (now > std::max(begin, _walk->ExcusedUntil()) + MostSecondsToComeToRest)
                _walk->Fail(Format("The menu doesn't come to rest: {}", unfinished));
        }
        if (now - stillSince < SecondsOfRest) continue;
        // If an item's shown number differs from the saved one, waits a moment longer: a reward may have come
        // just now, and its window may open only in the next frame.
        if (std::exchange(wasStill, true) || Hand::CountThatDiffers().empty()) return true;
    }
    return false;
}

void Wanderer::End() {
    _walk->Quit();
    // The world must be calm before the launch, because it plans mishaps while it handles
    // `Launched`. Once calm, it plans no more sudden ends, which nothing would catch here.
    _world->Calm();
    _walk->Launch();
    _walk->Wait(SecondsToSettle);
    // The game gives missing purchases only after one of two competing saved games was chosen. So the
    // wanderer taps until then.
    for (int step = 0; MayGameChange() && step < MostStepsToChoose; ++step) {
        // The limit on steps ends the loop even if the choice is never made; the checks below then
        // run all the same.
        Step();
        // Once the choice is made, the game gets time to deliver purchases before the watches
        // look.
        if (!MayGameChange()) _walk->Wait(SecondsToSettle);
    }
    for (Watch* watch : _watches) watch->AtEnd();
    // No frame follows the last checks, so their faults must be thrown here.
    _walk->ThrowIfFailed();
}

std::string Wanderer::Report() const {
    // Valid only after `Run` has returned normally: `Begin` creates `_twins` and `_sights`, and
    // the text claims that nothing broke. Minutes are rounded down, so 119 s count as 1.
    return Format("{} taps in {} minutes, {}. Nothing broke, and {} screens were the same again. The walk's "
                  "fingerprint is {}.\n{}{}",
                  _walk->diary.Taps(), static_cast<int>(_walk->Seconds() / 60), _temper.Describe(),
                  _twins->LooksAlike(), _walk->diary.Fingerprint(), _fingers.Report(), _sights->Report());
}
