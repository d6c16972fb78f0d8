#pragma once

#include <cstdint>
#include <functional>

class Hand;
enum class UserAdType : std::int32_t;

/// Prepares moments that show a window: starts the whole game on a temporary device, and leads the player
/// into the menu. The device is deleted at the next moment or at the program's end.
class PlayerMoment {
public:
    /// Called when the menu is ready, before the moment opens its window. Benchmarks begin to measure there.
    static inline std::function<void()> WhenInMenu;

    /// Opens the menu for a player who has reached this level, but at least level 2. No tutorial runs, and no
    /// window opens by itself.
    static Hand& AtLevel(int level);
    /// Starts the game for a person who wants to play from this level on. The preloader, tutorials and
    /// windows come as usual.
    static void LaunchAt(int level);
    /// Makes an advert available at this point of the game, and returns the point.
    static UserAdType WithAdvert(UserAdType point);
    static void End();
};
