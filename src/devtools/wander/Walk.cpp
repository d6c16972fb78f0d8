/*
 * Runs the game frame by frame and controls how each of its starts ends. Touches and waits all
 * pass through `Frames`, which throws `CutOff` at a planned end and `HandError` once a fault is
 * stored. After a `CutOff`, the caller must call `Kill` and then `Launch`. A stored fault outlives
 * restarts, because `Launch` doesn't clear it.
 */
#include "devtools/wander/Walk.h"

#include "engine/data/Preferences.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "offers/store/CreditedPurchases.h"
#include "profile/UserRegisterData.h"

// `dice` must stay declared before `device`, whose start time it draws: one of 28 * 24 = 672
// hours.
Walk::Walk(std::uint64_t seed)
    : dice(seed)
    , diary(seed)
    , device(seed, Hand::FirstDay + Hand::Hours(dice.Below(28 * 24)))
    , finger(seed)
    , till(Make<PaymentReports>(*this)) {}

void Walk::Frames(int count) {
    for (; count > 0; --count) {
        // Checked before the frame runs, so after `PullPlug` not a single further frame is played.
        if (_lastFrame && Clock::Frame() >= *_lastFrame) throw CutOff();
        Engine::Frame();
        ThrowIfFailed();
    }
}

void Walk::Wait(double seconds) {
    // Rounds down to whole frames: at 60 frames a second, 0.01 s runs none.
    Frames(static_cast<int>(seconds * Clock::FrameRate()));
}

double Walk::Seconds() const {
    return _earlierSeconds + Clock::UnscaledTime();
}

void Walk::Stroke(Vector2 fromPixel, Vector2 toPixel, int frames) {
    Pointer::Press(Finger::WholePixel(fromPixel));
    Frames(1);
    // With 4 frames, the pointer moves to 1/4, 2/4, 3/4 and the end; with 0, it is released where
    // it was pressed.
    for (int frame = 1; frame <= frames; ++frame) {
        Pointer::Move(Finger::WholePixel(
            fromPixel + (toPixel - fromPixel) * (static_cast<float>(frame) / static_cast<float>(frames))));
        Frames(1);
    }
    Pointer::Release();
    Frames(1);
}

void Walk::Touch(const Finger::Way& way) {
    bool isDisturbed = dice.OneIn(40);
    finger.Play(way, framesAPicture, [&](int frames) {
        Frames(frames);
        if (std::exchange(isDisturbed, false)) Disturb();
    });
}

void Walk::Tap(Vector2 pixel) {
    Touch(finger.Tap(pixel, {}));
}

void Walk::Disturb() {
    switch (dice.Below(3)) {
    case 0:
        diary.Note("back, under the finger");
        return Keyboard::Press(Key::Back);
    case 1:
        diary.Note("the window loses the finger");
        return Pointer::Cancel();
    default:
        diary.Note("the screen is turned under the finger");
        return Screen::SetSize(Screen::Height(), Screen::Width());
    }
}

void Walk::Launch() {
    _lastFrame.reset();
    _counts = true;
    _excusedUntil = 0;
    _excuses.clear();
    OutsideServices::Simulate();
    device.Launch();
    Launched.Raise();
}

void Walk::Quit() {
    // After `PullPlug`, the files are already as the next start should find them, so the game
    // mustn't save again by quitting.
    if (!_counts) return Kill();
    diary.Note("the game is quit");
    _counts = false;
    _earlierSeconds = Seconds();
    _isQuitting = true;
    device.Quit();
    _isQuitting = false;
    Ending.Raise(); // not earlier, because the game saves once more while it quits
}

void Walk::Kill() {
    diary.Note("the game is killed");
    PullPlug();
    _earlierSeconds = Seconds();
    device.Kill();
}

void Walk::SwitchTo(const std::string& name, bool isSignedInWhenNew) {
    // Both values must be read before the switch, while the preferences are still those of the
    // device that is put away.
    AccountPutAway = Preferences::GetText(UserRegisterData::UID_KEY);
    PurchasesPutAway = Json::Parse(Preferences::GetText(CreditedPurchases::PREFERENCE, "[]"));
    device.SwitchTo(name, isSignedInWhenNew);
    Wiped.Raise();
}

void Walk::KillAfter(int frames) {
    // The first plan wins: `KillAfter(0)` doesn't shorten an earlier `KillAfter(60)`.
    if (!_lastFrame) _lastFrame = Clock::Frame() + frames;
}

void Walk::PullPlug() {
    if (!_counts) return;
    Ending.Raise();
    device.PullPlug();
    _counts = false;
    _lastFrame = Clock::Frame();
}

void Walk::Fail(std::string fault) {
    // Keeps the first fault, since later ones may only follow from it.
    if (_fault.empty() && (_counts || _isQuitting)) _fault = std::move(fault);
}

void Walk::ThrowIfFailed() const {
    if (!_fault.empty()) throw HandError(_fault);
}

void Walk::Excuse(std::string words) {
    _excuses.insert(std::move(words));
}

bool Walk::IsExcused(std::string_view error) const {
    // Matches any part of the error, so empty words would excuse every error.
    return std::ranges::any_of(_excuses,
                               [&](const std::string& words) { return error.find(words) != error.npos; });
}
