/*
 * Prepares one attempt at a level. StartLevel looks up the level and hands it to a LevelStarter,
 * which marks the attempt as begun, settles the moves and the simplification, and fills the
 * response. The choices are saved in the profile's level data, so a retry can reuse the same
 * number of moves, while a win or a change of level clears them. BeginAttempt must come first,
 * because later steps read the difficulty it stores, and Report comes after the steps whose
 * results it copies.
 */
#include "config/PlayerTraits.h"
#include "config/Settings.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "config/levels/WinRateSections.h"
#include "net/operations/LevelOperations.h"
#include "profile/UserState.h"
#include "service/local/LocalHandler.h"
#include "service/local/handlers/SectionProgress.h"

// Decides how hard an attempt at a level is. The level's section, a run of levels, says which share of
// attempts the player should win. This share is adapted to the player. The level's win-rate curves then turn
// the share into a number of moves and a degree of simplification.

namespace {
// Serves one request. The level must not be null, because the methods use it unchecked; StartLevel
// makes sure of that.
class LevelStarter {
    using Request = LevelStartOperation::Request;
    using Response = LevelStartOperation::Response;

public:
    LevelStarter(LocalCall& call, const Request& request, Response& response, Keep<LevelData> level)
        : _call(call)
        , _request(request)
        , _response(response)
        , _level(std::move(level)) {}

    void Start() {
        BeginAttempt();
        // On higher levels the three try-again fields of the response are not filled in here.
        if (_request.Level <= _settings.BUY_MOVES_TURN_OFF_AD_LEVEL) CheckTryAgainAdverts();
        if (_sections.League() ? _settings.NoSectionsLeague : _settings.NoSections) {
            UseOwnMoves();
        } else {
            UseSection();
            // Counts only after UseSection, so the target rests on the earlier attempts: with 2
            // behind the player, it is worked out from 2, and then 3 is stored.
            if (IsCounted())
                ++(IsHard() ? _progress.HardAttemptsCountInSection : _progress.EasyAttemptsCountInSection);
        }
        CheckEvents();
        Report();
        _call.TryChangeState();
    }

private:
    bool IsHard() const { return _prob && _prob->Hard; }
    bool IsCounted() const { return !(_prob && _prob->Bonus) && !_level->IsTutorLevel(); }
    // Needs LastDifficulty to hold a value, which BeginAttempt ensures.
    LevelCurveDifficulty Difficulty() const { return LevelCurveDifficulty{*_progress.LastDifficulty}; }

    void BeginAttempt() {
        // Moves saved for level 20 must not be used on level 21. If no level was noted, the saved
        // moves are taken to belong to the requested one.
        if (_progress.MovesLevelId.value_or(_request.Level) != _request.Level) {
            _progress.Moves.reset();
            _progress.LastDifficulty.reset();
            _progress.Simplification.reset();
        }
        _progress.MovesLevelId = _request.Level;
        // The first difficulty stays in force until it is cleared, because the saved moves were
        // chosen on its curve. A retry that asks for another one does not change it.
        if (!_progress.LastDifficulty) _progress.LastDifficulty = static_cast<int>(_request.CurveDifficulty);
        _progress.Started = true;
        // UseStartBoost compares this time with the end of an endless booster, to see whether it
        // was still running when the level began.
        _progress.TimeStarted = GameTime::Now();
        ++_progress.TryCount;
    }

    /// Turns off the adverts that bring more moves if the level is at least BUY_MOVES_SET_MAX_AD_LEVEL, and
    /// the game has noted neither a purchase of moves nor a refusal to buy any.
    void CheckTryAgainAdverts() {
        constexpr const char* NeedAdOff = "try_again_bought_need_ad_off";
        int bought = PlayerTraits::Of(_call.profile).triesBought;
        // Unless BUY_MOVES_TURN_OFF_AD_COUNT is 0, the count stored here keeps this branch from
        // running again at the next start.
        if (bought == 0 && _request.Level >= _settings.BUY_MOVES_SET_MAX_AD_LEVEL) {
            bought = _settings.BUY_MOVES_TURN_OFF_AD_COUNT;
            _call.SetSetting(PlayerTraits::TRIES_BOUGHT, bought);
            _call.SetSetting(NeedAdOff, true);
        }
        _response.TryAgainBoughtTimes = bought;
        _response.TryAgainNeedAdOff = _call.profile.Setting(NeedAdOff).Flag();
        _response.TryAgainBoughtStopCheckingLevel = _call.Setting("try_again_bought_stop_checking_level");
    }

