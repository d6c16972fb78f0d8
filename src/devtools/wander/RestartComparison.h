#pragma once

#include "core/GameEvents.h"
#include "devtools/wander/Look.h"
#include "devtools/wander/Walk.h"

class World;

/// Compares two copies of the game. The first one plays on. The second one first does something that should
/// change nothing, such as a restart. Afterwards, both must show the same screens.
class RestartComparison : public Counted {
public:
    RestartComparison(Walk& walk, World& world, int tapsBetween);

    /// Makes comparisons, usually one for each `tapsBetween` taps. Called while the menu is at rest.
    void AtRest();
    /// Makes one comparison if possible, and describes the difference; "" if none was found. The random
    /// number `luck` chooses what is compared.
    std::string Difference(std::uint64_t luck);
    int LooksAlike() const { return _looksAlike; }

private:
    void OnReload(const GameEvents::DeleteDataOnGameReload&);
    bool IsReloadDue() const;
    bool StartAnew();
    bool Enter(bool isSameDevice) const;

    using Looks = std::vector<Look>;

    /// Compares the running game with one that was restarted, perhaps on the player's other device.
    std::string CompareStarts(std::uint64_t luck);
    /// Lets something happen while a window is open. Then compares that window with a newly opened one.
    std::string CompareWindows(std::uint64_t luck);
    std::string Compare(const std::function<Looks()>& one, const std::function<Looks()>& other, int kind);
    void CatchUp();
    static bool IsAnythingDue();
    Json KnownToServer(const char* key) const;
    std::int64_t LastOffer() const;
    bool IsOfferLost() const;
    bool HasLeagueEndedElsewhere() const;
    bool HasTeamEventEndedOnlyHere() const;

    Walk& _walk;
    World& _world;
    const int _tapsBetween;
    int _tapsAtLast;
    int _looksAlike = 0; ///< number of equal screens in all comparisons
    std::int64_t _clockAtLoad = 0;
};
