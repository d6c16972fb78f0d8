/*
 * Emits particles and draws them without updating their motion from frame to frame. Play records a
 * run with its own seed. Draw turns the time since the last drawing into births, discards expired
 * ones and computes each particle anew from its age and its random numbers. A run must outlast its
 * last particle, because Draw returns at once when no runs are left.
 */
#include "engine/draw/ParticleSystem.h"

#include "engine/draw/DrawList.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"

#include <cmath>
#include <limits>

COMPONENT_FIELDS(ParticleSystem, FIELD(duration), FIELD(loop), FIELD(playAtOnce), FIELD(trail), FIELD(burst),
                 FIELD(rate), FIELD(lifetime), FIELD(area), FIELD(speed), FIELD(direction), FIELD(spread),
                 FIELD(gravity), FIELD(drag), FIELD(startSize), FIELD(sizeOverLife), FIELD(rotation),
                 FIELD(spin), FIELD(fadeIn), FIELD(fadeOut), FIELD(picture), FIELD(colors));

namespace {
constexpr double Never = std::numeric_limits<double>::infinity();
constexpr std::size_t MostAtOnce = 2000;

std::uint32_t lastSeed = 0;
const bool KNOWN = RegisterReset([] { lastSeed = 0; });

/// Random numbers for one particle. They depend only on its number and the run's seed, so they are the same
/// in every frame.
class Draws {
public:
    // Seed and number fill separate halves of the 64 bits and the factor is odd, so no two pairs
    // begin with the same state.
    Draws(std::uint32_t seed, std::uint32_t number)
        : _state((std::uint64_t{seed} << 32 | number) * 0x9e3779b97f4a7c15u + 1) {}
    // Each call moves the state on, so a draw inserted in DrawParticle changes those after it. The
    // top 24 bits fit a float exactly, which keeps the result below 1.
    float Share() {
        _state ^= _state >> 30;
        _state *= 0xbf58476d1ce4e5b9u;
        _state ^= _state >> 27;
        return static_cast<float>(_state >> 40) / static_cast<float>(1 << 24);
    }
    float Between(Vector2 range) { return range.x + (range.y - range.x) * Share(); }

private:
    std::uint64_t _state;
};
} // namespace

double ParticleSystem::EmissionEnd(const Run& run) const {
    return loop ? run.stop : std::min(run.stop, run.start + duration);
}

void ParticleSystem::DropEnded() {
    const double now = Clock::Time();
    // A loop that wasn't stopped ends at infinity, so it stays.
    std::erase_if(_runs, [&](const Run& run) { return EmissionEnd(run) + lifetime.y < now; });
}

void ParticleSystem::Play() {
    if (Emitting()) return;
    DropEnded();
    if (_runs.empty()) _births.clear();
    // The nanosecond puts the start itself inside the first interval: floor(-1e-9 * rate) + 1 is
    // 0, while an interval from exactly 0 would begin with particle 1.
    _runs.push_back({Clock::Time(), Never, Clock::Time() - 1e-9, ++lastSeed});
}

void ParticleSystem::Stop() {
    // The earlier time wins, so a second Stop doesn't prolong a run.
    for (Run& run : _runs) run.stop = std::min(run.stop, Clock::Time());
}

void ParticleSystem::Clear() {
    _runs.clear();
    _births.clear();
}

bool ParticleSystem::Emitting() const {
    return !_runs.empty() && Clock::Time() < EmissionEnd(_runs.back());
}

bool ParticleSystem::Playing() const {
    if (_runs.empty()) return false;
    const double end = EmissionEnd(_runs.back());
    return Clock::Time() < end || (Clock::Time() < end + lifetime.y && (burst > 0 || rate > 0));
}

void ParticleSystem::OnEnabled() {
    if (playAtOnce) Play();
}

void ParticleSystem::OnDisabled() {
    Clear();
}

void ParticleSystem::CopyState(const Component& original) {
    const auto& other = static_cast<const ParticleSystem&>(original);
    _runs = other._runs;
    _births = other._births;
}

