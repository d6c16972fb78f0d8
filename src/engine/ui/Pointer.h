#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Geometry.h"
#include "engine/time/Clock.h"

#include <optional>
#include <vector>

class Object;

/// The pointer: the mouse, or the first finger. Positions are in screen pixels, from the bottom left corner.
///
/// A frame has at most one press, release or cancellation, and that is its last event. So code that asks once
/// a frame misses no quick tap. Small movements of a pressed finger don't count until it has gone as far as a
/// drag needs.
class Pointer {
public:
    /// Reports a press of the pointer. Times are in seconds from any fixed moment.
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
    /// Cancels the present press at the beginning of the next frame.
    static void Drop();
    /// Ignores further taps at the position of the last one, for a moment. Called when a tap there would now
    /// do something else.
    static void IgnoreSecondTap();
    /// Works like IgnoreSecondTap, but gives the player time to read what has come up under the finger.
    static void IgnoreTapsOnUnread();
    /// Notes that the last tap has closed or replaced something. IgnoreTapsOnUnread then ignores taps for no
    /// longer than IgnoreSecondTap.
    static void NotePutAway();
    /// Ignores all taps for a moment, because things have moved or changed by themselves while a finger may
    /// be on its way.
    static void IgnoreTapsOnTheirWay();
    static bool Ignores(Vector2 press, double time = Clock::UnscaledTime());
    /// The position of a press that was ignored in this frame; nothing if there was none.
    static std::optional<Vector2> IgnoredPress() { return _ignoredPress; }
    /// True if the last press followed the one before so quickly that the player can't have looked at what
    /// came up in between. Ignored presses count, too.
    static bool IsHasty() { return _isHasty; }

    static Vector2 Position() { return _position; }
    /// The pointer's position before the present event; at a press, the position of that press.
    static Vector2 PositionBefore() { return _positionBefore; }
    static Vector2 PressPosition() { return _pressPosition; }
    /// The finger's distance from the point of the press, even if the movement is still too small to count.
    static float Stray() { return (_finger - _pressPosition).Length(); }
    /// The reported time of the last press, movement or release; 0 after Cancel.
    static double Time() { return _time; }
    static bool Pressed() { return _pressed; } ///< true if a press began in this frame, and wasn't ignored
    static bool Held() { return _held; }
    /// True if the pointer has moved far enough for a drag during the present or last press.
    static bool HasMoved() { return _hasMoved; }
    static bool Released() { return _released; }   ///< true if a press ended by a release in this frame
    static bool Cancelled() { return _cancelled; } ///< true if a press ended without a release in this frame
    static float WheelSteps() { return _wheel; }

    /// The interface objects that catch touches at a point of the screen, front to back.
    static std::vector<Object*> HitsAt(Vector2 position);
    static Object* FrontAt(Vector2 position);
    static bool OverInterface() { return FrontAt(_position); }
    /// True if an interface object under the pointer catches touches, and isn't on the layer
    /// LayerNotBlocking.
    static bool OverBlockingInterface();

    /// Begins a frame, and takes its first event if there is one.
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
    static inline Vector2 _finger;         ///< the finger's real position; `_position` ignores tiny movements
    static inline Vector2Int _pressScreen; ///< the screen's size when the pointer was pressed
    static inline float _reach = 0;        ///< pixels that the pressed finger may move before it drags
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
    static inline double _endedAt = 0; ///< `_time` when the last press ended
    /// The same as `_endedAt`, or the time of a later press that was ignored.
    static inline double _tappedAt = 0;
    /// Taps at the same position are ignored for this many seconds after `_tappedAt`; see Ignores.
    static inline double _pause = 0;
    static inline bool _hasPutAway = false;
    static inline double _ignoresUntil = 0;
    static inline double _ignoresAllUntil = 0;
    static inline std::optional<Vector2> _ignoredPress;
};
