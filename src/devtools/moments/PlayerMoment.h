#pragma once

/// What the moments of windows begin with: the whole game in its menu, in a throw-away folder.
class PlayerMoment {
public:
    /// As a player who has reached this level. No tutorial runs, and no window comes by itself.
    static void AtLevel(int level);
};
