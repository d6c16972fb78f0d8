#pragma once

#include "core/UpCall.h"
#include "events/EventRatingData.h"
#include "events/UserEvent.h"

/// An event that is played in a team, whose members are ranked by their points. It comes with the team's
/// record, and one object serves all its runs. A player without a team is led to the teams, and back here.
class UserCommunityEvent : public UserEvent {
public:
    /// The team without its applicants, by place: those with points, those who have only joined, those who
    /// stay out.
    std::vector<EventParticipantData> Participants;
    std::vector<ItemCount> PositionRewards; ///< for the places within the team, from the first
    Event<> OnUpdate;

    int GetUserScore(const std::string& uid) const { return UsersScore.Get(uid); }
    int Score() const { return GetUserScore(CurrentUid()); }
    /// 0 for members without points.
    int GetPlaceForParticipant(const std::string& uid) const;
    virtual std::optional<ItemCount> GetRewardForParticipant(const std::string& uid) const;
    /// Members come and go without a record of the event: windows call this every second.
    void UpdateParticipants();

    virtual bool IsNeedShowDrop() const { return IsStartedAndInited(); }
    /// A level's points fly into its icon.
    Promise<> ShowDrop(int points);

    // --- The way in and out ---
    /// Joins and opens its window; without a team it leads to the teams.
    Promise<> OnPlayBtnClick();
    /// Comes up again once the player has entered a team.
    void SubscribeCheckCommunity();
    virtual Promise<> EndEvent();
    /// Takes over all that another of its kind knows; the channel stays with that one.
    void UpdateByEvent(const UserEvent* other) final;
    void Free() override;

    static inline ScreenCall<void(UserCommunityEvent*)> ShowEnterWindow;
    static inline ScreenCall<void()> SelectTeamsTab, SelectMainTab;

protected:
    /// Forgets what a record of the next run may leave out.
    virtual void BeginRun() = 0;
    /// The event is of its own kind.
    virtual void CopyFrom(const UserCommunityEvent& other) = 0;
    /// The record is of its own kind.
    virtual void Read(const ServerCommunityEventData& record) = 0;
    virtual bool HasJoined(const UserData& member) const = 0;
    virtual bool CheckEventLock(const UserData& member) const { return false; }

    /// Its window for those who take part, else the invitation.
    void ShowRunning();
    /// As the general timetable says, if it does.
    std::optional<int> ScheduledLevel() const;
    /// None for a place outside the list.
    static std::optional<ItemCount> RewardAt(const std::vector<ItemCount>& rewards, int place);

    OrderedMap<std::string, int> UsersScore;

private:
    void internal_Update(const ServerCommunityEventData& record) final;
    void UpdateParticipantList();
    Promise<> ShowEventEnterWindow();

    int _runId = -1;
    std::size_t _participantsCount = 0; ///< with the applicants
    Subscription _teamWait;
};
