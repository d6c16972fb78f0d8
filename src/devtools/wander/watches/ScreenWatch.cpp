#include "devtools/wander/watches/ScreenWatch.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "profile/GameChecks.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/start/StartLevelWindow.h"

namespace {
constexpr double SecondsUntilSuspect = 10;
/// The text in `_seen` that stands for locked input. A level's finale has another text.
constexpr const char* Lock = "a lock";
/// The seconds for which the input may be locked. This is longer than `ServerWait::Longest`.
constexpr double LongestLock = 20;
/// The seconds in which something on the screen must change. The finale of a level with many spare moves
/// takes long.
constexpr double LongestSilence = 60;
constexpr int MostTapsAway = 1500;
/// The most taps on the play button until a level starts. A tap is in vain if, for example, a reload cuts off
/// the start.
constexpr int MostVainPlays = 5;

std::string WhatIsUp() {
    if (!Game::IsLoaded) return "the game loads";
    if (Game::Locker->IsLocked) return "locked by " + Game::Locker->GetAllLocksString();
    if (const AbstractWindow* window = Game::Windows->CurrentScreen.Get())
        return Format("{} on top of {}", window->ClassName(), Game::Windows->OpenedWindowsCount() - 1);
    if (const PlayfieldView* board = Game::PlayField; board && board->Stats())
        return Format("level {} with {} moves", board->Stats()->LevelId(), board->Stats()->Moves.Get());
    return Hand::IsLed() ? "a tutorial" : "the menu";
}
} // namespace

ScreenWatch::ScreenWatch(Walk& walk)
    : Watch(walk) {
    walk.Launched.Add(this, &ScreenWatch::Forget);
    walk.Tapping.Add(this, &ScreenWatch::OnTapping);
    walk.ListMoved.Add(this, [this] { _seenSince = _walk.Seconds(); });
}

void ScreenWatch::OnTapping(const Object& control) {
    // If this tap locks the input again, the new lock's time is counted from the beginning.
    if (_seen == Lock && !Game::Locker->IsLocked) _seen.clear();
    const auto* window = control.NearestAbove<StartLevelWindow>();
    if (!window || window != Hand::ReadyWindow() || control.Name() != "BtnPlay" ||
        !Game::Checks->HasLives(false))
        return;
    if (++_vainPlays > MostVainPlays) _walk.Fail("The play button leads to no level");
}

void ScreenWatch::Forget() {
    _seenSince = _walk.Seconds();
    _tapsAtMenu = _walk.diary.Taps();
    _vainPlays = 0;
}

void ScreenWatch::AfterStep() {
    if (Game::PlayField) _vainPlays = 0;
    const std::string up = WhatIsUp();
    if (up == "the menu") _tapsAtMenu = _walk.diary.Taps();
    if (_walk.diary.Taps() > _tapsAtMenu + MostTapsAway) _walk.Fail("No way leads back to the menu: " + up);

    // All locks are treated alike, because the player can't tell them apart. A level's finale is different,
    // because the player has something to watch.
    const bool isLocked = Game::IsLoaded && Game::Locker->IsLocked;
    const bool isFinale = Game::PlayField && Game::PlayField->IsSuperBoomActive;
    std::string seen = !isLocked ? up : isFinale ? "a finale" : Lock;
    if (Game::IsLoaded && !isLocked)
        for (const Object* control : Hand::Controls()) seen += control->Name();
    if (std::exchange(_seen, seen) != seen) _seenSince = _walk.Seconds();
    _walk.IsSuspect = _walk.Seconds() - _seenSince > SecondsUntilSuspect;
    if (_walk.Seconds() - std::max(_seenSince, _walk.ExcusedUntil()) >
        (isLocked && !isFinale ? LongestLock : LongestSilence))
        _walk.Fail("Nothing answers: " + up);
}
