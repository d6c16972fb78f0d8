#pragma once

#include "config/progress/Locations.h"

class UserLocation;

/// One thing that the player rebuilds in a location, for stars. It becomes available when the quests that it
/// requires are finished.
class UserQuest : public Counted {
public:
    UserQuest(LocationQuest* data, UserLocation* location);

    const Keep<LocationQuest> Data;
    const Ref<UserLocation> Location;
    bool IsFinished = false;
    /// True if the player has just finished the quest, and the page of tasks hasn't shown that yet.
    bool NeedToShowAsFinishedOnce = false;
    bool NeedToShowAsNewOnce = false;

    int Id() const { return Data->Id; }
    std::string IconName() const;
    std::string IconPath() const;

    std::vector<UserQuest*> PrevQuests() const;
    bool IsPrevQuestsFinished() const;
    bool CanBeDone() const { return !IsFinished && IsPrevQuestsFinished(); }
    /// True if the quest is available, and the player has enough stars for it.
    bool PlayerCanComplete() const;

    void MarkAsNewIfPrevFinished(const UserQuest* prevQuest);
    void UnmarkNew() { NeedToShowAsNewOnce = false; }
};
