#pragma once

#include <cstdint>

class AudioClip;

/// Plays sounds on the loudspeaker. While no sound device is open, all functions can still be called, but
/// nothing is heard. Only `AudioSource` can tell what is playing.
///
/// Effects are decoded on a thread of their own when they are prepared or first played, and then kept in
/// memory while there is room. The more effects are playing, the softer the next one begins.
///
/// If the sound device is unplugged, loops go on as soon as another device is found. `Play` looks for one.
class SoundDevice {
public:
    using Voice = std::uint32_t; ///< identifies a clip that is playing; 0 is none

    /// Opens the sound device. Returns false if there is none, and logs a warning the first time.
    static bool Open();
    static void Close();

    /// Decodes an effect in advance, so that it isn't late when it is first played.
    static void Prepare(const AudioClip& clip);
    static Voice Play(const AudioClip& clip, float volume, bool loop);
    static void SetVolume(Voice voice, float volume);
    static void Stop(Voice voice);
    /// Pauses all sounds when the player leaves the program, and resumes them when the player comes back.
    static void Pause(bool paused);
};
