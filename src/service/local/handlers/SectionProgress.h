#pragma once

#include "net/records/BaseApiResponse.h"

class WinRateSectionData;

/// Finds the section that the player is in, and resets the counters of attempts at the start of a section. A
/// section is a run of levels, or of rounds in a league, with a planned number of attempts.
class SectionProgress {
public:
    explicit SectionProgress(BaseApiResponse& profile);

    /// The player's league. Null if the player isn't in one.
    ServerLeague* League() const { return _profile.GetLeagues().LeagueData.Get(); }
    /// Returns the number of the league's next round. The first round has the number 1. Only for a player who
    /// is in a league.
    int Round() const { return League()->RoundCorrected() + 1; }
    /// Returns the section of the next level. Null if no section contains that level.
    const WinRateSectionData* Section() const;

    /// Resets the counters of levels and attempts if the next level is the first of its section. With the
    /// setting `AddAttempts`, planned attempts that the player hasn't needed are added to the new section's
    /// plan.
    void CheckMinAttempts();
    void Report(ServerLevelData& answer) const;

private:
    bool IsAtSectionStart() const;
    void CarryOverAttempts();

    BaseApiResponse& _profile;
    ServerLevelData& _progress;
};