    // Takes the level's number of moves as it is, with no target and no simplification. The win
    // rate is still noted, for LevelEnder to compare with the result.
    void UseOwnMoves() {
        if (_level->HasWinRateCurve())
            _response.OutWinRate = _progress.OutWinRate =
                _level->WinRates.GetWinRate(1, _level->Move, 0, Difficulty());
        _progress.Moves = _level->Move;
        _progress.Simplification.reset();
    }

    void UseSection() {
        const WinRateSectionData* section = _sections.Section();
        // Without a curve, a share of wins can't be turned into moves. The saved values are
        // cleared, so the answer carries neither moves nor a simplification.
        if (!section || !_level->HasWinRateCurve()) {
            _progress.Moves.reset();
            _progress.Simplification.reset();
            return;
        }
        const PlayerTraits player = PlayerTraits::Of(_call.profile);
        const WinRateSectionData::Target target = section->GetTarget(player, WayInSection(), IsHard());
        if (IsCounted()) ReportSection(*section, target);
        // A need of 1 makes FinalTargets leave out the player's factors. ReportSection has still
        // sent the section's own target.
        const float need = _level->IsTutorLevel() || CheckForceMaxWinrate() ? 1 : target.WinRate();
        _response.NeedWinRate = need;
        const auto [plain, boosted] = FinalTargets(player, need);
        ChooseMoves(plain, boosted);
    }

    // Hard and easy levels have separate counters, so attempts at a hard level don't move the
    // player along in the easy ones.
    WinRateSectionData::Way WayInSection() const {
        if (IsHard())
            return {_progress.HardLevelIdInSection, _progress.HardAttemptsCountInSection,
                    _progress.HardAddMinAttemptsInSection};
        return {_progress.EasyLevelIdInSection, _progress.EasyAttemptsCountInSection,
                _progress.EasyAddMinAttemptsInSection};
    }

    /// True if the player has joined the running Café Pass, but has no points yet. The level is then made
    /// easier.
    bool CheckForceMaxWinrate() const {
        const ServerPasses& passes = _call.profile.GetPasses();
        const ServerPassData* pass = passes.Cafe.Get();
        return pass && pass->Id && !pass->Ended() && passes.IsActiveInSchedule(*pass->Id) &&
               pass->TotalCount == 0;
    }

    /// Returns the share of attempts that the player should win, without and with the chosen start boosters.
    std::pair<float, float> FinalTargets(const PlayerTraits& player, float need) {
        BaseApiResponse& profile = _call.profile;
        _progress.CheckTimeToResetLevelsWinCount(profile);
        const float iq = profile.GetUserStateData().EffectiveIqWinRateKoef();
        const float koef = _progress.GetWinRateKoef(profile);
        // The higher of two lower limits, one from the level and one from the player's progress. A
        // level without LevelProb data gives 0 for the first.
        const float floor = std::max(_prob ? _prob->GetMinWinRate(player, _response.LevelProbsMinWinrate) : 0,
                                     _progress.GetMinWinRate(profile));
        const float ceiling = _level->IsTutorLevel() ? 1 : _progress.GetMaxWinRate(profile);
        LogMessage(Format("maxWinRate = {}", ceiling));

        // With a need of 0.5, an iq of 1.1 and a koef of 0.9 the product is 0.495. A floor of 0.6
        // raises it to 0.6, and a ceiling of 0.4 cuts it to 0.4. The ceiling is applied last, so
        // it wins if the floor is higher.
        const float plain = std::min(ceiling, std::max(floor, need > 0.99f ? 1 : iq * need * koef));
        // Boosters raise the share only as far as the same ceiling: 0.75 with 0.1 added gives 0.8
        // if the ceiling is 0.8.
        const int boosts = static_cast<int>(_request.Boosts.size());
        const float boosted =
            boosts ? std::min(ceiling, plain + _settings.AddWinRateByBoostsCount(boosts)) : plain;
        _response.IqWinRateKoef = iq;
        _response.WinRateKoef = koef;
        _response.MaxWinRateByLevels = ceiling;
        _response.NeedWinRateMultKoef = boosted;
        return {plain, boosted};
    }

