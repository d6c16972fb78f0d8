#pragma once

#include <cstdint>
#include <deque>
#include <string>

/// What a wanderer has done: its last steps in words, and all of them as one number.
class Diary {
public:
    explicit Diary(std::uint64_t seed)
        : _seed(seed) {}

    void Note(std::string step);
    void NoteTap(std::string step);
    /// Counts for the fingerprint without being told.
    void Mix(std::string_view fact);

    int Taps() const { return _taps; }
    /// Two walks with the same one did the same things in the same frames, and the game answered alike.
    std::uint64_t Fingerprint() const { return _fingerprint; }
    /// With the seed and the last steps.
    std::string Tell(std::string_view fault) const;

private:
    const std::uint64_t _seed;
    int _taps = 0;
    std::uint64_t _fingerprint = 0xcbf29ce484222325;
    std::deque<std::string> _lastSteps;
};
