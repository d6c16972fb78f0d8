#pragma once

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

class UserCommunityEvent;
class UserCommunityEventTeamBattle;
class UserCommunityEventTeamChest;
struct ServerCommunityEvents;

/// The events for teams, such as the team battle. Each event is created when its first record arrives.
class UserEvents : public Counted {
public:
    UserEvents();
    ~UserEvents() override;

    OrderedMap<std::string, Keep<UserCommunityEvent>> All; ///< the events by their types

    /// Functions that return an event for teams. Null before the server has sent a record of the event, and
    /// while there is no player.
    static UserCommunityEventTeamChest* CommunityEventTeamChest();
    static UserCommunityEventTeamBattle* CommunityEventTeamBattle();

    void Update(const ServerCommunityEvents* eventsData);
    Event<> Updated;
    void Free();

private:
    template <class T, class Record>
    void FindOrCreateAndUpdate(const Record* record);
    template <class T>
    static T* GetEvent();
};
