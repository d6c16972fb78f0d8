#pragma once

#include "devtools/hand/Finger.h"
#include "devtools/hand/Hand.h"
#include "devtools/wander/Diary.h"
#include "devtools/wander/Till.h"

#include <set>

/// One walk through the game, as all parts of the wanderer share it: the device, the luck, the diary, and the
/// passing of frames, in any of which the game may be killed or found at fault.
class Walk : public Counted {
public:
    /// Thrown out of the frame after which the game is to be started again.
    struct CutOff {};

    explicit Walk(std::uint64_t seed);

    Dice dice;
    Diary diary;
    Hand device;

    // --- Time ---

    void Frames(int count);
    void Wait(double seconds);
    /// Of game time, over all starts.
    double Seconds() const;

    /// A finger comes down, moves for so many frames, and goes up.
    void Stroke(Vector2 fromPixel, Vector2 toPixel, int frames);
    /// As a person's does. Now and then something comes in between while it is down.
    void Touch(const Finger::Way& way);
    void Tap(Vector2 pixel);

    Finger finger;
    int framesAPicture = 1; ///< the slower the device, the more

    /// The fingers are about to tap this.
    Event<const Object&> Tapping;
    /// The fingers have scrolled a list, so the screen answers.
    Event<> ListMoved;

    // --- The game's life ---

    /// Returns before the first frame.
    void Launch();
    void Quit();
    void Kill();
    /// Whatever is going on by then.
    void KillAfter(int frames);
    /// Also in the middle of a frame, between two writes: the rest of it is as if it had never been.
    void PullPlug();
    /// False while the game is taken apart, and once the plug is pulled.
    bool Counts() const { return _counts; }

    Event<> Launched;
    /// The last moment of which the next start may know.
    Event<> Ending;
    /// The device has lost all its files.
    Event<> Wiped;

    /// The player goes on with another device. See Hand::SwitchTo.
    void SwitchTo(const std::string& device, bool isSignedInWhenNew = true);
    /// On the device that the player has put away.
    std::string AccountPutAway;
    Json PurchasesPutAway; ///< see CreditedPurchases

    const Keep<Till> till;

    // --- Faults ---

    /// For listeners, which must not throw into the game: the walk ends after this frame.
    void Fail(std::string fault);
    void ThrowIfFailed() const;

    /// An error in the log that holds these words is the world's fault, until the next start.
    void Excuse(std::string words);
    void ExcuseNoLonger(const std::string& words) { _excuses.erase(words); }
    bool IsExcused(std::string_view error) const;
    /// The world keeps the game waiting so much longer: that is no dead screen.
    void ExcuseWait(double seconds) { _excusedUntil = std::max(_excusedUntil, Seconds()) + seconds; }
    double ExcusedUntil() const { return _excusedUntil; }
    /// The screen may be dead. The world keeps still meanwhile: each mishap would excuse it, a restart hide
    /// it.
    bool IsSuspect = false;

private:
    void Disturb();

    double _earlierSeconds = 0;
    double _excusedUntil = 0;
    std::optional<std::int64_t> _lastFrame;
    bool _counts = false;
    bool _isQuitting = false; ///< books are not kept on the way out, but errors there are errors
    std::string _fault;
    std::set<std::string> _excuses;
};
