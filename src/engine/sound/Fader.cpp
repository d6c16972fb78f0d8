#include "engine/sound/Fader.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>

namespace {
constexpr int MostChannels = 64;
/// Change of the volume per sample: from full volume to silence in 25 ms.
constexpr float Step = 1 / (0.025f * 44100);
/// The time from the beginning of a fade-out until the channel is freed. It is longer than the fade-out,
/// because an audio buffer can be late.
constexpr int EndMilliseconds = 100;

/// The volume of a channel. The main thread sets `target`, and the mixer's thread moves `now` towards it.
struct Level {
    std::atomic<float> target = 0, now = 0;
};
std::array<Level, MostChannels> levels;
std::atomic<bool> isSilenced = false;

void Apply(int channel, void* stream, int bytes, void*) {
    Level& level = levels[static_cast<std::size_t>(channel)];
    const float target = isSilenced ? 0 : level.target.load();
    float now = level.now;
    if (now == 1 && target == 1) return;
    auto* const samples = static_cast<Sint16*>(stream);
    for (std::size_t i = 0; i + 1 < bytes / sizeof(Sint16); i += 2) {
        now += std::clamp(target - now, -Step, Step);
        for (Sint16* sample : {samples + i, samples + i + 1})
            *sample = static_cast<Sint16>(std::lrint(static_cast<float>(*sample) * now));
    }
    level.now = now;
}
} // namespace

void Fader::Begin(int channel, float from, float volume) {
    Level& level = levels[static_cast<std::size_t>(channel)];
    level.now = from;
    level.target = volume;
    Mix_Volume(channel, MIX_MAX_VOLUME);
    Mix_RegisterEffect(channel, &Apply, nullptr, nullptr);
}

void Fader::MoveTo(int channel, float volume) {
    levels[static_cast<std::size_t>(channel)].target = std::clamp(volume, 0.0f, 1.0f);
}

void Fader::End(int channel) {
    MoveTo(channel, 0);
    // A silent channel needn't fade out, so it is freed at once.
    if (levels[static_cast<std::size_t>(channel)].now == 0)
        Mix_HaltChannel(channel);
    else
        Mix_ExpireChannel(channel, EndMilliseconds);
}

void Fader::SilenceAll() {
    isSilenced = true;
    if (Mix_Playing(-1) > 0 && Mix_Paused(-1) == 0) SDL_Delay(EndMilliseconds / 2);
}

void Fader::RaiseAll() {
    isSilenced = false;
}