void ParticleSystem::CollectBirths(Run& run, const Affine& place) {
    // After a time without drawing, only particles that may still be alive are added.
    const double from = std::max(run.drawnUntil, Clock::Time() - lifetime.y);
    const double to = std::min(Clock::Time(), EmissionEnd(run));
    run.drawnUntil = Clock::Time();
    const double round = std::max(duration, 0.01f);
    const auto add = [&](std::uint32_t number, double time) {
        // Births beyond the limit are lost, not delayed, since `drawnUntil` has already moved on.
        if (_births.size() < MostAtOnce) _births.push_back({number, run.seed, time, place});
    };
    if (burst > 0)
        for (double k = std::max(0.0, std::floor((from - run.start) / round) + 1);
             run.start + k * round <= to; ++k) {
            // The top bit keeps these numbers apart from those of `rate`, which would otherwise
            // repeat the same random values.
            for (int i = 0; i < burst; ++i)
                add(static_cast<std::uint32_t>(k * burst + i) | 1u << 31, run.start + k * round);
            if (!loop) break;
        }
    // Takes the births after `from` up to `to`, so that none is added twice. With a rate of 10 and
    // an interval from 0.25 to 0.48 s, k is 3 and 4; the next call begins with 5.
    if (rate > 0)
        for (double k = std::max(0.0, std::floor((from - run.start) * rate) + 1); run.start + k / rate <= to;
             ++k)
            add(static_cast<std::uint32_t>(k), run.start + k / rate);
}

void ParticleSystem::Draw(DrawList& list) {
    DropEnded();
    if (_runs.empty() || !picture) return;
    const Affine place = Owner()->ToWorld();
    for (Run& run : _runs) CollectBirths(run, place);
    std::erase_if(_births, [&](const Birth& birth) { return birth.time + lifetime.y <= Clock::Time(); });
    for (const Birth& birth : _births) DrawParticle(list, birth, trail ? birth.place : place);
}

void ParticleSystem::DrawParticle(DrawList& list, const Birth& birth, const Affine& place) const {
    const auto age = static_cast<float>(Clock::Time() - birth.time);
    Draws draws(birth.seed, birth.number);
    const float life = draws.Between(lifetime);
    // Births are kept for the longest lifetime, but this particle's own may be shorter. The test
    // also rules out dividing by a life of 0.
    if (!(age < life)) return;
    const float share = age / life;
    // The root spreads the starts evenly over the ellipse; without it they would crowd in the
    // middle.
    const float around = draws.Share() * 6.2831853f, out = std::sqrt(draws.Share());
    const float way = (direction + (draws.Share() - 0.5f) * spread) * 0.0174532925f;
    const Vector2 start(std::cos(around) * out * area.x, std::sin(around) * out * area.y);
    // The integral of exp(-drag * t) over the age. With a drag of 2 and a speed of 3, a particle
    // approaches 1.5 units. Gravity isn't slowed.
    const float slowed = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
    const Vector2 moved = Vector2(std::cos(way), std::sin(way)) * (draws.Between(speed) * slowed);
    const Vector2 at = start + moved + gravity * (age * age / 2);
    const float size = draws.Between(startSize) * (sizeOverLife.Keys().empty() ? 1 : sizeOverLife.At(share));
    const float turn = draws.Between(rotation) + draws.Between(spin) * age;

    Color tint = color;
    if (!colors.empty())
        tint = tint *
               colors[std::min(static_cast<std::size_t>(draws.Share() * colors.size()), colors.size() - 1)];
    // With a `fadeOut` of 0.3, a particle at 0.85 of its life has half its opacity.
    if (fadeIn > 0) tint.a *= std::min(1.f, share / fadeIn);
    if (fadeOut > 0) tint.a *= std::min(1.f, (1 - share) / fadeOut);

    // The longer side gets `size`: 200 x 100 pixels at 0.3 become 0.3 x 0.15 units.
    const Vector2 whole = picture.Size() * (size / std::max(picture.Size().x, picture.Size().y));
    list.SetPlace(place * Affine::Place(at, turn, {1, 1}));
    Brush brush = material.ToBrush(tint);
    brush.passing = true;
    list.Draw(picture, {-whole.x / 2, -whole.y / 2, whole.x, whole.y}, brush);
}
