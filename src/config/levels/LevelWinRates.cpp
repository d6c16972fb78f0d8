/*
 * Keeps a level's win rates as curves indexed by the number of moves, and reads them in both
 * directions: from moves to a win rate, and from a wanted win rate to moves or a simplification.
 * Curves without a mouse bonus at medium difficulty stand in one list and the others in a second;
 * AddCurve keeps this split and the order by simplification, on which GetWinRate relies when it
 * falls back to the first or last curve. Trimming sets unwanted rates to 0, and GetMovesByWinRate
 * skips such entries.
 */
#include "config/levels/LevelWinRates.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "foundation/Format.h"

#include <cmath>

RECORD_FIELDS(LevelWinRateCurve, KEY("s", Simplification), KEY("c", PlayCount), KEY("ms", MouseBonus),
              KEY("dif", Difficulty).OmitDefault(), KEY("m", WinRatesByMoves));
RECORD_FIELDS(LevelWinRates, KEY("wr", Curves), KEY("wr_ms", MouseDifficultyCurves), KEY("mw", MovesSpent));
RECORD_FIELDS(LevelWinRateExternalData, KEY("level", LevelId), KEY("values", Values));
RECORD_FIELDS(LevelsWinRateExternalData, KEY("winrates", Winrates));

namespace {
using CurveList = std::vector<const LevelWinRateCurve*>;

// The pointers lead into `curves`, so they become invalid when a curve is added to that list or
// removed from it.
template <class Test>
CurveList Those(const std::vector<LevelWinRateCurve>& curves, Test fits) {
    CurveList found;
    for (const LevelWinRateCurve& curve : curves)
        if (fits(curve)) found.push_back(&curve);
    return found;
}

const LevelWinRateCurve* WithSimplification(const CurveList& curves, float simplification,
                                            const LevelWinRateCurve* otherwise = nullptr) {
    const auto found = std::ranges::find(curves, simplification, &LevelWinRateCurve::Simplification);
    return found == curves.end() ? otherwise : *found;
}

/// Finds a number of moves for each entry of `WINRATE_CURVES_STEPS`: the one whose win rate comes closest.
/// Each number is higher than the one before it.
std::vector<int> MovesOfSteps(const LevelWinRateCurve& reference) {
    const Settings& settings = *Game::Settings;
    // The last index is one less than the size. For an empty curve this is -1, so the search below
    // finds nothing.
    const int most =
        std::min(settings.MAX_MOVES_BY_LEVEL, static_cast<int>(reference.WinRatesByMoves.size()) - 1);
    std::vector<int> chosen;
    for (const float step : settings.WINRATE_CURVES_STEPS) {
        const auto distance = [&](int moves) { return std::abs(reference.GetWinRateByMoves(moves) - step); };
        // Starting after the previous choice keeps the numbers rising and distinct. Starting from
        // 1 at the least lets a `best` of 0 mean that nothing was found yet.
        const int least = std::max(settings.MIN_MOVES_BY_LEVEL, chosen.empty() ? 1 : chosen.back() + 1);
        int best = 0;
        // On a tie the smaller number of moves stays. With rates 0, 0.1, 0.3, 0.5, 0.8 and steps
        // 0.25 and 0.6, the first step takes 2 moves; the second may start only at 3 and takes 3,
        // as 0.5 is closer to 0.6 than 0.8 is. This assumes that the limits allow 1 to 4 moves.
        for (int moves = least; moves <= most; ++moves)
            if (reference.GetWinRateByMoves(moves) != 0 && (!best || distance(moves) < distance(best)))
                best = moves;
        if (best) chosen.push_back(best);
    }
    return chosen;
}

// Sets rates to 0 instead of erasing them, because an entry's index is its number of moves. Rates
// of 1 and entries after the last chosen number stay: with 2 and 3 chosen, the rates 0, 0.1, 0.3,
// 0.5, 0.8 become 0, 0, 0.3, 0.5, 0.8.
void KeepOnly(const std::vector<int>& chosen, LevelWinRateCurve& curve) {
    const int last = chosen.empty() ? 0 : chosen.back();
    int moves = 0;
    for (float& winRate : curve.WinRatesByMoves) {
        if (winRate < 1 && moves <= last && !std::ranges::count(chosen, moves)) winRate = 0;
        ++moves;
    }
}

// The curve with simplification 1 decides which moves all curves in `alike` keep, so they stay
// comparable. The choice must be complete before any curve is changed, as the reference is one of
// them. Without such a curve nothing is trimmed.
void TrimCurvesInner(LevelWinRates& all, const CurveList& alike) {
    const LevelWinRateCurve* reference = WithSimplification(alike, 1);
    if (!reference || Game::Settings->WINRATE_CURVES_STEPS.empty()) return;
    const std::vector<int> chosen = MovesOfSteps(*reference);
    for (std::vector<LevelWinRateCurve>* curves : {&all.Curves, &all.MouseDifficultyCurves})
        for (LevelWinRateCurve& curve : *curves)
            if (std::ranges::count(alike, &curve)) KeepOnly(chosen, curve);
}
} // namespace

