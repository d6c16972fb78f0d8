#pragma once

#include <string>

/// Music, which is decoded while it sounds: as a whole, a minute of it would take 10 MB. The file has the
/// mixer's own form, stereo at its rate. The file of a looping tune holds two rounds of the same length, and
/// each Play begins with the other one, so that not every level opens with the same bars.
class Tune {
public:
    /// So many of the mixer's channels are kept free for tunes: the first ones. More than one is needed, as
    /// the last tune still fades out while the next begins.
    static constexpr int Channels = 4;

    /// The channel that it sounds in, and ends with. -1 when all of them are busy or the file is broken.
    static int Play(const std::string& file, float volume, bool loops);
};
