#pragma once

#include <memory>
#include <string>

struct Mix_Chunk;

/// A short sound, decoded as a whole.
class Effect {
public:
    static constexpr double Longest = 10; ///< in seconds; longer clips are tunes

    struct Free {
        void operator()(Mix_Chunk* chunk) const;
    };
    using Chunk = std::unique_ptr<Mix_Chunk, Free>;

    /// In the mixer's own form. Nothing when the file is broken, or far longer than it said it was.
    static Chunk Decode(const std::string& file);
};
