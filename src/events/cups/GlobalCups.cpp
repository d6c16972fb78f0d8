/*
 * Registers the kinds of cups, and searches the known cups through First, which applies a test to
 * each in the order of All.
 */
#include "events/cups/GlobalCups.h"

GlobalCups::GlobalCups()
    : GlobalEventScheduled({KindOf<UserRoyalCup, &ServerCups::RoyalCup>("king")}) {}

UserCupBase* GlobalCups::First(const std::function<bool(const UserCupBase&)>& fits) const {
    for (const auto& [type, cup] : All)
        if (fits(*cup)) return cup;
    return nullptr;
}

UserCupBase* GlobalCups::HasActiveCup() const {
    return First([](const UserCupBase& cup) { return cup.IsAvailable() && cup.IsInited(); });
}

UserCupBase* GlobalCups::HasAnyActiveCup() const {
    return First(&UserCupBase::IsAvailable);
}

// All has one place for each type, so a finished cup that lacks the end flag keeps the next one
// out.
UserCupBase* GlobalCups::IsNeedForceEndCurrentCup() const {
    return First([this](const UserCupBase& cup) {
        return !cup.IsAvailable() && cup.IsInited() && HasScheduleCanJoin(cup.Type());
    });
}
