#pragma once

#include "config/items/ItemCount.h"
#include "social/chat/UserChatMessage.h"

/// A member asks the others for an item. Each of them may give one, and the asker's game collects what has
/// come by itself.
class CommunityItemRequestBase : public UserChatCommonMessage {
public:
    /// Null for an item that can't be asked for.
    static Keep<CommunityItemRequestBase> Of(const std::string& uid, int tokenRequestId,
                                             const ServerChatMessageRequest& record);
    CommunityItemRequestBase(const std::string& uid, int tokenRequestId);

    const int TokenRequestId; ///< among the asker's requests
    std::int64_t EndTime = 0;
    std::int64_t TakeTime = 0; ///< above 0 once the asker has closed it
    std::optional<ItemCount> NeedItemCount;
    OrderedMap<std::string, int> GaveCount; ///< by giver; 0 once that gift is collected
    bool IsGiving = false;                  ///< the player's gift is on its way
    Event<> OnUpdate;

    void Update(const ServerChatMessageRequest& record);

    const std::string& Uid() const { return SenderId(); }
    std::int64_t StartTime() const { return Time(); }
    std::int64_t TimeLeftToEnd() const;
    int CollectedCount() const { return static_cast<int>(GaveCount.Count()); }
    /// 0 when the record didn't say: such a request is full from the start.
    int NeedCount() const { return NeedItemCount ? NeedItemCount->Count : 0; }

    bool IsActive() const { return TimeLeftToEnd() > 0 && !IsTaken(); }
    bool IsFull() const { return CollectedCount() >= NeedCount(); }
    bool IsTaken() const { return TakeTime > 0; }
    bool HaveEndTime() const { return EndTime > 0; }
    bool NeedToDelete() const { return !IsActive() && CollectedCount() == 0; }
    bool CanAddToRequest() const;
    bool CanCollectAnything() const;

    float Progress() const;
    std::string ProgressText() const;
    /// Until it is taken, the key of a text that takes the name.
    std::string Text() const override;
    virtual std::string Subtitle() const { return ""; }
    /// For each who gives.
    virtual const std::vector<ItemCount>& HelpReward() const = 0;

    /// After a failure nothing is tried for a while.
    Promise<> CollectItemRequests();

protected:
    virtual std::int64_t DefaultTime() const = 0;
    virtual const char* AskingKey() const = 0;
    virtual void BeforeCollecting() {}
    virtual void OnCountsChanged() {}

private:
    bool _isRequestSended = false;
    std::int64_t _retryTime = 0;
};

/// The device credits lives itself: one for each gift that the server has marked as collected since the
/// player first came for them. So an answer that is lost costs none, and one that comes twice brings none
/// twice.
class CommunityItemRequestLive : public CommunityItemRequestBase {
public:
    using CommunityItemRequestBase::CommunityItemRequestBase;
    const std::vector<ItemCount>& HelpReward() const override;

private:
    std::int64_t DefaultTime() const override;
    const char* AskingKey() const override { return "chat_message_request_item"; }
    void BeforeCollecting() override;
    void OnCountsChanged() override;

    std::string Key() const;
    std::vector<std::string> CollectedFrom() const;
};

/// The pieces come with the server's answer.
class CommunityItemRequestCollection : public CommunityItemRequestBase {
public:
    using CommunityItemRequestBase::CommunityItemRequestBase;
    const std::vector<ItemCount>& HelpReward() const override;
    std::string Subtitle() const override;

private:
    std::int64_t DefaultTime() const override;
    const char* AskingKey() const override { return "chat_message_request_item_col"; }
};
