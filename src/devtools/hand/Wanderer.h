#pragma once

#include "devtools/hand/Hand.h"

#include <deque>
#include <random>
#include <set>

struct LogLine;

/// Plays the whole game without a plan: taps whatever can be tapped, wins and loses levels, and lets days
/// pass, while server, store, adverts and clock misbehave and the game is ended at any moment. After every
/// step it looks at what must always hold. The same seed gives the same run.
class Wanderer : public Counted {
public:
    explicit Wanderer(std::uint64_t seed);

    /// Throws, with the seed, the last steps and a picture, when something doesn't hold.
    void Run(int taps);
    /// Which windows and operations it has met, and which never.
    std::string Report() const;

private:
    void Start();
    void Step();
    void TapAnything();
    void PlayOnBoard();
    void Misbehave();
    void Restart(bool isWarned);

    void Hear(const LogLine& line);
    void Check();
    void CheckAtRest();
    bool IsBoardWaiting() const;

    void Note(std::string step);
    int Below(int count);
    bool OneIn(int count) { return Below(count) == 0; }
    template <class List>
    const auto& OneOf(const List& list) {
        return list[static_cast<std::size_t>(Below(static_cast<int>(std::size(list))))];
    }

    const std::uint64_t _seed;
    std::mt19937_64 _random; ///< its own, so that the game's draws don't steer it
    Hand* _hand = nullptr;   ///< while it runs

    int _taps = 0;
    std::deque<std::string> _lastSteps;
    std::string _fault;
    /// Since the game was started.
    bool _hasServerMisbehaved = false;
    double _lastAnswered = 0;
    int _objectsAtFirst = 0;
    std::set<std::string> _met;
};
