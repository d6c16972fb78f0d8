#pragma once

#include <cstdint>

/// How many of the levels that were played on this device the server has heard of. Those of which it hears
/// after an event's end may not count for the event. So the player's points are final once the server, with
/// all levels known, has written them down after that end.
class LevelsKnownToServer {
public:
    /// Nothing is left of earlier runs that it hasn't heard.
    void BeginKnown() { _heard = _played; }
    void OnLevelEnd() { ++_played; }
    int Played() const { return _played; }
    /// It has a report of when so many had been played. If an event has ended before that, it is asked for
    /// its word.
    void NoteReport(int played);

    bool AreAll() const { return _heard == _played; }

    /// An answer that was asked for when it knew all, and whatever it writes from then on.
    void NoteAnswer(std::int64_t writtenAt);
    /// Such an answer was written after this end. Before, others may have points of which no push has told.
    bool HasFinalPointsOf(std::int64_t end) const { return AreAll() && _lastAnswerAt >= end; }
    bool WereAllKnownTo(std::int64_t writtenAt) const {
        return AreAll() && _firstAnswerAt > 0 && writtenAt >= _firstAnswerAt;
    }

private:
    int _played = 0, _heard = -1;
    std::int64_t _heardAt = 0;
    std::int64_t _firstAnswerAt = 0, _lastAnswerAt = 0; ///< by its own clock; 0 for none
};
