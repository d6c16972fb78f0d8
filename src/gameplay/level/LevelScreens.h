#pragma once

#include "core/ChipTypeForward.h"
#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"

#include <optional>

class LocationTutorData;
class Object;
class PlayfieldView;

/// Calls to the interface around the board of a running level. All positions are in world coordinates.
class LevelScreens {
public:
    /// Closes all windows. Called when a level begins.
    static inline ScreenCall<void()> ClearWindows;
    /// Shows the panels of a level in place of those of the menu.
    static inline ScreenCall<void()> ShowBars;
    static inline ScreenCall<bool()> IsBannerLoaded;
    /// Ends the aiming of a booster, and closes the settings panel.
    static inline ScreenCall<void()> CloseControls;
    /// Counts "3, 2, 1" before a bonus level begins.
    static inline ScreenCall<Promise<>()> ShowCountdown;

    // --- Goals and moves ---

    /// Lets the icon of a collected chip fly from `place` to the goal for this kind of chip. False if no icon
    /// flies.
    static inline ScreenCall<bool(ChipType kind, Vector3 place)> FlyToGoal;
    static inline ScreenCall<std::optional<Vector3>(ChipType kind)> GoalPosition;
    /// The object to which the table cloth of a completed section flies.
    static inline ScreenCall<Object*()> ClothTarget;
    static inline ScreenCall<Vector3()> MovesPosition;

    // --- The finale ---

    static inline ScreenCall<Promise<>()> HideCook;
    /// Shows "tap to continue", and calls `onTap` when the player taps. The text stays until the caller
    /// destroys the returned object.
    static inline ScreenCall<Object*(Callback<> onTap)> ShowTapToContinue;
    /// Lets the remaining moves fly into the progress bar of the café pass, if the pass still counts them.
    static inline ScreenCall<Promise<>(int movesLeft)> ShowPassProgress;

    // --- Lessons ---

    static inline ScreenCall<void(bool blocked)> BlockClicks;
    /// Shows one step of a lesson. Resolved when the step's screen closes.
    static inline ScreenCall<Promise<>(PlayfieldView*, const LocationTutorData& step)> ShowLesson;
    /// True while a window asks the player which saved game to keep.
    static inline ScreenCall<bool()> IsProgressChoiceOpen;
};

/// The window out of which the bombs of a winning streak rise at the start of a level.
class BonusOverlay {
public:
    static inline ScreenCall<void()> Open;
    /// Resolved when the glow has appeared.
    static inline ScreenCall<Promise<>()> GlowStart;
    static inline ScreenCall<void()> GlowPulse;
    static inline ScreenCall<Vector3()> SpawnPosition;
    static inline ScreenCall<Promise<>()> PlayExplosion;
    static inline ScreenCall<void()> GlowEnd;
    static inline ScreenCall<void()> ForceClose;
};
