/*
 * Settles one finished attempt. EndLevel builds a LevelEnder, whose End takes the winning or the
 * losing path, then updates the win-rate record and the advert counters and copies the changed
 * parts of the profile into the response. The steps work directly on the profile through
 * references, so a later step sees what an earlier one changed, and their order matters. The saved
 * Started flag is set when a level starts and cleared here, which keeps a stored result from being
 * counted twice after a restart.
 */
#include "config/Settings.h"
#include "config/items/Items.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "config/levels/WinRateSections.h"
#include "engine/core/Random.h"
#include "gameplay/level/GameStats.h"
#include "service/local/handlers/EventsAtLevelEnd.h"
#include "service/local/handlers/OfferMerge.h"
#include "service/local/handlers/SectionProgress.h"
#include "service/local/handlers/StoredOffer.h"

// Decides what the player gets or loses at the end of an attempt, and counts the attempt for the difficulty
// of later ones.

namespace {
// Made for a single request and used once: a second End would pay the reward and count the attempt
// again. It keeps references to the call, the request and the response, so it must not outlive
// them.
class LevelEnder {
    using Request = LevelEndOperation::Request;
    using Response = LevelEndOperation::Response;

public:
    LevelEnder(LocalCall& call, const Request& request, Response& response)
        : _call(call)
        , _request(request)
        , _response(response) {}

    void End() {
        IsWin() ? Win() : Lose();
        // Win may already have moved the player to the next level, so this goes by the level in
        // the request. It also needs OutWinRate, which CloseLevel leaves alone.
        UpdateWinRates();
        // From here on, EndLevel ignores the same result if it comes again after a restart.
        _progress.Started = false;
        _response.GetLivesInfo() = _profile.GetLivesInfo();
        ServerUserAdvertSavedData& adverts = _profile.GetUserAdvertsData();
        adverts.BuyMovesWatched = adverts.BuyMovesWatched.value_or(0) + _request.AdsWatched;
        _response.GetUserAdvertsData() = adverts;
        CountForNoAdsOffer();
        _call.TryChangeState();
    }

private:
    bool IsWin() const { return _request.Result == static_cast<int>(GameResult::WIN); }
    bool IsTutorial() const { return _prob && _prob->IsTutor; }
    /// False for a bonus level, which counts neither in a section nor in EventsAtLevelEnd.
    bool Counts() const { return !(_prob && _prob->Bonus); }
    // A league puts the bonus at stake on any level. Elsewhere LevelId decides, so GrowWinBonus
    // must run before Advance: with a threshold of 10, a win on level 9 would otherwise be judged
    // as level 10.
    bool IsWinBonusAtStake() const {
        return _sections.League() || (!_request.IsBonus && _progress.LevelId >= _settings.MOUSE_BONUS_LEVEL);
    }
    /// The factor by which the win counts in some events and offers, higher after a hard level. Coins aren't
    /// multiplied by it.
    int Points() const {
        // An X of 0 counts as 1, and so does a missing multiplier or one below 1. An X of 2 with a
        // multiplier of 3 gives 6.
        return (_request.X == 0 ? 1 : _request.X) * std::max(1, _request.Multiplier.value_or(1));
    }

    void Win() {
        Pay();
        const bool bonusBecameFull = GrowWinBonus();
        Advance();
        if (!_settings.NoSections) {
            CountInSection();
            AgeWinBonus(bonusBecameFull);
        }
        CloseLevel();
        if (Counts()) {
            CollectForOffers();
            _events.OnWin(Points());
        }
        // Filled after the steps above, so that it reports the progress as the win has left it.
        ServerLevelData& answer = _response.GetLevelData();
        answer.LevelId = _progress.LevelId;
        answer.LevelPlayed = _progress.LevelPlayed;
        _sections.Report(answer);
    }

    void Pay() {
        const Items& items = *Game::Static->Items;
        if (!_sections.League() && !_request.IsBonus)
            _call.AddItem(items.Star(), _settings.LevelStarsReward, true);
        std::vector<ItemCount> rewards = _request.AdditionalReward;
        rewards.emplace(rewards.begin(), items.Money1(), _request.Money);
        _call.DropItems(rewards);
    }

