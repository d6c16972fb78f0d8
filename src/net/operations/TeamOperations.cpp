/*
 * Ties the team operations to their actions and JSON keys, and copies a team's settings into the
 * requests that create or change it. Nearly all kinds use `ToServerOrTell`: without a connection
 * they fail, a window may tell the player, and the queue doesn't send them again by itself. These
 * kinds also pass the test for the timing statistics in Operation.
 */
#include "net/operations/TeamOperations.h"

OPERATION_KIND(CommunityInitOperation, "cmmntinit", ToServerOrTell);
REQUEST_FIELDS(CommunityInitOperation::Request, KEY("name", Name), KEY("desc", Description),
               KEY("type", Type), KEY("level", MinLevel), KEY("img", EmblemId), KEY("lang", Lang),
               KEY("price", Price).OmitDefault());

// Copies field by field, so a new setting needs a member in `Request`, a row in the table above
// and a line here, and the same again for CommunityUpdateOperation. `Price` isn't a setting and
// stays 0.
CommunityInitOperation::CommunityInitOperation(const CommunitySettings& team)
    : CommunityInitOperation(Request{.Name = team.Name,
                                     .Description = team.Description,
                                     .Type = team.Type,
                                     .MinLevel = team.MinLevel,
                                     .EmblemId = team.EmblemId,
                                     .Lang = team.Lang}) {}

OPERATION_KIND(CommunityUpdateOperation, "cmmntupd", ToServerOrTell);
REQUEST_FIELDS(CommunityUpdateOperation::Request, KEY("id", Id), KEY("name", Name), KEY("desc", Description),
               KEY("type", Type), KEY("level", MinLevel), KEY("img", EmblemId), KEY("lang", Lang),
               FIELD(prt));

// `prt` isn't among the settings either and keeps its 0.
CommunityUpdateOperation::CommunityUpdateOperation(int id, const CommunitySettings& team)
    : CommunityUpdateOperation(Request{.Id = id,
                                       .Name = team.Name,
                                       .Description = team.Description,
                                       .Type = team.Type,
                                       .MinLevel = team.MinLevel,
                                       .EmblemId = team.EmblemId,
                                       .Lang = team.Lang}) {}

// One table serves entering, leaving, viewing and asking to join; only the kind's action tells
// these requests apart.
REQUEST_FIELDS(CommunityIdRequest, KEY("id", Id));
REQUEST_FIELDS(CommunityAnswerRequest, KEY("r", Answer), KEY("ruid", AskingUid));

OPERATION_KIND(CommunityEnterOperation, "cmmntenter", ToServerOrTell);
OPERATION_KIND(CommunityExitOperation, "cmmntexit", ToServerOrTell);

OPERATION_KIND(CommunityInfoOperation, "cmmntinfo", ToServerOrTell);
// Adds no keys of its own. The team is read from `Global`, which the base answer brings.
RESPONSE_FIELDS(CommunityInfoOperation::Response);

// `Global` may be null, so it is tested first. Keep the answer alive while using the returned
// pointer.
const ServerCommunity* CommunityInfoOperation::Response::Community() const {
    return Global ? Global->Community.Get() : nullptr;
}

OPERATION_KIND(CommunityListOperation, "cmmntlist", ToServerOrTell);
REQUEST_FIELDS(CommunityListOperation::Request, KEY("str", Search), KEY("lang", Lang));

OPERATION_KIND(CommunityOfferOperation, "cmmntoffer", ToServerOrTell);
RESPONSE_FIELDS(CommunityOfferOperation::Response, KEY("offer_id", OfferId));

OPERATION_KIND(CommunityInviteOperation, "cmmntsndinvt", ToServerOrTell);
REQUEST_FIELDS(CommunityInviteOperation::Request, KEY("fuid", FriendUid));

OPERATION_KIND(CommunityInviteAnswerOperation, "cmmntinvt", ToServerOrTell);
OPERATION_KIND(CommunityRequestOperation, "cmmntsndrqst", ToServerOrTell);
OPERATION_KIND(CommunityRequestAnswerOperation, "cmmntrqst", ToServerOrTell);

OPERATION_KIND(CommunitySetParticipantRoleOperation, "cmmntrole", ToServerOrTell);
// The uid's key is `fid` here, but `fuid` in an invitation and `ruid` in an answer, so the rows
// aren't interchangeable.
REQUEST_FIELDS(CommunitySetParticipantRoleOperation::Request, KEY("fid", MemberUid), KEY("role", Role));

// This kind and the next use the default way: no error window is asked for, and the queue may send
// them again.
OPERATION_KIND(CommunitySaveOperation, "cmnt_save");
REQUEST_FIELDS(CommunitySaveOperation::Request, KEY("community", Community));

OPERATION_KIND(CommunityJoinRewardOperation, "comm_join_rwrd");
