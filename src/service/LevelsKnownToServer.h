#pragma once

#include <cstdint>

/// Tells whether the server knows all levels that were played on this device. The player's points in an event
/// are final when the server has sent them after the event's end, and knew all levels then.
class LevelsKnownToServer {
public:
    /// Notes that the server knows all levels played so far.
    void BeginKnown() { _heard = _played; }
    void OnLevelEnd() { ++_played; }
    int Played() const { return _played; }
    /// Notes that a report of the first `played` levels has reached the server. Ignored if more levels have
    /// ended by now, or if the server already knew all levels. Asks the server for the final points of a
    /// league, cup, contest, race or team event that has ended after the previous report.
    void NoteReport(int played);

    bool AreAll() const { return _heard == _played; }

    /// Notes an answer that was requested when the server knew all levels. `writtenAt` is the answer's time
    /// stamp.
    void NoteAnswer(std::int64_t writtenAt);
    /// True if the points that the server last sent are from after the event's end, and include all levels.
    bool HasFinalPointsOf(std::int64_t end) const { return AreAll() && _lastAnswerAt >= end; }
    /// True if the server surely knew all levels played so far when it wrote an answer with this time stamp.
    bool WereAllKnownTo(std::int64_t writtenAt) const {
        return AreAll() && _firstAnswerAt > 0 && writtenAt >= _firstAnswerAt;
    }

private:
    int _played = 0, _heard = -1;
    std::int64_t _heardAt = 0;
    /// The first and the last time stamp from `NoteAnswer`. `NoteReport` sets both to 0 when it accepts a
    /// report.
    std::int64_t _firstAnswerAt = 0, _lastAnswerAt = 0;
};
