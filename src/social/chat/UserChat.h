#pragma once

#include "social/chat/CommunityItemRequest.h"
#include "social/chat/TeamGifts.h"

struct ServerCommunity;

/// The chat of the player's team: messages, and entries to which members can react, such as gifts and
/// requests for items. An entry that arrives by a push and again in an answer is added only once. The
/// `UserChat` of another player has only that player's invitations and notices.
class UserChat : public Counted {
public:
    using ItemRequestList = std::vector<Keep<CommunityItemRequestBase>>;
    using Treat = CommunityOfferTeamRewardNotification;

    explicit UserChat(UserData* user);
    void Dispose();

    std::vector<Keep<UserChatMessage>> AllMessages; ///< in the order in which they have arrived
    ItemRequestList ItemRequests;                   ///< the oldest first; includes finished requests
    std::vector<Keep<CommunityRequest>> PlayerRequests;
    std::vector<Keep<CommunityNotice>> AllNotice;
    std::vector<Keep<Treat>> AllNotification;
    std::vector<Keep<CommunityInvite>> AllInvites;
    std::vector<Keep<CommunityGift>> AllGifts;
    Keep<UserChatMessage> PinnedChatMessage;

    /// Raised when the whole chat must be shown anew.
    Event<> Updated;
    Event<UserChatMessage*> OnNewMessageReceived, OnNewPinnedMessage;
    Event<CommunityRequest*> OnNewCommunityRequest, OnCommunityRequestRemove;
    Event<CommunityInvite*> OnNewCommunityInvite;
    Event<Treat*> OnNewNotificationReceived, OnCommunityNotificationUpdated;
    Event<CommunityGift*> OnNewGiftReceived, OnCommunityGiftUpdated;
    /// Raised with requests for items. A known request counts as new again if its end time has changed.
    Event<const ItemRequestList&> OnNewCommunityItemRequest, OnCommunityItemRequestsUpdated;

    // --- Records ---

    /// Takes over messages, gifts and requests for items from a record of the player's own team.
    void Update(const ServerCommunity& record);
    void AddNotice(const ServerChatMessageNotice& notice);
    /// Tells the player that a team has removed them or declined their request.
    static inline ScreenCall<void(const CommunityNotice& notice)> ShowNotice;
    void UpdateInvites(const std::vector<ServerChatMessageInvite>& invites);
    void AddNotifications(const std::vector<ServerChatMessageNotification>& notifications);
    void UpdatePinnedMessage(const ServerChatMessage* message);
    /// Replaces the list of players who ask to join the team. `applicants` has the time stamps of their
    /// requests, by uid.
    void SetRequests(const OrderedMap<std::string, int>& applicants);
    void SetNewRequest(const std::string& uid, int time);
    void RemoveRequest(const std::string& uid);
    void RemoveInvite(int cid);

    void OnEnterCommunity();
    void OnExitCommunity() { OnEnterCommunity(); }
    /// Removes outdated entries before the chat takes over `whole`, the team's record that the server sent at
    /// `sentAt`. The other entries stay the same objects, because the player may be looking at them.
    void OnSoftGameReload(const ServerCommunity& whole, std::int64_t sentAt);

    // --- What the player does ---

    /// Sends a message to the team. The chat shows it when the server sends it back.
    Promise<> SendMessage(const std::string& text) const;
    /// Asks the team for an item. Rejected at once while an earlier call for this kind of item waits for the
    /// server.
    Promise<> SendItemRequest(int itemId, int count);
    bool LiveRequestInProcess = false, CollectionsRequestInProcess = false;
    /// Gives a member the item that they ask for. False if the player can't give it now, or if the request
    /// fails.
    Promise<bool> GiveRequestItem(Keep<CommunityItemRequestBase> request);
    Event<> OnRequestsInProcessUpdate;
    void TryCollectRequestItems(bool withoutPause = false);

    void OnChatShow();
    void OnChatClose();
    bool IsChatShowed() const { return _isChatShowed; }
    void UpdateState() const { Updated.Raise(); }

    // --- What is new in the chat ---

    /// True if the player should look at the chat, for example because of new messages. Subscribers are also
    /// called if the value stays the same.
    Observable<bool> HasNotify;
    Observable<std::int64_t> LastChatMessage;
    bool SomeonePutToMyItemRequest = false;
    void NotifyStateUpdate(bool checkItemRequests, bool checkInvites, bool checkMyRequest);

    int PlayerRequestsCount() const;
    int OtherRequestsCount() const;
    int AllRequestsCount() const { return OtherRequestsCount() + PlayerRequestsCount(); }
    int OtherOfferTeamRewardCount() const;
    int GetCommunityGiftsCount() const;
    int GetNewMessagesCount() const;

    // --- Searches; null or an empty list if nothing is found ---

    ItemRequestList GetAllItemRequests(bool activeOnly, bool noSelf) const;
    CommunityItemRequestBase* GetItemRequestByUid(const std::string& uid, int tokenRequestId) const;
    CommunityItemRequestBase* GetMyFreeItemRequest() const;
    /// The player's own request whose time isn't over yet, or else one with gifts to collect.
    CommunityItemRequestBase* LastUserRequestLives() const;
    CommunityItemRequestBase* LastUserRequestCollection() const;

    std::vector<Keep<Treat>> GetAllOfferTeamRewardNotifications(bool activeOnly, bool noSelf) const;
    /// The newest gift of this type from this sender. `index` is the number of the bought pack.
    Treat* GetOfferTeamNotificationBySenderId(const std::string& senderId, int type, int index) const;
    CommunityGift* GetGiftByTypeSenderAndTime(const std::string& senderId, const std::string& passType,
                                              std::int64_t endTime) const;
    CommunityInvite* GetInviteByCommunityId(int communityId) const;
    CommunityNotice* GetNoticeByCommunityId(int communityId) const;

private:
    /// Adds the messages that the chat doesn't have yet. True if there were any.
    bool UpdateChat(const std::vector<ServerChatMessage>& lines);
    void OnNewMessage(const ServerChatMessage& line);
    void OnChatMessageNotifUpdate(std::int64_t time, bool system);
    void UpdateRequests(const OrderedMap<std::string, OrderedMap<int, ServerChatMessageRequest>>& requests);
    void UpdateNotification(const ServerChatMessageNotification& record);
    void UpdateGiftData(const std::string& passType, const std::string& sender,
                        const ServerCommunityGiftData& record);
    /// True if the record was written after the player had joined the team. Older gifts aren't for this
    /// player.
    bool IsSinceEntering(const ServerChatMessage& record) const;
    bool IsTreat(const ServerChatMessageNotification& record) const;
    void OnTimer();

    const Ref<UserData> _user;
    bool _isChatShowed = false;
    std::int64_t _lastReqTm = 0;
    Subscription _timer, _newestLine;
};
