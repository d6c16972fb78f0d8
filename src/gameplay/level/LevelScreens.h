#pragma once

#include "core/ChipTypeForward.h"
#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"

#include <optional>

class LocationTutorData;
class Object;
class PlayfieldView;

/// What a running level asks of the interface around its board. Places are those of the world.
class LevelScreens {
public:
    /// No window stays open or waits when a level begins.
    static inline ScreenCall<void()> ClearWindows;
    /// The bars of a level come in the place of the menu's.
    static inline ScreenCall<void()> ShowBars;
    static inline ScreenCall<bool()> IsBannerLoaded;
    /// The player stops aiming a booster, and the settings roll up.
    static inline ScreenCall<void()> CloseControls;
    /// "3, 2, 1" before a bonus level.
    static inline ScreenCall<Promise<>()> ShowCountdown;

    // --- Goals and moves ---

    /// A chip of this kind was counted there. True if it flies to its goal from now on.
    static inline ScreenCall<bool(ChipType kind, Vector3 place)> FlyToGoal;
    static inline ScreenCall<std::optional<Vector3>(ChipType kind)> GoalPosition;
    /// Where the cloths of finished sections are put.
    static inline ScreenCall<Object*()> ClothTarget;
    static inline ScreenCall<Vector3()> MovesPosition;

    // --- The finale ---

    static inline ScreenCall<Promise<>()> HideCook;
    /// Stays until what it gives is destroyed.
    static inline ScreenCall<Object*(Callback<> onTap)> ShowTapToContinue;
    /// The moves that are left fly into the bar of the café pass, if one is running.
    static inline ScreenCall<Promise<>(int movesLeft)> ShowPassProgress;

    // --- Lessons ---

    static inline ScreenCall<void(bool blocked)> BlockClicks;
    /// Resolved when the player has done what the step asks for.
    static inline ScreenCall<Promise<>(PlayfieldView*, const LocationTutorData& step)> ShowLesson;
    /// The player is choosing between two saved games.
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
