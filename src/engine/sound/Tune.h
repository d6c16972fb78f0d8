#pragma once

#include <string>

/// Music, which is decoded while it sounds: as a whole, a minute of it would take 10 MB. The file has the
/// mixer's own form, stereo at its rate.
class Tune {
public:
    /// Begins in a free channel of the mixer, and ends with it. -1 when every channel is busy or the file is
    /// broken.
    static int Play(const std::string& file, bool loops);
};
