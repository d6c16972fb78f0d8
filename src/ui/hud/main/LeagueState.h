#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// All that the menu shows of the leagues, at one moment. They take over when the locations have run out.
struct LeagueState {
    struct Season {
        int Id = 0;
        std::string Type;
        std::string MinVer; ///< of the game; "" for any

        std::string Title() const;
        bool NeedsNewerGame() const;
    };

    // --- The player's league ---
    bool IsInLeague = false;
    bool IsActive = false; ///< its time isn't over
    bool IsOver() const { return IsInLeague && !IsActive; }
    std::string Type;
    int NextRound = 0;
    int Rank = 0;
    std::int64_t TimeEnd = 0;

    // --- Seasons of the schedule ---
    std::optional<Season> Open;    ///< the player may join it now
    std::optional<Season> Reached; ///< the player has finished its location
    std::optional<Season> Listed;  ///< it stands after the locations in their list
    std::optional<Season> Any;

    static LeagueState Now();
};
