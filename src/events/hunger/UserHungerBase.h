#pragma once

#include "core/UpCall.h"
#include "events/UserEventScheduled.h"
#include "profile/UserData.h"

struct ServerFireEventData;

/// A contest of elimination: a player who wins so many levels in a row shares the prize with the few that are
/// left, and one who loses a level is out for a while. Its rules run on the device's own server; this object
/// mirrors their record and remembers what the player has seen of it.
class UserHungerBase : public UserEventScheduled {
public:
    using Players = std::vector<Keep<UserData>>;

    Event<> Updated;

    int SavedEventId = 0; ///< the run that the player has joined
    int RoomId = 0;
    bool IsClosed = false;
    bool IsLose = false;
    OrderedMap<std::string, Keep<UserData>> EventUsers;
    std::vector<ItemCount> Reward;
    std::int64_t EndRoundTime = 0;
    int SavedNeedLevel = 0;
    int NeedScore = 2;
    int CurrentScore = 0; ///< the level that was lost counts too
    int InitialPlayersCount = 0;
    int PlayersCount = 0;

    // From where the window plays the next step; -1 for nothing seen yet.
    int LastSeenScore = -1;
    int LastSeenPlayersCount = -1;
    void UpdateLastSeenValues();

    // --- Where the player stands ---

    bool IsInited() const override { return RoomId > 0 && !IsLeftBehind(); }
    bool IsAvailable() const override { return !EndFlag() && !IsClosed; }
    bool IsActive() const;
    bool HaveLevelSaved() const;
    /// The timetable has a run that the player hasn't joined.
    bool NeedNewInit() const { return ScheduleId != 0 && ScheduleId != SavedEventId; }
    bool CanPlay() const;
    /// Whatever the clock says.
    bool IsDecided() const { return IsLose || CurrentScore >= NeedScore; }
    bool CanTakeReward() const { return !IsEnded() && !IsLose && CurrentScore >= NeedScore; }
    bool OnLoseState() const { return IsLose && LoseTryAgainTimeLeft() > 0; }
    std::int64_t LoseTryAgainTimeLeft() const override { return WaitLeft(LoseTryAgainTime(), _pause); }

    std::int64_t TimeEndRoundLeft() const;
    /// Of the round, and after that of the run.
    std::int64_t TimeLeft() const override;
    std::string TimeLeftString() const override;
    /// Tells a player who is out when they may come back. Their pause begins once they have read that.
    std::string DescFail() const;
    /// The invitation shows how long the run can be joined, and this how long one may then play.
    std::string StartDesc() const override;

    /// All of the room but the player, in its order.
    Players Others() const;
    /// As many of them as are still in.
    Players GetWinners(int count = std::numeric_limits<int>::max()) const;

    // --- Joining and leaving ---

    Promise<> StartEvent() override;
    /// Gives the player's share; nothing unless all steps are done.
    Promise<std::vector<ItemCount>> EndEvent(bool showReward);

    void UpdateSchedule(const ServerScheduleItem& schedule) override;
    void Update(const ServerEventData& record) override;

    // --- What is seen ---

    /// Levels are played in a scene of the event's own.
    virtual bool NeedChangeLocation() const { return CanPlay(); }
    virtual std::string LocationPath() const { return "Locations/location_hunger_" + Type(); }
    virtual int LocationState() const { return 0; }

    bool NeedShowIcon() const override;
    bool NeedShowAlarm() const override;
    bool NeedShowWindowOnAdd() const override { return false; }
    bool NeedWindowShow() const override;
    void OnIconClick(const LogParams&) override { ShowWindowOnIconClick(); }
    Promise<> ShowWindowOnIconClick();
    void ShowMainWindow(const LogParams&) override { ShowMainWindow(false, false); }
    /// Resolved when it has closed, and the prize too if that ends the player's entry.
    virtual Promise<> ShowMainWindow(bool firstOpen, bool forShowProgress) = 0;
    virtual void ShowInfoWindow(bool withAnimation) = 0;

    static inline ScreenCall<Promise<>(const ItemCount& share, const Players& winners)> ShowReward;

protected:
    std::vector<ItemCount> _scheduleReward;

private:
    /// The timetable has gone on to the next run, and the player's round has run out: no record says that
    /// they are out. It is never noted, because the clock may be wrong.
    bool IsLeftBehind() const { return NeedNewInit() && TimeEndRoundLeft() < 1 && !CanTakeReward(); }
    void UpdateUsers(const ServerFireEventData& record);
    void UpdateNumbers(const ServerFireEventData& record);
    std::int64_t _pause = 0;     ///< for who has lost
    std::int64_t _roundTime = 0; ///< from joining on; 0 if a round ends with its run

    void ClearData();
    void Dispose();
};
