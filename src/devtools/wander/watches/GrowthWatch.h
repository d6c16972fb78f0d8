#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/core/Census.h"

#include <deque>
#include <map>

/// Nothing piles up. The sum of living objects says little: it rises and falls with what the menu holds, and
/// a restart empties it. So this asks where each survivor comes from. What is built once comes from one
/// opening of a window; a leak comes from every one of them, and the same holds for levels, loads, and the
/// stretches between rests.
class GrowthWatch : public Watch {
public:
    /// When so many in a row have each left the same thing behind, that is a leak.
    static constexpr std::size_t TimesInARow = 5;

    explicit GrowthWatch(Walk& walk);

    void AfterStep() override;
    void AtRest() override;

private:
    struct Span {
        Census::Mark begin, end;
    };
    /// Something that happens again and again.
    struct Series {
        std::deque<Span> last;
        Ref<Counted> underWay; ///< what the newest span lasts as long as
    };
    struct Survivor {
        Census::Mark born;
        const Counted* object; ///< for a subscription, its owner; null without one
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
