#pragma once

#include "config/items/ItemCount.h"
#include "social/chat/RequestCredits.h"
#include "social/chat/UserChatMessage.h"

/// A member asks the others for an item. Each of them may give one, and is rewarded for it; the asker's game
/// collects what has come by itself. What that has brought this player is kept by RequestCredits.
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
    bool AwaitsAnswer() const { return _isGiving || _isRequestSended; }

    float Progress() const;
    std::string ProgressText() const;
    /// Until it is taken, the key of a text that takes the name.
    std::string Text() const override;
    virtual std::string Subtitle() const { return ""; }
    /// For each who gives.
    virtual const std::vector<ItemCount>& HelpReward() const = 0;

    /// False when nothing was given, of which the player has heard by then.
    Promise<bool> Give();
    /// After a failure nothing is tried for a while.
    Promise<> CollectItemRequests(bool withoutPause = false);

protected:
    virtual const ItemCount& Wish() const = 0;
    virtual std::int64_t DefaultTime() const = 0;
    virtual const char* AskingKey() const = 0;
    /// Otherwise the device credits every gift, as soon as it is marked as collected.
    virtual bool ComesWithAnswer() const = 0;
    virtual void OnCredited(const std::vector<std::string>& givers) const {}

private:
    RequestCredits Credits() const;
    void CreditWhatIsDue();
    void CreditHelpReward() const;
    std::vector<std::string> CollectedFrom() const;
    void CreditCollected() const;

    bool _isGiving = false; ///< the player's gift is on its way
    bool _isRequestSended = false;
    std::int64_t _retryTime = 0;
};

/// The names of those who gave are saved with the lives.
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

/// For pieces of a collection.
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
