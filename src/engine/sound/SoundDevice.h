#pragma once

#include <cstdint>

class AudioClip;

/// Plays sounds on the loudspeaker. While no sound device is open, all functions can still be called, but
/// nothing is heard.
///
/// Effects are decoded on a thread of their own when they are prepared or first played, and then kept in
/// memory while there is room.
///
/// If the sound device is unplugged, loops begin again as soon as a device is found. `Play` looks for one.
class SoundDevice {
public:
    using Voice = std::uint32_t; ///< identifies a clip that is playing; 0 is none

    /// Opens the sound device. Returns false if that fails.
    static bool Open();
    static void Close();

    /// Decodes an effect in advance, so that it isn't late when it is first played.
    static void Prepare(const AudioClip& clip);
    static Voice Play(const AudioClip& clip, float volume, bool loop);
    static void SetVolume(Voice voice, float volume);
    static void Stop(Voice voice);
    /// Pauses all sounds, or resumes them.
    static void Pause(bool paused);
};
