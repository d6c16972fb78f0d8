#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/cups/UserCupBase.h"
#include "net/records/ServerLeagues.h"

/// The cups of the server's timetable. Functions such as HasActiveCup return the first that fits, or null.
class GlobalCups final : public GlobalEventScheduled<UserCupBase, ServerCups> {
public:
    GlobalCups();

    /// A cup that runs, and that the player has joined.
    UserCupBase* HasActiveCup() const;
    UserCupBase* HasAnyActiveCup() const;
    /// A cup that the player has joined and whose time is up, if the player could already join the next cup
    /// of its type.
    UserCupBase* IsNeedForceEndCurrentCup() const;

private:
    bool IsSpent(const UserCupBase& cup, const ServerScheduleItem&) const override { return cup.EndFlag(); }
    UserCupBase* First(const std::function<bool(const UserCupBase&)>& fits) const;
};
