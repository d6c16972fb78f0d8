#pragma once

#include <cstdint>
#include <functional>

class Hand;
enum class UserAdType : std::int32_t;

/// What the moments of windows begin with: the whole game in its menu, on a device that is thrown away with
/// the next moment or at the program's end.
class PlayerMoment {
public:
    /// For measurements: called when the menu stands, before the moment itself begins.
    static inline std::function<void()> WhenInMenu;

    /// As a player who has reached this level, 2 or more. No tutorial runs, and no window comes by itself.
    static Hand& AtLevel(int level);
    /// The same for a person to play on: it begins with the preloader, and everything comes as usual.
    static void LaunchAt(int level);
    /// An advert is ready at this point, which is given back.
    static UserAdType WithAdvert(UserAdType point);
    static void End();
};
