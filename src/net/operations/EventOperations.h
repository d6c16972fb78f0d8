/*
 * Turns the arguments of event actions into requests to the server. Operations that need just an
 * id and a kind of event share EventRequest through EVENT_OPERATION; those with other data declare
 * a Request of their own. Either way, a public constructor or factory method fills the Request and
 * passes it to the constructor that takes one. The action texts and field lists are in
 * EventOperations.cpp, and a new member must get a row there to be sent.
 */
#pragma once

#include "net/operations/Operation.h"

// Operations for races, cups, leagues, contests, the hot kitchen ("fire hunger") and team events.

/// A request about one event: its id, and the code of its kind.
struct EventRequest : BaseApiRequest {
    // An id of 0 and an empty type are left out of the JSON, so the server can't tell them from
    // missing ones.
    int Id = 0;
    std::string Type;
    RECORD(EventRequest);
};
// Writes the body of an operation whose request is an EventRequest. `Name` must be the struct's
// own name, since it becomes the name of the constructor. A struct that uses this can't declare
// another Request, but it may declare a Response, as HungerEndOperation does.
#define EVENT_OPERATION(Name)                                                                                \
    using Request = EventRequest;                                                                            \
    Name(int id, std::string type)                                                                           \
        : Name(Request{.Id = id, .Type = std::move(type)}) {}                                                \
    OPERATION(Name)

// --- Races ---

struct RaceStartOperation : Operation {
    EVENT_OPERATION(RaceStartOperation);
};

struct RaceEndOperation : Operation {
    EVENT_OPERATION(RaceEndOperation);
};

struct RaceCooldownOperation : Operation {
    EVENT_OPERATION(RaceCooldownOperation);
};

struct RaceCooldownEndOperation : Operation {
    EVENT_OPERATION(RaceCooldownEndOperation);
};

struct RaceShowEndOperation : Operation {
    EVENT_OPERATION(RaceShowEndOperation);
};

// Has its own Request because EventRequest has no place for Clear.
struct RaceSetNoNeedReinitOperation : Operation {
    struct Request : BaseApiRequest {
        int Id = 0;
        std::string Type;
        // Off unless the caller asks for it.
        bool Clear = false;
        RECORD(Request);
    };
    RaceSetNoNeedReinitOperation(int id, std::string type, bool clear = false)
        : RaceSetNoNeedReinitOperation(Request{.Id = id, .Type = std::move(type), .Clear = clear}) {}
    OPERATION(RaceSetNoNeedReinitOperation);
};

// --- Cups, leagues and contests ---

struct CupInitOperation : Operation {
    struct Request : BaseApiRequest {
        int Id = 0;
        RECORD(Request);
    };
    explicit CupInitOperation(int id)
        : CupInitOperation(Request{.Id = id}) {}
    OPERATION(CupInitOperation);
};

struct CupEndOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        RECORD(Request);
    };
    explicit CupEndOperation(std::string type)
        : CupEndOperation(Request{.Type = std::move(type)}) {}
    OPERATION(CupEndOperation);
};

struct LeagueInitOperation : Operation {
    struct Request : BaseApiRequest {
        int Id = 0;
        RECORD(Request);
    };
    explicit LeagueInitOperation(int id)
        : LeagueInitOperation(Request{.Id = id}) {}
    OPERATION(LeagueInitOperation);
};

struct LeagueEndOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        RECORD(Request);
    };
    explicit LeagueEndOperation(std::string type)
        : LeagueEndOperation(Request{.Type = std::move(type)}) {}
    OPERATION(LeagueEndOperation);
};

// Both numbers are written to the JSON even when they are 0, because their rows have no
// OmitDefault.
struct LeagueResetRoundsCountOperation : Operation {
    struct Request : BaseApiRequest {
        int Id = 0;
        int ChangeGroup = 0;
        RECORD(Request);
    };
    LeagueResetRoundsCountOperation(int id, int changeGroup)
        : LeagueResetRoundsCountOperation(Request{.Id = id, .ChangeGroup = changeGroup}) {}
    OPERATION(LeagueResetRoundsCountOperation);
};

struct ContestStartOperation : Operation {
    EVENT_OPERATION(ContestStartOperation);
};

struct ContestEndOperation : Operation {
    EVENT_OPERATION(ContestEndOperation);
};

// Takes no arguments and adds no data of its own: the action text tells the server what is meant.
struct ContestWeeklyClearDataOperation : Operation {
    PLAIN_OPERATION(ContestWeeklyClearDataOperation);
};

// --- The hot kitchen ("fire hunger") ---

struct HungerStartOperation : Operation {
    EVENT_OPERATION(HungerStartOperation);
};

struct HungerEndOperation : Operation {
    struct Response : BaseApiResponse {
        // Has three states: true, false, or empty when there is no value, so check that it is set
        // before reading it.
        std::optional<bool> LoseClose;
        RECORD(Response);
    };
    EVENT_OPERATION(HungerEndOperation);
};

// --- Team events ---

struct CommunityEventStartOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        RECORD(Request);
    };
    explicit CommunityEventStartOperation(std::string type)
        : CommunityEventStartOperation(Request{.Type = std::move(type)}) {}
    OPERATION(CommunityEventStartOperation);
};

// Serves two kinds of event with one action. They have named factory methods instead of two
// constructors because some arguments would fit both: std::nullopt in second place could be an
// empty number or an empty bool.
struct EventRewardOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        // Filled by OfTeamChest only. An empty member is left out of the JSON, which differs from
        // sending 0 or false.
        std::optional<int> Chest;
        std::optional<bool> Place;
        // Filled by OfTeamBattle only.
        std::optional<bool> Team;
        RECORD(Request);
    };
    static EventRewardOperation OfTeamChest(std::string type, std::optional<int> chest,
                                            std::optional<bool> place) {
        // Team stays empty: chest 2 with place true gives the keys `chest` and `place`, but no
        // `team`.
        return EventRewardOperation(Request{.Type = std::move(type), .Chest = chest, .Place = place});
    }
    static EventRewardOperation OfTeamBattle(std::string type, std::optional<bool> place,
                                             std::optional<bool> team) {
        // Chest stays empty, so the JSON can have `place` and `team`, but no `chest`.
        return EventRewardOperation(Request{.Type = std::move(type), .Place = place, .Team = team});
    }
    OPERATION(EventRewardOperation);
};

struct LocalEventEndOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        RECORD(Request);
    };
    explicit LocalEventEndOperation(std::string type)
        : LocalEventEndOperation(Request{.Type = std::move(type)}) {}
    OPERATION(LocalEventEndOperation);
};

struct LocalEventTeamChestJoinLevelOperation : Operation {
    struct Request : BaseApiRequest {
        int JoinLevel = 0;
        RECORD(Request);
    };
    explicit LocalEventTeamChestJoinLevelOperation(int joinLevel)
        : LocalEventTeamChestJoinLevelOperation(Request{.JoinLevel = joinLevel}) {}
    OPERATION(LocalEventTeamChestJoinLevelOperation);
};

struct LocalEventTeamChestThresholdRewardOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        // Sent under the key `i`, even when it is 0.
        int Index = 0;
        RECORD(Request);
    };
    LocalEventTeamChestThresholdRewardOperation(std::string type, int index)
        : LocalEventTeamChestThresholdRewardOperation(Request{.Type = std::move(type), .Index = index}) {}
    OPERATION(LocalEventTeamChestThresholdRewardOperation);
};