// --- LevelWinRateCurve: one curve ---

void LevelWinRateCurve::AddMovingAverage(int averageInterval) {
    // Averages go to a new list because each one needs the old rates of its neighbours. Indexes
    // below 0 count as 0 and those past the end repeat the last rate, so the curve grows by the
    // interval: 0.2, 0.4, 0.6 with an interval of 1 becomes about 0.2, 0.4, 0.53, 0.6.
    std::vector<float> smooth;
    for (int middle = 0; middle < std::ssize(WinRatesByMoves) + averageInterval; ++middle) {
        float sum = 0;
        for (int i = -averageInterval; i <= averageInterval; ++i) sum += GetWinRateByMoves(middle + i);
        smooth.push_back(sum / static_cast<float>(2 * averageInterval + 1));
    }
    WinRatesByMoves = std::move(smooth);
}

void LevelWinRateCurve::SetCurveByExternalValues(std::vector<float> values) {
    WinRatesByMoves = std::move(values);
    PlayCount = 0;
}

// Repeats the first value so that the list's first entry stands for one move instead of none: 0.1,
// 0.3 becomes 0.1, 0.1, 0.3, and 0.3 is the rate for two moves.
void LevelWinRateCurve::SetCurveByExternalValuesShifted(std::vector<float> values) {
    if (!values.empty()) values.insert(values.begin(), values.front());
    SetCurveByExternalValues(std::move(values));
}

// More moves than the curve covers give its last rate. An empty curve or a negative number gives
// 0.
float LevelWinRateCurve::GetWinRateByMoves(int moves) const {
    if (moves < 0 || WinRatesByMoves.empty()) return 0;
    return WinRatesByMoves[std::min(static_cast<std::size_t>(moves), WinRatesByMoves.size() - 1)];
}

// Finds the moves whose rate is closest to `winRate`, and reports that rate. For rates 0, 0.1,
// 0.3, 0.5, 0.8, a wanted 0.45 and a minimum of 2, it passes 0.3 and settles on 0.5, so it returns
// 3 unless `maxMoves` is lower.
int LevelWinRateCurve::GetMovesByWinRate(float winRate, float& outWinRate, int minMoves, int maxMoves) const {
    const int count = static_cast<int>(WinRatesByMoves.size());
    if (count < minMoves) {
        outWinRate = GetWinRateByMoves(count);
        return minMoves;
    }
    const int first = count == minMoves ? 0 : minMoves;
    int best = first;
    outWinRate = 0;
    for (int moves = first; moves < count; ++moves) {
        const float each = GetWinRateByMoves(moves);
        // An `outWinRate` of 0 means that nothing was found yet, so the first positive rate is
        // taken at once. On a tie the fewer moves stay. If no rate is positive, it remains 0.
        if (each <= 0 || (outWinRate > 0 && std::abs(each - winRate) >= std::abs(outWinRate - winRate)))
            continue;
        outWinRate = each;
        best = moves;
    }
    return std::min(minMoves + best - first, maxMoves);
}