    /// Adds the win to the player's win bonus. True if that has filled the bonus.
    bool GrowWinBonus() {
        // A bonus that was already full gives false, because true makes AgeWinBonus draw a new
        // lifetime. Otherwise each win would renew a full bonus instead of ageing it.
        if (_winBonus.IsMax() || !IsWinBonusAtStake()) return false;
        _winBonus.Add();
        _response.GetWinBonus() = _winBonus;
        return _winBonus.IsMax();
    }

    void Advance() {
        _progress.LevelPlayed = _progress.LevelPlayedCorrected() + 1;
        ServerLeague* league = _sections.League();
        if (!league) {
            // Only a win on the player's current level moves them on: at level 12, winning level
            // 12 leads to 13, while winning level 5 leaves them at 12.
            if (_progress.LevelId == _request.Level) ++_progress.LevelId;
            return;
        }
        if (IsTutorial()) _call.SetSetting(Format("tutor_lvl_{}", _request.Level), 1);
        // Once the league is over a win adds no scores, but the player still goes on to the next
        // level.
        if (!_events.IsOver(*league)) league->AddScores(Points());
        league->SetNextLevel();
        _response.GetLeagues().LeagueData = *league;
    }

    void CountInSection() {
        if (Counts() && !IsTutorial()) {
            const bool hard = _prob && _prob->Hard;
            // The conditional yields the counter itself, not a copy, so ++ changes the stored
            // value. LevelStarter counts an attempt when it begins, so the increment of the
            // attempts below is the second one.
            ++(hard ? _progress.HardLevelIdInSection : _progress.EasyLevelIdInSection);
            // If the player had run out of moves before the win, the win counts as two attempts.
            if (_request.WasTryAgainSeen)
                _response.Attempts =
                    ++(hard ? _progress.HardAttemptsCountInSection : _progress.EasyAttemptsCountInSection);
        }
        _sections.CheckMinAttempts();
    }

    // The win that fills the bonus sets its lifetime and uses up none of it. While the bonus stays
    // full, each later win takes one tick, except on a bonus level.
    void AgeWinBonus(bool becameFull) {
        if (!becameFull) {
            if (_request.IsBonus || !_winBonus.IsMax()) return;
            _winBonus.TimeToLiveTick();
        } else if (const WinRateSectionData* section = _sections.Section()) {
            const bool isPayer = _profile.GetUserBank().IsPayer();
            const int levels =
                Random::Whole(section->GetMouseBonusMin(isPayer), section->GetMouseBonusMax(isPayer) + 1);
            _winBonus.SetTimeToLive(levels);
            _response.MouseBonusNewTtlPayer = isPayer;
            _response.MouseBonusNewTtl = levels;
        }
        _response.GetWinBonus() = _winBonus;
    }

    // Forgets the moves, difficulty and simplification, so that LevelStarter chooses them anew for
    // the next level. A loss keeps them, and a retry can use the same number of moves.
    void CloseLevel() {
        _progress.WinLevelTime = 0;
        _progress.TryCount = _progress.TryAgainSeenCount = 0;
        _progress.Moves = _progress.LastDifficulty = _progress.MovesLevelId = std::nullopt;
        _progress.Simplification.reset();
        _progress.OnLevelWin(_profile);
        _call.SetSetting("try_again_ad_time", 0);
        _call.SetSetting("try_again_seen", 0);
    }

    void CollectForOffers() {
        for (const auto& [offerId, count] : _request.CollectedForOffer) {
            StoredOffer<ServerOfferCollect> offer(_call, offerId);
            if (!offer) continue;
            offer->Count = offer->Count.value_or(0) + count * Points();
            offer.SaveOfferToResponse();
        }
        // Comes after the loop, so that what this win collected is already in the counts.
        OfferMerge::PayStepsOfEndedOffers(_call);
    }

