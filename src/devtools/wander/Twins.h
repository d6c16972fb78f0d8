#pragma once

#include "core/GameEvents.h"
#include "devtools/wander/Look.h"
#include "devtools/wander/Walk.h"

class World;

/// Compares the game with itself. While the menu is at rest, the whole program and its device are copied
/// twice. The first copy plays on. The second does something that should change nothing, such as a restart.
/// Then both press the same buttons, and both screens must show the same. The walk itself goes on as if
/// nothing had been compared.
class Twins : public Counted {
public:
    Twins(Walk& walk, World& world, int tapsBetween);

    /// The menu is at rest. As many comparisons follow as the taps since the last ones call for, but each
    /// kind at most once.
    void AtRest();
    /// "" if nothing differs. The luck says whether it is a start or a window that is compared, which kind of
    /// start, and what the player has done just before.
    std::string Difference(std::uint64_t luck);
    int LooksAlike() const { return _looksAlike; }

private:
    void OnReload(const GameEvents::DeleteDataOnGameReload&);
    bool IsReloadDue() const;
    bool StartAnew();
    bool Enter(bool isSameDevice) const;

    using Looks = std::vector<Look>;

    /// After a restart, or on another device.
    std::string CompareStarts(std::uint64_t luck);
    /// A window that has stayed open while the world went on, with one that is opened then.
    std::string CompareWindows(std::uint64_t luck);
    std::string Compare(const std::function<Looks()>& one, const std::function<Looks()>& other, int kind);
    void CatchUp();
    static bool IsAnythingDue();
    Json Offers() const;
    std::int64_t LastOffer() const;
    bool IsOfferLost() const;

    Walk& _walk;
    World& _world;
    const int _tapsBetween;
    int _tapsAtLast;
    int _looksAlike = 0; ///< of all comparisons
    std::int64_t _clockAtLoad = 0;
};
