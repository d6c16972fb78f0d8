#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/core/Census.h"

#include <deque>
#include <map>

/// Finds memory leaks. If each of the last openings of a window has left the same kind of object in memory,
/// that is a leak. Levels, loads, and the periods between two rests in the menu are checked in the same way.
class GrowthWatch : public Watch {
public:
    /// The number of a window's last openings that are checked for a leak. The same number holds for levels
    /// and loads.
    static constexpr std::size_t TimesInARow = 5;

    explicit GrowthWatch(Walk& walk);

    void AfterStep() override;
    void AtRest() override;

private:
    struct Span {
        Census::Mark begin, end;
    };
    /// Something that happens again and again, such as the opening of a certain window. Only its newest
    /// occurrences are stored.
    struct Series {
        std::deque<Span> last;
        Ref<Counted> underWay; ///< such as the window that is open now
    };
    struct Survivor {
        Census::Mark born;
        const Counted* object; ///< the object in memory; for a subscription, its owner or null
        bool isSubscription = false;

        std::string Kind() const;
    };

    void Follow(const std::string& name, Counted* current);
    std::vector<Survivor> Survivors() const;
    void LookForLeftovers(const std::vector<Survivor>& all, const std::string& name,
                          const std::deque<Span>& spans);
    void LookForRemains(const std::vector<Survivor>& all);

    Census _census;
    Census::Mark _stepBegin = 0;
    std::map<std::string, Series> _series;
    std::vector<Census::Mark> _rests{0};
};
