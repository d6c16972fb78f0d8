#pragma once

#include <cstdint>
#include <deque>
#include <string>

/// Records what a run of random taps has done: its last steps as text, and all of its steps as one number.
class Diary {
public:
    explicit Diary(std::uint64_t seed)
        : _seed(seed) {}

    void Note(std::string step);
    void NoteTap(std::string step);
    /// Adds a fact to the fingerprint, but not to the steps that `Tell` lists.
    void Mix(std::string_view fact);

    int Taps() const { return _taps; }
    /// A hash of all steps and facts. Two runs with the same fingerprint have done the same things.
    std::uint64_t Fingerprint() const { return _fingerprint; }
    /// Describes a fault, with the run's seed and the last steps before it.
    std::string Tell(std::string_view fault) const;

private:
    const std::uint64_t _seed;
    int _taps = 0;
    std::uint64_t _fingerprint = 0xcbf29ce484222325;
    std::deque<std::string> _lastSteps;
};