    void Lose() {
        // Losing the first level costs neither a life nor the win bonus, but the loss is still
        // noted below.
        if (_request.Level != 1) {
            TakeLife();
            if (_sections.League() || (IsWinBonusAtStake() && !IsTutorial() && !_winBonus.IsEmpty())) {
                _winBonus.ResetBonus();
                _response.GetWinBonus() = _winBonus;
            }
        }
        _progress.TryAgainSeenCount = _request.TryAgainSeen;
        _progress.OnLevelLose();
        if (Counts()) _events.OnLoss();
    }

    void TakeLife() {
        // The time of play decides, not the present, since a stored result may be settled later.
        // The count of endless lives is itself a time: if it is 600, a loss at 500 costs nothing
        // and a loss at 600 takes a life.
        const std::int64_t when = _request.PlayedAt();
        const ServerItems& items = _profile.GetItems();
        if (when >= items.GetCount(Game::Static->Items->EternalLives()))
            _profile.GetLivesInfo().Remove(items, 1, when);
    }

    /// Notes the difference between the attempt's result and the chance of winning it.
    void UpdateWinRates() {
        const Keep<LevelData> level = Game::Static->Levels->Get(_request.Level);
        if (!level || level->IsBonusLevel() || IsTutorial()) return;
        // Each inner list holds attempts up to and including a win. The last list is the one still
        // open.
        std::vector<std::vector<float>>& levels = _progress.DeltaWinRates.Make();
        if (levels.empty()) levels.emplace_back();
        // With a chance of 0.7, a win adds -0.3 and a loss adds 0.7, so a sum above 0 means fewer
        // wins than expected.
        levels.back().push_back(_progress.OutWinRate - (IsWin() ? 1.f : 0.f));
        if (IsWin()) levels.emplace_back();
        // Keeps the newest lists: with 6 lists and a setting of 4, the 2 oldest go. The empty list
        // opened by a win counts as one of the 4. The clamp keeps the erase inside the vector when
        // the setting is negative or exceeds the number of lists.
        const auto kept =
            std::clamp<std::ptrdiff_t>(_call.Setting("levels_for_win_rate"), 0, std::ssize(levels));
        levels.erase(levels.begin(), levels.end() - kept);
        _response.GetLevelData().DeltaWinRates = levels;
    }

    void CountForNoAdsOffer() {
        const auto* stored = _profile.GetRemote().GetOfferByType("noads");
        if (!stored) return;
        StoredOffer<ServerOfferNoAds> offer(_call, stored->first);
        if (!offer || !offer->Enabled()) return;
        // Wins and losses both count. With a LevelsPerShow of 3 the stored count runs 1, 2, 0 and
        // then starts again.
        offer->LevelsCount = offer->LevelsCount.value_or(0) + 1;
        if (offer->LevelsPerShow && offer->LevelsCount >= offer->LevelsPerShow) offer->LevelsCount = 0;
        offer.SaveOfferToResponse();
    }

    LocalCall& _call;
    const Request& _request;
    Response& _response;
    // Members are initialised in the order of declaration, so _call and _request must stay above
    // the members built from them, and _profile above those that use it.
    BaseApiResponse& _profile = _call.profile;
    const LevelProb* const _prob = StaticData::Find(&StaticData::LevelProbs, _request.Level);
    const Settings& _settings = *Game::Settings;
    ServerLevelData& _progress = _profile.GetLevelData();
    ServerWinBonus& _winBonus = _profile.GetWinBonus();
    SectionProgress _sections{_profile};
    EventsAtLevelEnd _events{_profile, _request, _response};
};

void EndLevel(LocalCall& call, const LevelEndOperation::Request& request,
              LevelEndOperation::Response& response) {
    // The program may have ended after this level was counted, and before its stored request was deleted.
    if (request.Action == LevelEndOperation::AfterRestart && !call.profile.GetLevelData().Started) return;
    LevelEnder(call, request, response).End();
}

const bool KNOWN = LocalHandler::Know({Handle<LevelEndOperation, EndLevel>()});
} // namespace
