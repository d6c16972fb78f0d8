/*
 * Starts, adjusts and stops voices of the sound device for one component: its own clip and a list
 * of one-shot sounds, both begun through Begin. Each is kept with its volume and end time, so
 * whether it still plays is decided by the clock alone. The device gets the component's volume
 * times the sound's.
 */
#include "engine/sound/AudioSource.h"

#include "engine/time/Clock.h"

#include <algorithm>
#include <limits>

COMPONENT_FIELDS(AudioSource, KEY("clip", _clip), KEY("volume", _volume), KEY("loop", _loop));

void AudioSource::SetClip(AudioClip clip) {
    if (clip == _clip) return;
    StopClip();
    _clip = std::move(clip);
}

void AudioSource::SetVolume(float volume) {
    _volume = std::clamp(volume, 0.0f, 1.0f);
    SoundDevice::SetVolume(_own.voice, _volume);
    // At a component volume of 0.5, a shot begun with 0.4 is set to 0.2.
    for (const Sounding& shot : _oneShots) SoundDevice::SetVolume(shot.voice, _volume * shot.volume);
}

void AudioSource::Play() {
    StopClip();
    if (_clip && ActiveAndEnabled()) _own = Begin(_clip, 1, _loop);
}

void AudioSource::PlayOneShot(const AudioClip& clip, float volume) {
    ForgetEnded();
    if (clip && ActiveAndEnabled()) _oneShots.push_back(Begin(clip, volume, false));
}

void AudioSource::Stop() {
    StopClip();
    for (const Sounding& shot : _oneShots) SoundDevice::Stop(shot.voice);
    _oneShots.clear();
}

bool AudioSource::IsPlaying() const {
    const auto sounds = [](const Sounding& one) { return one.end > Clock::Time(); };
    return sounds(_own) || std::ranges::any_of(_oneShots, sounds);
}

AudioSource::Sounding AudioSource::Begin(const AudioClip& clip, float volume, bool loop) const {
    const double end = loop ? std::numeric_limits<double>::infinity() : Clock::Time() + clip.Length();
    return {SoundDevice::Play(clip, _volume * volume, loop), volume, end};
}

void AudioSource::StopClip() {
    SoundDevice::Stop(_own.voice);
    // The end becomes 0, so IsPlaying no longer counts the clip, even after a loop's infinite end.
    _own = {};
}

void AudioSource::ForgetEnded() {
    std::erase_if(_oneShots, [](const Sounding& shot) { return shot.end <= Clock::Time(); });
}
