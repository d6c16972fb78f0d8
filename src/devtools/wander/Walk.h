#pragma once

#include "devtools/hand/Finger.h"
#include "devtools/hand/Hand.h"
#include "devtools/wander/Diary.h"
#include "devtools/wander/PaymentReports.h"

#include <set>

/// One run of random taps through the game. The functions that run frames throw when the game is to be
/// killed, or when a fault was found.
class Walk : public Counted {
public:
    /// Thrown by `Frames` when the game is to be killed.
    struct CutOff {};

    explicit Walk(std::uint64_t seed);

    Dice dice;
    Diary diary;
    Hand device;

    // --- Time ---

    void Frames(int count);
    void Wait(double seconds);
    /// The seconds that the game has run in all, over all its starts.
    double Seconds() const;

    /// Presses the pointer, moves it for this many frames, and releases it.
    void Stroke(Vector2 fromPixel, Vector2 toPixel, int frames);
    /// Sends the positions of a simulated thumb to the game. Sometimes disturbs the touch, for example by the
    /// back key.
    void Touch(const Finger::Way& way);
    void Tap(Vector2 pixel);

    Finger finger;
    int framesAPicture = 1; ///< frames that run at once during a touch; 2 or 4 simulate a slow device

    /// Raised by `Fingers` right before it taps a control.
    Event<const Object&> Tapping;
    /// Raised when `Fingers` has scrolled a list towards a control, which proves that the screen still
    /// reacts.
    Event<> ListMoved;

    // --- Starting and ending the game ---

    /// Starts the game, and returns before its first frame.
    void Launch();
    void Quit();
    void Kill();
    /// Makes the game end without any warning after this many frames, unless its end is planned already.
    void KillAfter(int frames);
    /// Ends the game soon, as if the power had failed now: the next start finds the device's files as they
    /// are at this call.
    void PullPlug();
    /// False from a call of `Quit`, `Kill` or `PullPlug` until the next start. Watches must then ignore
    /// changes of the profile.
    bool Counts() const { return _counts; }

    Event<> Launched;
    /// Raised when the device's files are as the next start should find them: right before a sudden end, or
    /// after the game has quit.
    Event<> Ending;
    /// Raised when the next start won't find the present files, because they were deleted or because the
    /// player goes on with another device.
    Event<> Wiped;

    /// Lets the player go on with another device; see ThrowAwayDevice::SwitchTo.
    void SwitchTo(const std::string& device, bool isSignedInWhenNew = true);
    /// The uid of the account on the player's other device.
    std::string AccountPutAway;
    Json PurchasesPutAway; ///< the credited purchases that the player's other device remembers

    const Keep<PaymentReports> till;

    // --- Faults ---

    /// Reports a fault, which soon ends the run. Event listeners call this, because an exception would pass
    /// through the game's own code.
    void Fail(std::string fault);
    void ThrowIfFailed() const;

    /// Lets `LogWatch` ignore most errors with these words, until `ExcuseNoLonger` is called or the game
    /// starts again.
    void Excuse(std::string words);
    void ExcuseNoLonger(const std::string& words) { _excuses.erase(words); }
    bool IsExcused(std::string_view error) const;
    /// Gives the game more time before some watches report a fault.
    void ExcuseWait(double seconds) { _excusedUntil = std::max(_excusedUntil, Seconds()) + seconds; }
    double ExcusedUntil() const { return _excusedUntil; }
    /// True if the screen hasn't changed for some seconds. `World::Step` begins no new mishaps then, because
    /// a mishap could explain the standstill.
    bool IsSuspect = false;

private:
    void Disturb();

    double _earlierSeconds = 0;
    double _excusedUntil = 0;
    std::optional<std::int64_t> _lastFrame;
    bool _counts = false;
    bool _isQuitting = false; ///< faults are still reported while the game quits
    std::string _fault;
    std::set<std::string> _excuses;
};