    // New moves are chosen from the plain share, and the simplification from the boosted one.
    // Chosen boosters therefore leave the number of moves alone and act through the
    // simplification.
    void ChooseMoves(float plain, float boosted) {
        const LevelWinRates& curves = _level->WinRates;
        const int bonus = _request.MouseBonus;
        int moves = _progress.Moves.value_or(0);
        float outWinRate = 0, simplification = 1;
        // A retry keeps its saved moves, but its simplification is worked out again, since the
        // target and the boosters may differ this time. The call also writes outWinRate, which the
        // next check reads.
        if (moves != 0)
            simplification = curves.GetSimplificationByMoves(boosted, moves, bonus, Difficulty(), outWinRate);
        if (outWinRate == 0) { // no number of moves is saved, or the saved one has no win rate
            moves = curves.GetMovesByWinRate(plain, outWinRate, 1, bonus, _settings.MIN_MOVES_BY_LEVEL,
                                             _settings.MAX_MOVES_BY_LEVEL, Difficulty());
            // Writes outWinRate again, so that it fits the boosted share and the moves just found.
            simplification = curves.GetSimplificationByMoves(boosted, moves, bonus, Difficulty(), outWinRate);
        }
        _response.OutWinRate = std::min(outWinRate, _level->MaxWinRateByDifficulty());
        // A tutorial level is played with its own moves, whatever the curves gave, and the saved
        // win rates and simplification are left as they were.
        if (_level->IsTutorLevel()) {
            _progress.Moves = _level->Move;
            return;
        }
        // UseSection has put NeedWinRate into the response before calling this, so it can be read
        // without a check. LevelEnder later compares the saved OutWinRate with the result.
        _progress.NeedWinRate = *_response.NeedWinRate;
        _progress.OutWinRate = *_response.OutWinRate;
        _progress.Moves = moves;
        _progress.Simplification = simplification;
    }

    /// Notes the win bonus with which the level begins: a win scores that many points in the mouse race.
    void CheckEvents() {
        Maybe<ServerMouseRaceData>& race = _call.profile.GetRaces().Mouse;
        if (!race) return;
        // Noted now because LevelEnder lets the bonus grow before it passes the win to the events:
        // a bonus of 2 at the start may be 3 by then, and the race still holds 2.
        race->DropCount = _call.profile.GetWinBonus().Progress;
        _response.GetRaces().Mouse = race;
    }

    void ReportSection(const WinRateSectionData& section, const WinRateSectionData::Target& target) {
        _response.SectionId = section.Id;
        if (_sections.League()) _response.LeagueRound = _sections.Round();
        _response.MinTry = target.minTry;
        _response.MaxTry = target.maxTry;
        _response.LevelsLeft = target.levelsLeft;
        _response.Attempts = target.attempts;
        _response.AddAttempts = target.addAttempts;
        _response.MinWinRate = target.minWinRate;
        _response.MaxWinRate = target.maxWinRate;
        _response.LevelSectionsMinWinrate = target.minLog;
        _response.LevelSectionsMaxWinrate = target.maxLog;
    }

    void Report() {
        ServerLevelData& answer = _response.GetLevelData();
        answer.Level = _level->Clone();
        answer.Moves = _progress.Moves;
        answer.LastDifficulty = _progress.LastDifficulty;
        answer.Simplification = _progress.Simplification;
        answer.TryCount = _progress.TryCount;
        answer.TryAgainSeenCount = _progress.TryAgainSeenCount;
        answer.TimeStarted = _progress.TimeStarted;
        _sections.Report(answer);

        // The tutorial is tested first, so a level that is both a tutorial and a bonus level gets
        // 2. An ordinary level gets 1.
        _response.Type = _level->IsTutorLevel() ? 2 : _level->IsBonusLevel() ? 3 : 1;
        _response.LevelsWinInCurrentSession = _progress.LevelsWinInCurrentSession;
        _response.ResultLevelDifficulty = UserState::LocalDifficultyToServer(Difficulty());
        _response.rs = 1;
        _response.chs = _level->Hash.value_or("");
        _response.lvl_ver = _level->Version;
    }

    LocalCall& _call;
    const Request& _request;
    Response& _response;
    const Keep<LevelData> _level;
    // Built from _request, as _progress and _sections are from _call, so those references must
    // stay declared above.
    const LevelProb* const _prob = StaticData::Find(&StaticData::LevelProbs, _request.Level);
    const Settings& _settings = *Game::Settings;
    ServerLevelData& _progress = _call.profile.GetLevelData();
    SectionProgress _sections{_call.profile};
};

void StartLevel(LocalCall& call, const LevelStartOperation::Request& request,
                LevelStartOperation::Response& response) {
    Keep<LevelData> level = Game::Static->Levels->Get(request.Level);
    // Leaves before a LevelStarter exists, so an unknown level counts no attempt and doesn't touch
    // the saved moves.
    if (!level) return call.Error(Format("Unknown level {}", request.Level));
    LevelStarter(call, request, response, std::move(level)).Start();
}

const bool KNOWN = LocalHandler::Know({Handle<LevelStartOperation, StartLevel>()});
} // namespace
