#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/SoundDevice.h"

#include <vector>

/// Plays sounds; it has no place in space. One clip of its own, perhaps in a loop, and any number of
/// one-shots that mix. IsPlaying goes by the clips' lengths in scaled time, so it is the same without a sound
/// device. The source falls silent when it is disabled or destroyed.
class AudioSource : public Component {
    COMPONENT(AudioSource, Component)
public:
    const AudioClip& Clip() const { return _clip; }
    void SetClip(AudioClip clip); ///< another clip ends the one that plays
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; } ///< from the next Play on

    /// From 0 to 1, also for the one-shots.
    float Volume() const { return _volume; }
    void SetVolume(float volume);

    void Play(); ///< the clip, from its beginning
    void PlayOneShot(const AudioClip& clip, float volume = 1);
    void Stop(); ///< the clip and every one-shot
    bool IsPlaying() const;

    void OnDisabled() override { Stop(); }
    void OnApplicationPause(bool paused) override { SoundDevice::Pause(paused); }

private:
    struct Sounding {
        SoundDevice::Voice voice;
        float volume;
        double end; ///< scaled time
    };
    Sounding Begin(const AudioClip& clip, float volume, bool loop) const;
    void StopClip();
    void ForgetEnded();

    AudioClip _clip;
    float _volume = 1;
    bool _loop = false;
    Sounding _own{};
    std::vector<Sounding> _oneShots;
};
