#pragma once

#include "devtools/hand/Hand.h"

/// Copies of the device's disk, each kept while the game went on, so that a story can end the game at every
/// one of them: a kill leaves just what is on the disk.
class Instants {
public:
    explicit Instants(Hand& hand)
        : _hand(hand) {}
    ~Instants();

    void Keep();
    std::size_t Count() const { return _times.size(); }
    /// The running game is over, and can be started as it was then. Each instant is good for one return.
    void ReturnTo(std::size_t instant);

private:
    std::string Copy(std::size_t instant) const;

    Hand& _hand;
    std::vector<std::int64_t> _times;
};
