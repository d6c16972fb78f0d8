#pragma once

#include <string>

/// Plays music, which is decoded while it plays. The file must have the mixer's sample rate, and be stereo.
/// The file of a looping tune holds two parts of the same length. `Play` begins with each of them in turn, so
/// that not every level begins with the same bars.
class MusicTrack {
public:
    /// The number of mixer channels that only tunes use, beginning with channel 0. One isn't enough, because
    /// a tune still fades out while the next one begins.
    static constexpr int Channels = 4;

    /// Starts a tune, and returns the mixer channel in which it plays; -1 if it can't be played.
    static int Play(const std::string& file, float volume, bool loops);
};
