#pragma once

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

class UserCommunityEvent;
class UserCommunityEventTeamBattle;
class UserCommunityEventTeamChest;
struct ServerCommunityEvents;

/// The events of the current player's team. Each is made when its first record comes, and stays.
class UserEvents : public Counted {
public:
    UserEvents();
    ~UserEvents() override;

    OrderedMap<std::string, Keep<UserCommunityEvent>> All; ///< by type

    /// Null until the server has told of one, and while there is no player.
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
