#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/SoundDevice.h"

#include <vector>

/// Plays sounds: one clip of its own, perhaps in a loop, and one-shot sounds at the same time. `IsPlaying` is
/// computed from the clips' lengths in scaled time, so it gives the same result without a sound device.
class AudioSource : public Component {
    COMPONENT(AudioSource, Component)
public:
    const AudioClip& Clip() const { return _clip; }
    void SetClip(AudioClip clip); ///< stops the present clip if the new one differs
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; } ///< takes effect with the next Play

    /// A factor for the volume of the clip and of the one-shot sounds, from 0 to 1.
    float Volume() const { return _volume; }
    void SetVolume(float volume);

    void Play(); ///< restarts the clip if it is playing
    void PlayOneShot(const AudioClip& clip, float volume = 1);
    void Stop(); ///< stops the clip and all one-shot sounds
    bool IsPlaying() const;

    void OnDisabled() override { Stop(); }
    void OnApplicationPause(bool paused) override { SoundDevice::Pause(paused); }

private:
    struct Sounding {
        SoundDevice::Voice voice;
        float volume;
        double end; ///< in seconds of scaled time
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
