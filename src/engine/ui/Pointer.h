#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Geometry.h"

#include <vector>

class Object;

/// The one pointer: the mouse, or the first finger. The window's loop, tests and the bot say what it does;
/// each frame begins with its news. Places are in screen pixels from the bottom left corner.
///
/// Press and release always fall into different frames, so that nobody misses a quick tap.
class Pointer {
public:
    static void Press(Vector2 position);
    static void Move(Vector2 position);
    static void Release();
    static void Wheel(float steps); ///< up is positive
    /// What the last tap was for is going away. A second quick one at its place was meant for the same, and
    /// does nothing.
    static void IgnoreSecondTap();
    static bool Ignores(Vector2 press);

    static Vector2 Position() { return _position; }
    static Vector2 PressPosition() { return _pressPosition; }
    static bool Pressed() { return _pressed; } ///< in this frame
    static bool Held() { return _held; }
    static bool Released() { return _released; } ///< in this frame
    static float WheelSteps() { return _wheel; }

    /// The interface objects that catch touches at a point, front to back.
    static std::vector<Object*> HitsAt(Vector2 position);
    static Object* FrontAt(Vector2 position);
    static bool OverInterface() { return FrontAt(_position); }
    /// Leaves out objects on the layer of those that don't block the game's input.
    static bool OverBlockingInterface();

    static void BeginFrame();
    static void Reset();

private:
    static inline Vector2 _position;
    static inline Vector2 _pressPosition;
    static inline bool _pressed = false;
    static inline bool _held = false;
    static inline bool _released = false;
    static inline float _wheel = 0;
    static inline double _ignoresUntil = 0;
};
