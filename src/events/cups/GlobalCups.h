#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/cups/UserCupBase.h"
#include "net/records/ServerLeagues.h"

/// The cups. Each question gives the first that fits, or null.
class GlobalCups final : public GlobalEventScheduled<UserCupBase, ServerCups> {
public:
    GlobalCups();

    /// It runs, and the player has joined.
    UserCupBase* HasActiveCup() const;
    UserCupBase* HasAnyActiveCup() const;
    /// It is over but not ended, and the next of its type is waiting.
    UserCupBase* IsNeedForceEndCurrentCup() const;

private:
    bool IsSpent(const UserCupBase& cup, const ServerScheduleItem&) const override { return cup.EndFlag(); }
    UserCupBase* First(const std::function<bool(const UserCupBase&)>& fits) const;
};