// --- LevelWinRates: all curves of a level ---

CurveList LevelWinRates::GetCurvesWithMouseAndDifficulty(int bonus, LevelCurveDifficulty difficulty,
                                                         bool needRegularIfNoMouse) const {
    const auto regular = [&] { return Those(Curves, [](const LevelWinRateCurve&) { return true; }); };
    if (bonus < 1 && difficulty == LevelCurveDifficulty::MEDIUM) return regular();

    // The nearest bonus is sought among curves of all difficulties, before the filter on
    // difficulty. The result can thus be empty although another bonus has curves of the wanted
    // difficulty.
    const auto closest =
        std::ranges::min_element(MouseDifficultyCurves, {}, [&](const LevelWinRateCurve& curve) {
            return std::abs(curve.MouseBonus - bonus);
        });
    const int nearest = closest == MouseDifficultyCurves.end() ? 0 : closest->MouseBonus;
    // If the nearest curves have no bonus, or there are none, the caller may accept any bonus of
    // this difficulty, and failing that the regular curves.
    const bool anyBonus = nearest < 1 && needRegularIfNoMouse;
    CurveList found = Those(MouseDifficultyCurves, [&](const LevelWinRateCurve& curve) {
        return curve.Difficulty == difficulty && (anyBonus || curve.MouseBonus == nearest);
    });
    if (found.empty() && anyBonus) return regular();
    std::ranges::stable_sort(found, {}, &LevelWinRateCurve::Simplification);
    return found;
}

// Needs an exact match, and doesn't look at the difficulty. The pointer is into one of the lists,
// so AddCurve can make it invalid.
LevelWinRateCurve* LevelWinRates::GetCurveWithMouseBonusAndSimplification(int mouseBonus,
                                                                          int simplification) {
    for (LevelWinRateCurve& curve : mouseBonus < 1 ? Curves : MouseDifficultyCurves)
        if (curve.Simplification == static_cast<float>(simplification) &&
            (mouseBonus < 1 || curve.MouseBonus == mouseBonus))
            return &curve;
    return nullptr;
}

float LevelWinRates::GetWinRate(float simplification, int moves, int mouseBonus,
                                LevelCurveDifficulty difficulty) const {
    const CurveList curves = GetCurvesWithMouseAndDifficulty(mouseBonus, difficulty);
    if (curves.empty()) throw std::runtime_error(Format("No WinRate with {} Simplification", simplification));
    const float below = std::floor(simplification);
    const LevelWinRateCurve* low = WithSimplification(curves, below, curves.front());
    const LevelWinRateCurve* high = WithSimplification(curves, std::ceil(simplification), curves.back());
    return std::lerp(low->GetWinRateByMoves(moves), high->GetWinRateByMoves(moves), simplification - below);
}

// Unlike GetWinRate, this accepts no substitute: it throws if the chosen curves lack this exact
// simplification.
int LevelWinRates::GetMovesByWinRate(float winRate, float& outWinRate, int simplification, int mouseBonus,
                                     int minMoves, int maxMoves, LevelCurveDifficulty difficulty) const {
    const LevelWinRateCurve* curve = WithSimplification(
        GetCurvesWithMouseAndDifficulty(mouseBonus, difficulty), static_cast<float>(simplification));
    if (!curve) throw std::runtime_error(Format("No WinRate with {} Simplification", simplification));
    return curve->GetMovesByWinRate(winRate, outWinRate, minMoves, maxMoves);
}

