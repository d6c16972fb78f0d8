#pragma once

#include <array>

struct BaseApiResponse;

/// Removes outdated parts from a server's answer. While a request is on its way, the server may push news
/// about the player's team or the timetables of events. An answer that was written before such a push must
/// not undo it: an answer from before the week's beginning, for example, would remove the new league. If the
/// team's part was removed, the server is asked for the player's data again.
///
///     const PushesMeanwhile pushes;
///     const auto wholePlayer = co_await Ask();
///     pushes.HaveOvertaken(*wholePlayer);
class PushesMeanwhile {
public:
    static void Hear(const BaseApiResponse& pushed);

    /// Removes the timetables and the team from the answer if newer ones were pushed after this object was
    /// made. True if the team was removed. Only for requests that change nothing on the server, because a
    /// change causes pushes itself.
    bool HaveOvertaken(BaseApiResponse& answer) const;
    bool Any() const { return _heard != _heardBefore; }

    /// True if the answer is about the player's team, and the last push about the team is more than a second
    /// newer. A push of about the same age doesn't count: it may tell of the change that the request itself
    /// has made.
    static bool HaveOvertakenLate(const BaseApiResponse& answer);
    static void LeaveOutTeam(BaseApiResponse& answer);
    /// Removes the membership and the team's events from the answer, and asks the server for the player's
    /// data again. Called while the server may lack levels that were won on this device: the answer may begin
    /// the next run of a team's event, and the device would lose its points of the last run.
    static void LeaveOutTeamEvents(BaseApiResponse& answer);

private:
    static inline int _heard = 0;
    /// The number of pushed timetables, by the number of the family of events.
    static inline std::array<int, 8> _timetablesHeard{};
    int _heardBefore = _heard;
    std::array<int, 8> _timetablesBefore = _timetablesHeard;
};
