#pragma once

#include "social/chat/CommunityItemRequest.h"
#include "social/chat/TeamGifts.h"

struct ServerCommunity;

/// The team's chat as one player sees it: its lines, and all that members post for each other to act on. The
/// same thing may come by a push and again in an answer; it is held once. Chats of other players hold only
/// their invitations.
class UserChat : public Counted {
public:
    using ItemRequestList = std::vector<Keep<CommunityItemRequestBase>>;
    using Treat = CommunityOfferTeamRewardNotification;

    explicit UserChat(UserData* user);
    void Dispose();

    std::vector<Keep<UserChatMessage>> AllMessages; ///< as they came
    ItemRequestList ItemRequests;                   ///< the oldest first; spent ones stay
    std::vector<Keep<CommunityRequest>> PlayerRequests;
    std::vector<Keep<CommunityNotice>> AllNotice;
    std::vector<Keep<Treat>> AllNotification;
    std::vector<Keep<CommunityInvite>> AllInvites;
    std::vector<Keep<CommunityGift>> AllGifts;
    Keep<UserChatMessage> PinnedChatMessage;

    /// The chat as a whole has changed.
    Event<> Updated;
    Event<UserChatMessage*> OnNewMessageReceived, OnNewPinnedMessage;
    Event<CommunityRequest*> OnNewCommunityRequest, OnCommunityRequestRemove;
    Event<CommunityInvite*> OnNewCommunityInvite;
    Event<Treat*> OnNewNotificationReceived, OnCommunityNotificationUpdated;
    Event<CommunityGift*> OnNewGiftReceived, OnCommunityGiftUpdated;
    /// One that was renewed counts as new.
    Event<const ItemRequestList&> OnNewCommunityItemRequest, OnCommunityItemRequestsUpdated;

    // --- Records ---

    /// The lines, item requests and gifts of the player's own team.
    void Update(const ServerCommunity& record);
    void AddNotice(const ServerChatMessageNotice& notice);
    /// To the player; the server may send it again.
    static inline ScreenCall<void(const CommunityNotice& notice)> ShowNotice;
    void UpdateInvites(const std::vector<ServerChatMessageInvite>& invites);
    void AddNotifications(const std::vector<ServerChatMessageNotification>& notifications);
    void UpdatePinnedMessage(const ServerChatMessage* message);
    /// All who wait to be let in, and since when. Whoever else was listed has had their answer.
    void SetRequests(const OrderedMap<std::string, int>& applicants);
    void SetNewRequest(const std::string& uid, int time);
    void RemoveRequest(const std::string& uid);
    void RemoveInvite(int cid);

    void OnEnterCommunity();
    void OnExitCommunity() { OnEnterCommunity(); }
    /// The whole chat is about to come again, as it was at `sentAt`. What the server no longer has goes,
    /// unless it is newer. The rest stays the same objects, as the player may be looking at them.
    void OnSoftGameReload(const ServerCommunity& whole, std::int64_t sentAt);

    // --- What the player does ---

    /// The line comes back from the server like anybody's. Rejected when it didn't get there, of which the
    /// player has heard by then.
    Promise<> SendMessage(const std::string& text) const;
    /// Rejected at once while a request of that kind is on its way.
    Promise<> SendItemRequest(int itemId, int count);
    bool LiveRequestInProcess = false, CollectionsRequestInProcess = false;
    /// False when nothing was given; after a failure it can be tried again.
    Promise<bool> GiveRequestItem(Keep<CommunityItemRequestBase> request);
    Event<> OnRequestsInProcessUpdate;
    void TryCollectRequestItems(bool withoutPause = false);

    void OnChatShow();
    void OnChatClose();
    bool IsChatShowed() const { return _isChatShowed; }
    void UpdateState() const { Updated.Raise(); }

    // --- What deserves a look ---

    Observable<bool> HasNotify; ///< told again after every change, also when it stays
    Observable<std::int64_t> LastChatMessage;
    bool SomeonePutToMyItemRequest = false;
    void NotifyStateUpdate(bool checkItemRequests, bool checkInvites, bool checkMyRequest);

    int PlayerRequestsCount() const;
    int OtherRequestsCount() const;
    int AllRequestsCount() const { return OtherRequestsCount() + PlayerRequestsCount(); }
    int OtherOfferTeamRewardCount() const;
    int GetCommunityGiftsCount() const;
    int GetNewMessagesCount() const;

    // --- Look-ups; null for none ---

    ItemRequestList GetAllItemRequests(bool activeOnly, bool noSelf) const;
    CommunityItemRequestBase* GetItemRequestByUid(const std::string& uid, int tokenRequestId) const;
    CommunityItemRequestBase* GetMyFreeItemRequest() const;
    /// The player's that still runs, else one that has something left to collect.
    CommunityItemRequestBase* LastUserRequestLives() const;
    CommunityItemRequestBase* LastUserRequestCollection() const;

    std::vector<Keep<Treat>> GetAllOfferTeamRewardNotifications(bool activeOnly, bool noSelf) const;
    /// The latest.
    Treat* GetOfferTeamNotificationBySenderId(const std::string& senderId, int type, int index) const;
    CommunityGift* GetGiftByTypeSenderAndTime(const std::string& senderId, const std::string& passType,
                                              std::int64_t endTime) const;
    CommunityInvite* GetInviteByCommunityId(int communityId) const;
    CommunityNotice* GetNoticeByCommunityId(int communityId) const;

private:
    /// True when it has added anything.
    bool UpdateChat(const std::vector<ServerChatMessage>& lines);
    void OnNewMessage(const ServerChatMessage& line);
    void OnChatMessageNotifUpdate(std::int64_t time, bool system);
    void UpdateRequests(const OrderedMap<std::string, OrderedMap<int, ServerChatMessageRequest>>& requests);
    void UpdateNotification(const ServerChatMessageNotification& record);
    void UpdateGiftData(const std::string& passType, const std::string& sender,
                        const ServerCommunityGiftData& record);
    /// What was given before the player came is not theirs.
    bool IsSinceEntering(const ServerChatMessage& record) const;
    bool IsTreat(const ServerChatMessageNotification& record) const;
    void OnTimer();

    const Ref<UserData> _user;
    bool _isChatShowed = false;
    std::int64_t _lastReqTm = 0;
    Subscription _timer, _newestLine;
};
