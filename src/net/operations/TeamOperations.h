/*
 * Declares what a player can ask of teams: create, change, find, join or leave one, invite others
 * and manage members. Constructors pack their arguments into a `Request`, and Operation then adds
 * the envelope. Several operations share one request type and differ only in their kind, so
 * picking the wrong class still compiles but sends another action. Values that a constructor
 * doesn't take can be set through `RequestObject()` before sending.
 */
#pragma once

#include "net/operations/Operation.h"

// Operations for teams ("communities") and their members.

/// The settings of a team, which its founder chooses and its leaders can change.
struct CommunitySettings {
    std::string Name, Description;
    /// Who may join without an invitation: 1 anybody, 2 players whose request was accepted, 3 nobody.
    int Type = 1;
    int MinLevel = 0;
    int EmblemId = 0;
    std::string Lang;
};

struct CommunityInitOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Name;
        std::string Description;
        // Starts at 0, which is none of the three types in CommunitySettings. The constructor that
        // takes a team replaces it, but a `Request` filled by hand must set it.
        int Type = 0;
        int MinLevel = 0;
        int EmblemId = 0;
        std::string Lang;
        // Not part of CommunitySettings, so a caller who needs a price must set it on the request.
        int Price = 0;
        RECORD(Request);
    };
    explicit CommunityInitOperation(const CommunitySettings& team);
    OPERATION(CommunityInitOperation);
};

// Sends the complete settings, not only the changed ones. Start from the team's present settings:
// a CommunitySettings with just a new `Name` would also send an empty description, type 1 and
// level 0.
struct CommunityUpdateOperation : Operation {
    struct Request : BaseApiRequest {
        int Id = 0;
        std::string Name;
        std::string Description;
        int Type = 0;
        int MinLevel = 0;
        int EmblemId = 0;
        std::string Lang;
        // Neither constructor parameter supplies this, so it is sent as 0 unless the caller sets
        // it.
        int prt = 0;
        RECORD(Request);
    };
    CommunityUpdateOperation(int id, const CommunitySettings& team);
    OPERATION(CommunityUpdateOperation);
};

// Shared by the operations to enter, leave, view and ask to join a team. A member added here
// reaches all four.
struct CommunityIdRequest : BaseApiRequest {
    int Id = 0;
    RECORD(CommunityIdRequest);
};
/// Accepts or refuses an invitation, or a player's request to join.
struct CommunityAnswerRequest : BaseApiRequest {
    int Answer = 0; ///< 1 yes, 2 no
    std::string AskingUid;
    RECORD(CommunityAnswerRequest);
};

// Has the same data as CommunityRequestOperation, which only asks to be let in.
struct CommunityEnterOperation : Operation {
    using Request = CommunityIdRequest;
    explicit CommunityEnterOperation(int id)
        : CommunityEnterOperation(Request{.Id = id}) {}
    OPERATION(CommunityEnterOperation);
};

struct CommunityExitOperation : Operation {
    using Request = CommunityIdRequest;
    explicit CommunityExitOperation(int id)
        : CommunityExitOperation(Request{.Id = id}) {}
    OPERATION(CommunityExitOperation);
};

struct CommunityInfoOperation : Operation {
    using Request = CommunityIdRequest;
    // Has no data of its own. The separate type exists so that the answer offers `Community()`,
    // and the kind's `MakeResponse` creates exactly this type.
    struct Response : BaseApiResponse {
        /// The team; null if the answer has none.
        const ServerCommunity* Community() const;
        RECORD(Response);
    };
    explicit CommunityInfoOperation(int id)
        : CommunityInfoOperation(Request{.Id = id}) {}
    OPERATION(CommunityInfoOperation);
};

struct CommunityListOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Search;
        std::string Lang;
        RECORD(Request);
    };
    // The search text comes first. Both arguments are strings, so swapping them compiles.
    CommunityListOperation(std::string search, std::string lang)
        : CommunityListOperation(Request{.Search = std::move(search), .Lang = std::move(lang)}) {}
    OPERATION(CommunityListOperation);
};

/// Asks which team would suit the player.
struct CommunityOfferOperation : Operation {
    struct Response : BaseApiResponse {
        // Can be empty, so test it before passing the id on, for example to
        // CommunityInfoOperation.
        std::optional<int> OfferId; ///< the id of the team that the server suggests
        RECORD(Response);
    };
    PLAIN_OPERATION(CommunityOfferOperation);
};

struct CommunityInviteOperation : Operation {
    struct Request : BaseApiRequest {
        std::string FriendUid;
        RECORD(Request);
    };
    explicit CommunityInviteOperation(std::string friendUid)
        : CommunityInviteOperation(Request{.FriendUid = std::move(friendUid)}) {}
    OPERATION(CommunityInviteOperation);
};

struct CommunityInviteAnswerOperation : Operation {
    using Request = CommunityAnswerRequest;
    // Pass 1 or 2, not a bool: `true` happens to become 1, but `false` becomes 0, which is neither
    // yes nor no.
    CommunityInviteAnswerOperation(int answer, std::string askingUid)
        : CommunityInviteAnswerOperation(Request{.Answer = answer, .AskingUid = std::move(askingUid)}) {}
    OPERATION(CommunityInviteAnswerOperation);
};

/// Asks a team to let the player join.
struct CommunityRequestOperation : Operation {
    using Request = CommunityIdRequest;
    explicit CommunityRequestOperation(int id)
        : CommunityRequestOperation(Request{.Id = id}) {}
    OPERATION(CommunityRequestOperation);
};

// Answers a player who asked to join, while CommunityInviteAnswerOperation answers an invitation.
// The numbers are the same in both.
struct CommunityRequestAnswerOperation : Operation {
    using Request = CommunityAnswerRequest;
    CommunityRequestAnswerOperation(int answer, std::string askingUid)
        : CommunityRequestAnswerOperation(Request{.Answer = answer, .AskingUid = std::move(askingUid)}) {}
    OPERATION(CommunityRequestAnswerOperation);
};

// Removing a member goes through the same action as changing a role: `("x", -1)` sends `fid` "x"
// and `role` -1. Code that handles this operation must therefore test for -1 before it uses `Role`
// as a role.
struct CommunitySetParticipantRoleOperation : Operation {
    struct Request : BaseApiRequest {
        std::string MemberUid;
        int Role = 0; ///< the member's new role; -1 removes the member
        RECORD(Request);
    };
    CommunitySetParticipantRoleOperation(std::string memberUid, int role)
        : CommunitySetParticipantRoleOperation(Request{.MemberUid = std::move(memberUid), .Role = role}) {}
    OPERATION(CommunitySetParticipantRoleOperation);
};

struct CommunitySaveOperation : Operation {
    struct Request : BaseApiRequest {
        Maybe<ServerUserCommunity> Community;
        RECORD(Request);
    };
    // Takes the record by value and moves it into the request, so a caller who no longer needs it
    // can pass it with std::move.
    explicit CommunitySaveOperation(Maybe<ServerUserCommunity> community)
        : CommunitySaveOperation(Request{.Community = std::move(community)}) {}
    OPERATION(CommunitySaveOperation);
};

// Names neither a team nor a reward. Whoever answers has only the envelope to tell which player is
// meant.
struct CommunityJoinRewardOperation : Operation {
    PLAIN_OPERATION(CommunityJoinRewardOperation);
};