float LevelWinRates::GetSimplificationByMoves(float winRate, int moves, int mouseBonus,
                                              LevelCurveDifficulty difficulty, float& outWinRate) const {
    const auto rate = [&](const LevelWinRateCurve* curve) { return curve->GetWinRateByMoves(moves); };
    const LevelWinRateCurve *lower = nullptr, *upper = nullptr;
    for (const LevelWinRateCurve* curve : GetCurvesWithMouseAndDifficulty(mouseBonus, difficulty)) {
        // `lower` becomes the curve with the highest rate not above the target, and `upper` the
        // one with the lowest rate not below it. The search goes by rates, so the order of the
        // curves matters only among equal ones.
        if (rate(curve) <= winRate && (!lower || rate(curve) > rate(lower))) lower = curve;
        if (rate(curve) >= winRate && (!upper || rate(curve) < rate(upper))) upper = curve;
    }
    if (!lower && !upper)
        throw std::runtime_error(Format("No win rates for winRate: {} moves: {}", winRate, moves));
    // The target lies outside the range of all curves. The closest one is used unblended, and its
    // own rate is reported instead of the wanted one.
    if (!lower || !upper) {
        const LevelWinRateCurve* only = lower ? lower : upper;
        outWinRate = rate(only);
        return only->Simplification;
    }
    outWinRate = winRate;
    // With 0.4 at simplification 1 and 0.6 at 3, a target of 0.45 lies a quarter of the way and
    // gives 1.5. The gap is 0 when a curve hits the target exactly; both pointers then name that
    // curve, and the test avoids a division by zero.
    const float gap = rate(upper) - rate(lower);
    return std::lerp(lower->Simplification, upper->Simplification,
                     gap == 0 ? 1 : (winRate - rate(lower)) / gap);
}

// Replaces a curve with the same simplification, bonus and difficulty, so each combination added
// here stays unique. Pointers to curves taken earlier must not be used afterwards.
void LevelWinRates::AddCurve(LevelWinRateCurve curve) {
    const bool isRegular = curve.MouseBonus < 1 && curve.Difficulty == LevelCurveDifficulty::MEDIUM;
    std::vector<LevelWinRateCurve>& list = isRegular ? Curves : MouseDifficultyCurves;
    std::erase_if(list, [&](const LevelWinRateCurve& old) {
        return old.Simplification == curve.Simplification && old.MouseBonus == curve.MouseBonus &&
               old.Difficulty == curve.Difficulty;
    });
    list.push_back(std::move(curve));
    std::ranges::stable_sort(list, {}, &LevelWinRateCurve::Simplification);
}

void LevelWinRates::ClearCurves() {
    Curves.clear();
    MouseDifficultyCurves.clear();
}

// Trims each group by its own reference curve. Passing `false` stops the regular curves from
// standing in for a missing group, so they are trimmed only for bonus 0 at medium difficulty.
void LevelWinRates::TrimCurves() {
    using enum LevelCurveDifficulty;
    constexpr int MaxBonus = 3;
    for (int bonus = 0; bonus <= MaxBonus; ++bonus)
        for (const LevelCurveDifficulty difficulty : {MEDIUM, EASY, HARD})
            TrimCurvesInner(*this, GetCurvesWithMouseAndDifficulty(bonus, difficulty, false));
}

void LevelWinRates::UpdateByExternalData(int fromMouse, int toMouse, int fromSimple, int toSimple,
                                         const LevelWinRateExternalData& externalData) {
    for (int bonus = fromMouse; bonus <= toMouse; ++bonus)
        for (int simplification = fromSimple; simplification <= toSimple; ++simplification) {
            // The values are laid out bonus by bonus from 0, with `toSimple` curves each, starting
            // at simplification 1. With a `toSimple` of 5, bonus 2 and simplification 3 are at 2 *
            // 5 + 3 - 1 = 12. The layout doesn't depend on `fromMouse` or `fromSimple`.
            const auto index = static_cast<std::size_t>(bonus * toSimple + simplification - 1);
            // With simplifications from 1 up, the index only grows, so nothing after the first
            // missing entry could be found either.
            if (index >= externalData.Values.size()) return;
            LevelWinRateCurve added{.Simplification = static_cast<float>(simplification),
                                    .MouseBonus = bonus};
            // Looked up anew in each round, because AddCurve may move the curves in memory. A
            // known curve is changed in place and keeps its other fields.
            LevelWinRateCurve* known = GetCurveWithMouseBonusAndSimplification(bonus, simplification);
            (known ? *known : added).SetCurveByExternalValuesShifted(externalData.Values[index]);
            if (!known) AddCurve(std::move(added));
        }
}
