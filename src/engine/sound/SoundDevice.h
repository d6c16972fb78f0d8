#pragma once

#include <cstdint>

class AudioClip;

/// Plays sounds on the loudspeaker. The program opens it only if it has a window. While it is closed, or on a
/// machine without sound, all functions can still be called, but nothing is heard. So tests and bots needn't
/// care. What is playing can't be asked here: `AudioSource` computes it from the clips' lengths.
///
/// Effects are decoded on a thread of their own when they are prepared or first played, and then kept in
/// memory while there is room. A `MusicTrack` is decoded while it plays. Stops and changes of the volume are
/// faded (see `Fader`). The more effects are playing, the softer the next one begins.
///
/// If the sound device is unplugged or restarted, loops go on as soon as another device is found. `Play`
/// looks for one, at most every 3 seconds.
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
