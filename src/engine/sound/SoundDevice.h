#pragma once

#include <cstdint>

class AudioClip;

/// The loudspeaker. Only the game in its window opens it; closed, or on a machine without sound, every call
/// does nothing, so that tests and bots pay nothing. Nothing can be asked of it: what plays, and for how
/// long, is known from the clips' lengths.
///
/// Effects are decoded on a thread of their own when they are prepared or first heard, then kept; a Tune
/// while it sounds. Whatever is stopped, silenced or made louder glides there (Fader), and the more effects
/// sound, the softer another one begins.
///
/// When it is unplugged or restarted, what goes round goes on as soon as another one is found, which each new
/// sound looks for.
class SoundDevice {
public:
    using Voice = std::uint32_t; ///< one sounding clip; 0 is none

    /// False, with a warning, when the machine has no sound.
    static bool Open();
    static void Close();

    /// Decodes an effect that will be wanted soon, so that it isn't late the first time.
    static void Prepare(const AudioClip& clip);
    static Voice Play(const AudioClip& clip, float volume, bool loop);
    static void SetVolume(Voice voice, float volume);
    static void Stop(Voice voice);
    /// Holds everything that sounds while the player is elsewhere.
    static void Pause(bool paused);
};
