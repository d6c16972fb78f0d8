#pragma once

#include <cstdint>

/// Tells whether the server knows all levels that were played on this device. An event ignores levels that
/// the server hears of after the event's end. So the player's points are final when the server knew all
/// levels, and has answered after that end.
class LevelsKnownToServer {
public:
    /// Notes that the server knows all levels of earlier runs.
    void BeginKnown() { _heard = _played; }
    void OnLevelEnd() { ++_played; }
    int Played() const { return _played; }
    /// Notes a report that the server got after `played` levels. Ignored if more levels have ended since
    /// then, or if the server already knew all levels. If an event has ended since the last report that
    /// wasn't ignored, this also asks the server for the final points.
    void NoteReport(int played);

    bool AreAll() const { return _heard == _played; }

    /// Notes an answer that was requested when the server knew all levels. `writtenAt` is the answer's time
    /// stamp.
    void NoteAnswer(std::int64_t writtenAt);
    /// True if the server has answered after the event's end, and knew all levels then.
    bool HasFinalPointsOf(std::int64_t end) const { return AreAll() && _lastAnswerAt >= end; }
    /// True if the server knew all levels when it wrote an answer with this time stamp.
    bool WereAllKnownTo(std::int64_t writtenAt) const {
        return AreAll() && _firstAnswerAt > 0 && writtenAt >= _firstAnswerAt;
    }

private:
    int _played = 0, _heard = -1;
    std::int64_t _heardAt = 0;
    /// The time stamps of the first and the last answer that were requested since the server has known all
    /// levels; 0 if there was none.
    std::int64_t _firstAnswerAt = 0, _lastAnswerAt = 0;
};
