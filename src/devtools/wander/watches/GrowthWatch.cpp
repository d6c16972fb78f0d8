#include "devtools/wander/watches/GrowthWatch.h"

#include "foundation/Format.h"

namespace {
constexpr std::size_t RestsPerStretch = 12;
/// Each template that is used for the first time stays too, so a young walk grows for a while.
constexpr int MostRises = 12;
constexpr int LeastRise = 100;
} // namespace

void GrowthWatch::AtRest() {
    _counts.push_back(Counted::Living());
    if (_counts.size() < RestsPerStretch) return;
    const int lowest = std::ranges::min(std::exchange(_counts, {}));
    if (getenv("GROW")) fprintf(stderr, "GROW %d %d\n", _walk.diary.Taps(), lowest);
    if (lowest < std::exchange(_lastLowest, lowest) + LeastRise) _rises = 0;
    if (_rises++ == 0) _lowestBeforeRises = lowest;
    if (_rises > MostRises)
        _walk.Fail(Format("The living objects keep growing: from {} to {}", _lowestBeforeRises, lowest));
}
