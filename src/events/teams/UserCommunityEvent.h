#pragma once

#include "core/UpCall.h"
#include "events/EventRatingData.h"
#include "events/UserEvent.h"

/// An event that a team plays together. The members are ranked by their points. One object serves all runs of
/// the event.
class UserCommunityEvent : public UserEvent {
public:
    /// The team's members, sorted by their status in the event, and then by their points. Players who are
    /// still applying to the team are left out.
    std::vector<EventParticipantData> Participants;
    /// The prizes for places within the team, beginning with the first place.
    std::vector<ItemCount> PositionRewards;
    Event<> OnUpdate;

    int GetUserScore(const std::string& uid) const { return UsersScore.Get(uid); }
    int Score() const { return GetUserScore(CurrentUid()); }
    /// The member's place within the team; 0 unless the member's status is `Play`.
    int GetPlaceForParticipant(const std::string& uid) const;
    virtual std::optional<ItemCount> GetRewardForParticipant(const std::string& uid) const;
    /// Updates the list of members if their number has changed.
    void UpdateParticipants();

    virtual bool IsNeedShowDrop() const { return IsStartedAndInited(); }
    /// Lets the points of a won level fly into the event's icon.
    Promise<> ShowDrop(int points);

    // --- Joining and ending the event ---
    /// Joins the event, and opens its window. A player without a team is led to the list of teams.
    Promise<> OnPlayBtnClick();
    /// Waits until the player enters a team, and then opens the event in the menu.
    void SubscribeCheckCommunity();
    virtual Promise<> EndEvent();
    /// Copies the values of another event of the same type, but not its push channel.
    void UpdateByEvent(const UserEvent* other) final;
    void Free() override;

    static inline ScreenCall<void(UserCommunityEvent*)> ShowEnterWindow;
    static inline ScreenCall<void()> SelectTeamsTab, SelectMainTab;

protected:
    /// Forgets the team's points and the rewards that were taken, because a new run of the event begins.
    virtual void BeginRun() = 0;
    /// Copies the values that only this type of event has. `other` is of the same class as this event.
    virtual void CopyFrom(const UserCommunityEvent& other) = 0;
    /// Reads the values that `ServerCommunityEventData` itself lacks, such as PositionRewards. `record` is of
    /// the derived class for this event's type.
    virtual void Read(const ServerCommunityEventData& record) = 0;
    virtual bool HasJoined(const UserData& member) const = 0;
    virtual bool CheckEventLock(const UserData& member) const { return false; }

    /// Opens the event's window if the player takes part, and otherwise the invitation.
    void ShowRunning();
    /// The level that the event needs, if the general timetable (GlobalSchedule) says it.
    std::optional<int> ScheduledLevel() const;
    /// The prize for this place, from a list that begins with the first place. Nothing if the place wins no
    /// prize.
    static std::optional<ItemCount> RewardAt(const std::vector<ItemCount>& rewards, int place);

    OrderedMap<std::string, int> UsersScore;

private:
    void internal_Update(const ServerCommunityEventData& record) final;
    void UpdateParticipantList();
    Promise<> ShowEventEnterWindow();

    int _runId = -1;
    std::size_t _participantsCount = 0; ///< members at the last update, including those who are applying
    Subscription _teamWait;
};
