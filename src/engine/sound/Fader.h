#pragma once

/// How loud each of the mixer's channels is. A jump of the volume would be heard as a click, and the mixer's
/// own fades go in steps; this one moves sample by sample, and is through within 50 ms.
class Fader {
public:
    /// For a channel that is free and about to play; after the effects that make its sound.
    static void Begin(int channel, float from, float volume);
    static void MoveTo(int channel, float volume);
    /// Fades out, then frees the channel.
    static void End(int channel);

    /// Returns when nothing is heard any more: whoever calls it is about to hold or close the device.
    static void SilenceAll();
    static void RaiseAll();
};
