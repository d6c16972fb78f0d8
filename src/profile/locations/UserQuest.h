#pragma once

#include "config/progress/Locations.h"

class UserLocation;

/// One thing that the player restores in a place, for stars, once the things before it are done.
class UserQuest : public Counted {
public:
    UserQuest(LocationQuest* data, UserLocation* location);

    const Keep<LocationQuest> Data;
    const Ref<UserLocation> Location;
    bool IsFinished = false;
    /// It was finished on this device, and the page of tasks shows it once more.
    bool NeedToShowAsFinishedOnce = false;
    bool NeedToShowAsNewOnce = false;

    int Id() const { return Data->Id; }
    std::string IconName() const;
    std::string IconPath() const;

    std::vector<UserQuest*> PrevQuests() const;
    bool IsPrevQuestsFinished() const;
    bool CanBeDone() const { return !IsFinished && IsPrevQuestsFinished(); }
    /// And the player has the stars.
    bool PlayerCanComplete() const;

    void MarkAsNewIfPrevFinished(const UserQuest* prevQuest);
    void UnmarkNew() { NeedToShowAsNewOnce = false; }
};
