#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Geometry.h"
#include "engine/time/Clock.h"

#include <optional>
#include <vector>

class Object;

/// The pointer: the mouse, or the first finger. The window's loop, tests and the simulated players of
/// `devtools` report its events, with their times. Positions are in screen pixels, from the bottom left
/// corner.
///
/// A frame gets the events one by one, in their order: each position of the pressed pointer, and at most one
/// press, release or cancellation, which ends the frame. So code that asks once a frame misses no quick tap,
/// and finds the pointer where it was pressed or released. Small movements of a pressed finger don't count
/// until it has gone as far as a drag needs, or a little further on the board.
class Pointer {
public:
    /// Reports a press of the pointer. Times are in seconds, and may count from any moment, because only
    /// their differences matter.
    static void Press(Vector2 position, double time);
    static void Move(Vector2 position, double time);
    static void Release(double time);
    /// Reports an event that happens right now.
    static void Press(Vector2 position) { Press(position, Clock::UnscaledTime()); }
    static void Move(Vector2 position) { Move(position, Clock::UnscaledTime()); }
    static void Release() { Release(Clock::UnscaledTime()); }
    /// Reports that the window has lost the pointer: the press ends, and must have no effect.
    static void Cancel();
    static void Wheel(float steps); ///< reports the mouse wheel; up is positive
    /// Ends the present press, because it has done what it was for. The next frame begins with its
    /// cancellation, before any other event.
    static void Drop();
    /// Ignores further quick taps at the position of the last one. Called when the tapped control goes away
    /// or changes, because the player meant that control, and not what is there now.
    static void IgnoreSecondTap();
    /// Ignores further taps at the position of the last one, even slower ones, because something comes up
    /// there that the player hasn't read yet. After NotePutAway, only quick taps are ignored.
    static void IgnoreTapsOnUnread();
    /// Notes that the last tap has closed something, as a window's cross does. The player may then close what
    /// comes up next just as quickly.
    static void NotePutAway();
    /// Ignores all taps for a moment, wherever they land, because things have moved or changed by themselves:
    /// the finger was on its way to what lay there before.
    static void IgnoreTapsOnTheirWay();
    static bool Ignores(Vector2 press, double time = Clock::UnscaledTime());
    /// The position of a press that was ignored in this frame; nothing if there was none.
    static std::optional<Vector2> IgnoredPress() { return _ignoredPress; }
    /// True if the last press, even if it was ignored, came so soon after the one before that the player
    /// can't have looked at what has come up in between. Stays true until the player pauses between two
    /// presses.
    static bool IsHasty() { return _isHasty; }

    static Vector2 Position() { return _position; }
    /// The pointer's position before the present event.
    static Vector2 PositionBefore() { return _positionBefore; }
    static Vector2 PressPosition() { return _pressPosition; }
    /// The finger's distance from the point of the press, even if the movement is still too small to count.
    static float Stray() { return (_finger - _pressPosition).Length(); }
    /// The time of the present event.
    static double Time() { return _time; }
    static bool Pressed() { return _pressed; } ///< true if the pointer was pressed in this frame
    static bool Held() { return _held; }
    /// True if the pointer has moved too far for a tap during the present press, or else during the last one.
    static bool HasMoved() { return _hasMoved; }
    static bool Released() { return _released; }   ///< true if the pointer was released in this frame
    static bool Cancelled() { return _cancelled; } ///< true if a press ended without a release in this frame
    static float WheelSteps() { return _wheel; }

    /// The interface objects that catch touches at a point of the screen, front to back.
    static std::vector<Object*> HitsAt(Vector2 position);
    static Object* FrontAt(Vector2 position);
    static bool OverInterface() { return FrontAt(_position); }
    /// True if an interface object lies under the pointer. Objects on the layer LayerNotBlocking don't count.
    static bool OverBlockingInterface();

    /// Begins a frame with its first event. Each frame has at least one step, in which the pointer may do
    /// nothing.
    static void BeginFrame();
    /// Goes on to the next event. False if this frame gets no more.
    static bool NextStep();
    static void Reset();

private:
    static void TakeNews();
    static void End(bool& how);

    static inline Vector2 _position;
    static inline Vector2 _positionBefore;
    static inline Vector2 _pressPosition;
    static inline Vector2 _finger; ///< the finger's real position, with movements that are too small to count
    static inline Vector2Int _pressScreen; ///< the screen's size when the pointer was pressed
    static inline float _reach = 0;        ///< how far the pressed finger may move before that counts
    static inline double _time = 0;
    static inline bool _pressed = false;
    static inline bool _held = false;
    static inline bool _hasMoved = false;
    static inline bool _released = false;
    static inline bool _cancelled = false;
    static inline bool _isDropped = false;
    static inline float _wheel = 0;
    static inline double _pressedAt = 0; ///< the time of the last press, even if it was ignored
    static inline bool _isHasty = false;
    static inline double _endedAt = 0; ///< the time at which the last press ended
    /// The time of the last end of a press, or of a later press that was ignored.
    static inline double _tappedAt = 0;
    static inline double _pause = 0; ///< a tap that follows `_tappedAt` within these seconds is ignored
    static inline bool _hasPutAway = false;
    static inline double _ignoresUntil = 0;
    static inline double _ignoresAllUntil = 0;
    static inline std::optional<Vector2> _ignoredPress;
};
