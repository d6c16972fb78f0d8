#pragma once

#include <cstdint>

/// Counts how many of the levels that were played on this device the server knows. An event ignores levels
/// that the server hears of too late, after its end. So the player's points are final when the server knew
/// all levels, and has told the points after that end.
class LevelsKnownToServer {
public:
    /// Notes that the server knows all levels of earlier runs.
    void BeginKnown() { _heard = _played; }
    void OnLevelEnd() { ++_played; }
    int Played() const { return _played; }
    /// Notes that the server has received a report that was made after `played` levels. If one of the
    /// player's events has ended since the last complete report, this asks the server for the final points.
    void NoteReport(int played);

    bool AreAll() const { return _heard == _played; }

    /// Notes an answer that was requested when the server knew all levels. `writtenAt` is the answer's time
    /// stamp.
    void NoteAnswer(std::int64_t writtenAt);
    /// True if the server, knowing all levels, has sent an answer after the event's end. Earlier answers may
    /// lack points of other players.
    bool HasFinalPointsOf(std::int64_t end) const { return AreAll() && _lastAnswerAt >= end; }
    /// True if the server knew all levels when it wrote an answer with this time stamp.
    bool WereAllKnownTo(std::int64_t writtenAt) const {
        return AreAll() && _firstAnswerAt > 0 && writtenAt >= _firstAnswerAt;
    }

private:
    int _played = 0, _heard = -1;
    std::int64_t _heardAt = 0;
    /// The time stamps of the first and the last answer that were requested when the server knew all levels;
    /// 0 if there was none.
    std::int64_t _firstAnswerAt = 0, _lastAnswerAt = 0;
};
