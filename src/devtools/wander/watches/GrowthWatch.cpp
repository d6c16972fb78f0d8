#include "devtools/wander/watches/GrowthWatch.h"

#include "engine/data/Template.h"
#include "engine/scene/Scene.h"
#include "foundation/Format.h"

namespace {
constexpr int RestsPerCount = 8;
constexpr std::size_t CountsPerLowest = 3;
constexpr std::size_t MostRises = 7;
constexpr int LeastRise = 30;
} // namespace

void GrowthWatch::AtRest() {
    if (++_rests % RestsPerCount != 0) return;
    Template::ForgetAll(); // each that was ever used stays, and would hide a slow leak
    Scene::Sweep();
    _counts.push_back(Counted::Living());
    if (_counts.size() < CountsPerLowest) return;

    const int lowest = std::ranges::min(std::exchange(_counts, {}));
    if (!_rising.empty() && lowest < _rising.back() + LeastRise) _rising.clear();
    _rising.push_back(lowest);
    if (_rising.size() > MostRises)
        _walk.Fail(Format("The living objects keep growing: from {} to {}", _rising.front(), lowest));
}
