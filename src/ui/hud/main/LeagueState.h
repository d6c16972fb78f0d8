#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// A snapshot of the player's league and of the seasons in the server's schedule.
struct LeagueState {
    struct Season {
        int Id = 0;
        std::string Type;
        std::string MinVer; ///< oldest version of the game that can join; "" for any version

        std::string Title() const;
        bool NeedsNewerGame() const;
    };

    // --- The player's league ---
    bool IsInLeague = false;
    bool IsActive = false; ///< the league's time isn't over yet
    bool IsOver() const { return IsInLeague && !IsActive; }
    std::string Type;
    int NextRound = 0;
    int Rank = 0;
    std::int64_t TimeEnd = 0;

    // --- Seasons from the server's schedule ---
    std::optional<Season> Open;    ///< a running season; empty until the player's location is finished
    std::optional<Season> Reached; ///< a running season for the player's location, which must be finished
    std::optional<Season> Listed;  ///< a running season, even if the player's location isn't finished
    std::optional<Season> Any;

    static LeagueState Now();
};
