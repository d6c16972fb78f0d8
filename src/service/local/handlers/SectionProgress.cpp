/*
 * Tracks the attempts that the player makes in a section, and can carry unneeded ones over into
 * the next. The section is found by the league's round if the player is in a league, otherwise by
 * the level. CheckMinAttempts changes the profile directly through `_progress`, and Report copies
 * the resulting counters into an answer.
 */
#include "service/local/handlers/SectionProgress.h"

#include "config/PlayerTraits.h"
#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/levels/WinRateSections.h"
#include "core/Game.h"

namespace {
const WinRateSectionsData& Sections() {
    return *Game::Static->WinRateSections;
}
} // namespace

SectionProgress::SectionProgress(BaseApiResponse& profile)
    : _profile(profile)
    , _progress(profile.GetLevelData()) {}

const WinRateSectionData* SectionProgress::Section() const {
    return League() ? Sections().GetSectionByLeague(Round())
                    : Sections().GetSectionByLevel(_progress.LevelId);
}

bool SectionProgress::IsAtSectionStart() const {
    const WinRateSectionData* section = Section();
    if (!section) return false;
    return League() ? section->LeagueRound == Sections().WrapLeagueRound(Round())
                    : section->StartLevel == _progress.LevelId;
}

// With `AddAttempts`, this should run once on reaching a section: a second call there would find
// the counts at 0 and add the finished section's plan again.
void SectionProgress::CheckMinAttempts() {
    if (!IsAtSectionStart()) return;
    if (Game::Settings->AddAttempts)
        CarryOverAttempts();
    else
        _progress.EasyAddMinAttemptsInSection = _progress.HardAddMinAttemptsInSection = 0;
    // These are reset only now because CarryOverAttempts still reads the counts of the finished
    // section.
    _progress.EasyAttemptsCountInSection = _progress.HardAttemptsCountInSection = 0;
    _progress.EasyLevelIdInSection = _progress.HardLevelIdInSection = 0;
}

void SectionProgress::CarryOverAttempts() {
    const WinRateSectionData* finished = League() ? Sections().GetSectionByLeague(League()->Round.value_or(0))
                                                  : Sections().GetSectionByLevel(_progress.LevelId - 1);
    if (!finished) return;
    PlayerTraits player = PlayerTraits::Of(_profile);
    std::string unused;
    // With 2 owed, a plan of 10 and 7 made, 5 are carried over. With 15 made, the sum is -3 and
    // becomes 0.
    const auto carry = [&](int& owed, int made, bool hard) {
        owed = std::max(0, owed + finished->GetMinTry(player, hard, unused) - made);
    };
    // The hard levels come first because `player` may be changed below for the easy ones.
    carry(_progress.HardAddMinAttemptsInSection, _progress.HardAttemptsCountInSection, true);
    // For the easy levels, a refusal to buy moves counts even if the player has bought some before.
    if (player.stoppedChecking) player.triesBought = -1;
    carry(_progress.EasyAddMinAttemptsInSection, _progress.EasyAttemptsCountInSection, false);
}

void SectionProgress::Report(ServerLevelData& answer) const {
    using Data = ServerLevelData;
    for (const auto counter : {&Data::EasyLevelIdInSection, &Data::HardLevelIdInSection,
                               &Data::EasyAttemptsCountInSection, &Data::HardAttemptsCountInSection,
                               &Data::EasyAddMinAttemptsInSection, &Data::HardAddMinAttemptsInSection})
        answer.*counter = _progress.*counter;
}
