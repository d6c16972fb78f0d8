#pragma once

/// Sets the volume of the mixer's channels. Changes it gradually, from sample to sample: a sudden change
/// would be heard as a click.
class Fader {
public:
    /// Fades a free channel from one volume to another as soon as it plays. Must be called after the
    /// channel's other effects were registered.
    static void Begin(int channel, float from, float volume);
    static void MoveTo(int channel, float volume);
    /// Fades a channel out, then frees it.
    static void End(int channel);

    /// Fades all channels out, and returns when nothing is heard any more. Called before the mixer is paused
    /// or closed.
    static void SilenceAll();
    static void RaiseAll();
};
