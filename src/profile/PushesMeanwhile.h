#pragma once

#include <array>

struct BaseApiResponse;

/// Removes outdated parts from a server's answer. While a request is on its way, the server may push news
/// about the player's team or the timetables of events. The answer may be older than such a push, and must
/// not undo it.
///
///     const PushesMeanwhile pushes;
///     const auto wholePlayer = co_await Ask();
///     pushes.HaveOvertaken(*wholePlayer);
class PushesMeanwhile {
public:
    static void Hear(const BaseApiResponse& pushed);

    /// Removes the timetables and the team from the answer if newer ones were pushed after this object was
    /// made. If the team was removed, returns true, and asks the server for the player's data again. Not for
    /// requests that change the team.
    bool HaveOvertaken(BaseApiResponse& answer) const;
    bool Any() const { return _heard != _heardBefore; }

    /// True only if the answer is about the player's team, and was written more than a second before the last
    /// push about the team came. A newer answer may already contain what was pushed.
    static bool HaveOvertakenLate(const BaseApiResponse& answer);
    static void LeaveOutTeam(BaseApiResponse& answer);
    /// Removes the membership and the team's events from the answer, and asks the server for the player's
    /// data again. Called while the server may lack levels that were won on this device.
    static void LeaveOutTeamEvents(BaseApiResponse& answer);

private:
    static inline int _heard = 0;
    /// How many timetables the server has pushed for each family of events.
    static inline std::array<int, 8> _timetablesHeard{};
    int _heardBefore = _heard;
    std::array<int, 8> _timetablesBefore = _timetablesHeard;
};
