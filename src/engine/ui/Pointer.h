#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Geometry.h"
#include "engine/time/Clock.h"

#include <optional>
#include <vector>

class Object;

/// The one pointer: the mouse, or the first finger. The window's loop, tests and the bot say what it does,
/// and when. Places are in screen pixels from the bottom left corner.
///
/// A frame hears all of it in order, in steps: every place on the way, then at most one press, release or
/// cancellation, which ends the frame. So whoever asks once a frame misses no quick tap, and sees the pointer
/// where it was pressed or released. A finger that trembles where it came down rests there; only when it
/// has gone as far as a drag needs, or a little further on the board, does its way begin.
class Pointer {
public:
    /// Times are seconds from anywhere: what counts is how far apart they are.
    static void Press(Vector2 position, double time);
    static void Move(Vector2 position, double time);
    static void Release(double time);
    /// Now.
    static void Press(Vector2 position) { Press(position, Clock::UnscaledTime()); }
    static void Move(Vector2 position) { Move(position, Clock::UnscaledTime()); }
    static void Release() { Release(Clock::UnscaledTime()); }
    /// The window has lost the pointer: what was pressed is let go, and nothing comes of it.
    static void Cancel();
    static void Wheel(float steps); ///< up is positive
    /// What the present press was for is done. It ends as if it were cancelled, before anything else happens.
    static void Drop();
    /// What the last tap was for is going away. Further quick ones at its place were meant for the same, and
    /// do nothing.
    static void IgnoreSecondTap();
    /// Something that nobody has read yet comes up over the last tap. Slower ones are ignored, too, unless
    /// the last one has put something away.
    static void IgnoreTapsOnUnread();
    /// The last tap has put something away, as a cross does: the player may as quickly put away what comes up
    /// next.
    static void NotePutAway();
    /// Things have moved or changed by themselves. A tap that was on its way was meant for what lay there
    /// before, and does nothing, wherever it lands.
    static void IgnoreTapsOnTheirWay();
    static bool Ignores(Vector2 press, double time = Clock::UnscaledTime());
    /// Where one was ignored in this frame.
    static std::optional<Vector2> IgnoredPress() { return _ignoredPress; }
    /// The last press, an ignored one too, followed others so quickly that the player can't have looked at
    /// what has come up in between. That ends with a pause.
    static bool IsHasty() { return _isHasty; }

    static Vector2 Position() { return _position; }
    /// Where it was before this step.
    static Vector2 PositionBefore() { return _positionBefore; }
    static Vector2 PressPosition() { return _pressPosition; }
    /// How far the finger is from there, also while it only trembles.
    static float Stray() { return (_finger - _pressPosition).Length(); }
    /// When this step happened.
    static double Time() { return _time; }
    static bool Pressed() { return _pressed; } ///< in this frame
    static bool Held() { return _held; }
    /// The present press, or else the last one, is no tap any more.
    static bool HasMoved() { return _hasMoved; }
    static bool Released() { return _released; }   ///< in this frame
    static bool Cancelled() { return _cancelled; } ///< in this frame, in place of a release
    static float WheelSteps() { return _wheel; }

    /// The interface objects that catch touches at a point, front to back.
    static std::vector<Object*> HitsAt(Vector2 position);
    static Object* FrontAt(Vector2 position);
    static bool OverInterface() { return FrontAt(_position); }
    /// Leaves out objects on the layer of those that don't block the game's input.
    static bool OverBlockingInterface();

    /// Each frame has at least one step, in which a pointer may rest.
    static void BeginFrame();
    /// False when this frame has heard all.
    static bool NextStep();
    static void Reset();

private:
    static void TakeNews();
    static void End(bool& how);

    static inline Vector2 _position;
    static inline Vector2 _positionBefore;
    static inline Vector2 _pressPosition;
    static inline Vector2 _finger;         ///< where it is whatever it may mean
    static inline Vector2Int _pressScreen; ///< its size
    static inline float _reach = 0;        ///< how far this finger may tremble
    static inline double _time = 0;
    static inline bool _pressed = false;
    static inline bool _held = false;
    static inline bool _hasMoved = false;
    static inline bool _released = false;
    static inline bool _cancelled = false;
    static inline bool _isDropped = false;
    static inline float _wheel = 0;
    static inline double _pressedAt = 0; ///< as the finger tells, the last time, also when that was ignored
    static inline bool _isHasty = false;
    static inline double _endedAt = 0;  ///< the last press, as the finger tells
    static inline double _tappedAt = 0; ///< the same, or the last one that was ignored since
    static inline double _pause = 0;    ///< a tap that follows sooner is ignored
    static inline bool _hasPutAway = false;
    static inline double _ignoresUntil = 0;
    static inline double _ignoresAllUntil = 0;
    static inline std::optional<Vector2> _ignoredPress;
};
