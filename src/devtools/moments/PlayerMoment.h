#pragma once

#include <cstdint>
#include <functional>

class Hand;
enum class UserAdType : std::int32_t;

/// Starts the whole game on a temporary device. Each start replaces the device by a new one.
class PlayerMoment {
public:
    /// Called by `AtLevel` when the menu is at rest.
    static inline std::function<void()> WhenInMenu;

    /// Opens the menu for a player who has reached this level, but at least level 2. Returns when the menu is
    /// at rest.
    static Hand& AtLevel(int level);
    /// Starts the game for a person who wants to play from this level on.
    static void LaunchAt(int level);
    /// Makes an advert available at this point of the game, and returns the point.
    static UserAdType WithAdvert(UserAdType point);
    static void End();
};
