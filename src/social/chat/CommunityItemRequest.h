#pragma once

#include "config/items/ItemCount.h"
#include "social/chat/RequestCredits.h"
#include "social/chat/UserChatMessage.h"

/// A member's request to the team for items, such as lives. Other members give one each, and get a reward for
/// it. The game of the member who has asked collects the gifts by itself.
class CommunityItemRequestBase : public UserChatCommonMessage {
public:
    /// Creates the request that a server's record describes. Null if its item can't be asked for.
    static Keep<CommunityItemRequestBase> Of(const std::string& uid, int tokenRequestId,
                                             const ServerChatMessageRequest& record);
    CommunityItemRequestBase(const std::string& uid, int tokenRequestId);

    /// The id of this kind of request: the member's next request for the same item has the same id.
    const int TokenRequestId;
    std::int64_t EndTime = 0;
    std::int64_t TakeTime = 0; ///< above 0 after the member has collected all items of a full request
    std::optional<ItemCount> NeedItemCount;
    /// Number of given items by the giver's uid; 0 after the gift was collected.
    OrderedMap<std::string, int> GaveCount;
    Event<> OnUpdate;

    void Update(const ServerChatMessageRequest& record);

    const std::string& Uid() const { return SenderId(); }
    std::int64_t StartTime() const { return Time(); }
    std::int64_t TimeLeftToEnd() const;
    int CollectedCount() const { return static_cast<int>(GaveCount.Count()); }
    /// The number of items that the member asks for. If it is unknown, returns 0, and the request counts as
    /// full.
    int NeedCount() const { return NeedItemCount ? NeedItemCount->Count : 0; }

    bool IsActive() const { return TimeLeftToEnd() > 0 && !IsTaken(); }
    bool IsFull() const { return CollectedCount() >= NeedCount(); }
    bool IsTaken() const { return TakeTime > 0; }
    bool HaveEndTime() const { return EndTime > 0; }
    bool NeedToDelete() const { return !IsActive() && CollectedCount() == 0; }
    bool CanAddToRequest() const;
    bool CanCollectAnything() const;
    bool AwaitsAnswer() const { return _isGiving || _isRequestSended; }

    float Progress() const;
    std::string ProgressText() const;
    /// The text in the chat. While `IsTaken` is false, this is the key of a text with a placeholder for the
    /// member's name.
    std::string Text() const override;
    virtual std::string Subtitle() const { return ""; }
    /// The reward for each member who gives an item.
    virtual const std::vector<ItemCount>& HelpReward() const = 0;

    /// Gives the member an item. True if the server has confirmed that.
    Promise<bool> Give();
    /// Collects the items that other members have given. After a failure, calls do nothing for ten seconds,
    /// unless `withoutPause` is true.
    Promise<> CollectItemRequests(bool withoutPause = false);

protected:
    virtual const ItemCount& Wish() const = 0;
    virtual std::int64_t DefaultTime() const = 0;
    virtual const char* AskingKey() const = 0;
    /// True if the server's answer to the collecting contains the items. Otherwise, the device itself credits
    /// them.
    virtual bool ComesWithAnswer() const = 0;
    virtual void OnCredited(const std::vector<std::string>& givers) const {}

private:
    RequestCredits Credits() const;
    void CreditWhatIsDue();
    void CreditHelpReward() const;
    std::vector<std::string> CollectedFrom() const;
    void CreditCollected() const;

    bool _isGiving = false; ///< true while `Give` waits for the server
    bool _isRequestSended = false;
    std::int64_t _retryTime = 0;
};

/// A request for lives. The names of the members who gave them are saved together with the lives.
class CommunityItemRequestLive : public CommunityItemRequestBase {
public:
    using CommunityItemRequestBase::CommunityItemRequestBase;
    const std::vector<ItemCount>& HelpReward() const override;

private:
    const ItemCount& Wish() const override;
    std::int64_t DefaultTime() const override;
    const char* AskingKey() const override { return "chat_message_request_item"; }
    bool ComesWithAnswer() const override { return false; }
    void OnCredited(const std::vector<std::string>& givers) const override;
};

/// A request for pieces of a collection.
class CommunityItemRequestCollection : public CommunityItemRequestBase {
public:
    using CommunityItemRequestBase::CommunityItemRequestBase;
    const std::vector<ItemCount>& HelpReward() const override;
    std::string Subtitle() const override;

private:
    const ItemCount& Wish() const override;
    std::int64_t DefaultTime() const override;
    const char* AskingKey() const override { return "chat_message_request_item_col"; }
    bool ComesWithAnswer() const override { return true; }
};
