#pragma once

#include "net/operations/Operation.h"

// Operations for the chat of a team, and for items that its members ask each other for.

struct ChatSendMessageOperation : Operation {
    struct Request : BaseApiRequest {
        int CommunityId = 0;
        std::string Text;
        RECORD(Request);
    };
    ChatSendMessageOperation(int communityId, std::string text)
        : ChatSendMessageOperation(Request{.CommunityId = communityId, .Text = std::move(text)}) {}
    OPERATION(ChatSendMessageOperation);
};

/// Asks the other members of the team for an item.
struct CommunityRequestItemSendOperation : Operation {
    struct Request : BaseApiRequest {
        int ItemId = 0;
        int ItemCount = 0;
        RECORD(Request);
    };
    CommunityRequestItemSendOperation(int itemId, int itemCount)
        : CommunityRequestItemSendOperation(Request{.ItemId = itemId, .ItemCount = itemCount}) {}
    OPERATION(CommunityRequestItemSendOperation);
};

/// Gives an item to a team member who has asked for it.
struct CommunityRequestItemsAddOperation : Operation {
    struct Request : BaseApiRequest {
        std::string MemberUid;
        int RequestId = 0;
        RECORD(Request);
    };
    CommunityRequestItemsAddOperation(std::string memberUid, int requestId)
        : CommunityRequestItemsAddOperation(
              Request{.MemberUid = std::move(memberUid), .RequestId = requestId}) {}
    OPERATION(CommunityRequestItemsAddOperation);
};

/// Takes the items that the team has given to the player.
struct CommunityRequestItemsGetOperation : Operation {
    struct Request : BaseApiRequest {
        int RequestId = 0;
        RECORD(Request);
    };
    explicit CommunityRequestItemsGetOperation(int requestId)
        : CommunityRequestItemsGetOperation(Request{.RequestId = std::max(requestId, 0)}) {}
    OPERATION(CommunityRequestItemsGetOperation);
};
