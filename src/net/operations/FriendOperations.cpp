/*
 * Names the server actions for friends, other players and rankings, and maps the members of each
 * Request to its JSON keys.
 */
#include "net/operations/FriendOperations.h"

#include "core/SocialNetworkCode.h"

OPERATION_KIND(GetUidsOperation, "getuids", ToServerUntilSent);
REQUEST_FIELDS(GetUidsOperation::Request, KEY("fuids", Uids));

OPERATION_KIND(GetSnUidsOperation, "getsnuids", ToServerUntilSent);
REQUEST_FIELDS(GetSnUidsOperation::Request, KEY("fuids", Uids), KEY("fsocnet", Network));

// Replaces an empty `network` by SocialNetworkCode::Network before the Request is built, so the
// table above needs no special case for it.
GetSnUidsOperation::GetSnUidsOperation(std::vector<std::string> uids, const std::string& network)
    : GetSnUidsOperation(Request{.Uids = std::move(uids),
                                 .Network = network.empty() ? SocialNetworkCode::Network : network}) {}

OPERATION_KIND(GetFriendInfoOperation, "frndinfo", ToServerUntilSent);
REQUEST_FIELDS(GetFriendInfoOperation::Request, KEY("fid", FriendUid));

OPERATION_KIND(GetRatingOperation, "getrating", ToServerOrTell);
REQUEST_FIELDS(GetRatingOperation::Request, KEY("type", Type), KEY("global", Global), KEY("from", From),
               KEY("to", To));
