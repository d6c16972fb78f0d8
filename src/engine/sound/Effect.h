#pragma once

#include <memory>
#include <string>

struct Mix_Chunk;

/// A short sound, which is decoded as a whole before it is played.
class Effect {
public:
    static constexpr double Longest = 10; ///< in seconds; longer clips are played as a `MusicTrack`

    struct Free {
        void operator()(Mix_Chunk* chunk) const;
    };
    using Chunk = std::unique_ptr<Mix_Chunk, Free>;

    /// Decodes a file into the mixer's sample format. Null if the file can't be decoded, or is much longer
    /// than an effect may be.
    static Chunk Decode(const std::string& file);
};
