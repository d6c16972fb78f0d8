#pragma once

#include "social/chat/CommunityItemRequest.h"
#include "social/chat/TeamGifts.h"

struct ServerCommunity;

/// The chat of the player's team: messages, and entries to which members can react, such as requests for
/// items and gifts. An entry that arrives by a push and again in an answer is added only once. The chats of
/// other players contain only their invitations and notices.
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
    /// Raised with the requests for items that are new or have changed. If a member asks again, the same
    /// object counts as new.
    Event<const ItemRequestList&> OnNewCommunityItemRequest, OnCommunityItemRequestsUpdated;

    // --- Records ---

    /// Takes over messages, requests for items and gifts from a record of the player's own team.
    void Update(const ServerCommunity& record);
    void AddNotice(const ServerChatMessageNotice& notice);
    /// Tells the player of a notice, unless it is an invitation or was shown before.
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
    /// Prepares the chat for a complete record of the time `sentAt`. Removes what is outdated: mostly older
    /// entries that the record lacks. The others stay the same objects, because the player may be looking at
    /// them.
    void OnSoftGameReload(const ServerCommunity& whole, std::int64_t sentAt);

    // --- What the player does ---

    /// Sends a message to the team. The chat shows it when the server sends it back.
    Promise<> SendMessage(const std::string& text) const;
    /// Asks the team for an item. Rejected at once if the server hasn't answered the last request for this
    /// kind of item yet.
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

    /// True if something in the chat needs the player's attention. Subscribers are also called if the value
    /// stays the same.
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
    /// The player's own request that is still running, or else one with gifts that the player hasn't
    /// collected.
    CommunityItemRequestBase* LastUserRequestLives() const;
    CommunityItemRequestBase* LastUserRequestCollection() const;

    std::vector<Keep<Treat>> GetAllOfferTeamRewardNotifications(bool activeOnly, bool noSelf) const;
    /// The newest gift from this sender with this type and number.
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
