#pragma once

#include "net/records/BaseApiResponse.h"

class WinRateSectionData;

/// Where a player stands among the win-rate sections: by their level, or in a league by its round.
class SectionProgress {
public:
    explicit SectionProgress(BaseApiResponse& profile);

    /// Null outside a league.
    ServerLeague* League() const { return _profile.GetLeagues().LeagueData.Get(); }
    /// The round that is to be played; in a league only.
    int Round() const { return League()->RoundCorrected() + 1; }
    /// That of the level to be played; null if none covers it.
    const WinRateSectionData* Section() const;

    /// When the level to be played is the first of its section, the counters begin anew. Who needed fewer
    /// attempts than the last section asked for may owe them to this one.
    void CheckMinAttempts();
    void Report(ServerLevelData& answer) const;

private:
    bool IsAtSectionStart() const;
    void CarryOverAttempts();

    BaseApiResponse& _profile;
    ServerLevelData& _progress;
};
