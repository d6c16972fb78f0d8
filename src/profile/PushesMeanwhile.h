#pragma once

#include <array>

struct BaseApiResponse;

/// An answer tells of the player's team as it was when the server wrote it. What was pushed about the team
/// since then is newer, and isn't undone: the answer is used without its team, and the server is asked again.
/// So it is with each family's timetable of events: an answer that was under way when the week began would
/// take the new league away. What was pushed of that is all there is.
///
///     const PushesMeanwhile pushes;
///     const auto wholePlayer = co_await Ask();
///     pushes.HaveOvertaken(*wholePlayer);
class PushesMeanwhile {
public:
    static void Hear(const BaseApiResponse& pushed);

    /// For the answer to a request that changes nothing, and so causes no pushes itself.
    bool HaveOvertaken(BaseApiResponse& answer) const;
    bool Any() const { return _heard != _heardBefore; }

    /// For the answer to any other request. The server also pushes what that request has changed, in the same
    /// moment. So only a push that is seconds newer than the answer has overtaken it.
    static bool HaveOvertakenLate(const BaseApiResponse& answer);
    static void LeaveOutTeam(BaseApiResponse& answer);
    /// Of a server that lacks what was won on this device: it may tell of the next run of a team's event, and
    /// the device's own points in the last one would go. It is asked again, too.
    static void LeaveOutTeamEvents(BaseApiResponse& answer);

private:
    static inline int _heard = 0;
    static inline std::array<int, 8> _timetablesHeard{}; ///< of each family
    int _heardBefore = _heard;
    std::array<int, 8> _timetablesBefore = _timetablesHeard;
};
