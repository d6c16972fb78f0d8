#pragma once

#include "core/UpCall.h"
#include "events/UserEventScheduled.h"
#include "profile/UserData.h"

struct ServerFireEventData;

/// A contest from which players drop out, such as the hot kitchen. A player who wins a certain number of
/// levels in a row shares the prize with the other players who are left. A player who loses a level is out
/// for a while. The device itself applies these rules, in HungerHandlers.cpp and HungerRound.cpp.
class UserHungerBase : public UserEventScheduled {
public:
    using Players = std::vector<Keep<UserData>>;

    Event<> Updated;

    int SavedEventId = 0; ///< the run of the event that the player has joined
    int RoomId = 0;
    bool IsClosed = false;
    bool IsLose = false;
    OrderedMap<std::string, Keep<UserData>> EventUsers;
    std::vector<ItemCount> Reward;
    std::int64_t EndRoundTime = 0;
    int SavedNeedLevel = 0;
    int NeedScore = 2;
    int CurrentScore = 0; ///< levels played in this round, including the one that was lost
    int InitialPlayersCount = 0;
    int PlayersCount = 0;

    // The values from which the window animates the next step.
    int LastSeenScore = -1;
    int LastSeenPlayersCount = -1;
    void UpdateLastSeenValues();

    // --- The player's state in the contest ---

    bool IsInited() const override { return RoomId > 0 && !IsLeftBehind(); }
    bool IsAvailable() const override { return !EndFlag() && !IsClosed; }
    bool IsActive() const;
    bool HaveLevelSaved() const;
    /// True if the timetable has a run of the event that the player hasn't joined.
    bool NeedNewInit() const { return ScheduleId != 0 && ScheduleId != SavedEventId; }
    bool CanPlay() const;
    /// True if the player is out, or has won as many levels as needed.
    bool IsDecided() const { return IsLose || CurrentScore >= NeedScore; }
    bool CanTakeReward() const { return !IsEnded() && !IsLose && CurrentScore >= NeedScore; }
    bool OnLoseState() const { return IsLose && LoseTryAgainTimeLeft() > 0; }
    std::int64_t LoseTryAgainTimeLeft() const override { return WaitLeft(LoseTryAgainTime(), _pause); }

    std::int64_t TimeEndRoundLeft() const;
    /// Seconds until the end of the player's round or, if no round is running, until the end of the event.
    std::int64_t TimeLeft() const override;
    std::string TimeLeftString() const override;
    /// The text for a player who is out. It says how long they must wait before they can join again, or that
    /// the contest is over for them.
    std::string DescFail() const;
    /// The text of the invitation. It says how much time a player has after joining.
    std::string StartDesc() const override;

    /// All players of the room but the current one, in the room's order.
    Players Others() const;
    /// The other players with whom a winner shares the prize, but not more than `count`.
    Players GetWinners(int count = std::numeric_limits<int>::max()) const;

    // --- Joining and leaving ---

    Promise<> StartEvent() override;
    /// Ends the player's round, and returns the player's share of the prize; empty if there is none.
    Promise<std::vector<ItemCount>> EndEvent(bool showReward);

    void UpdateSchedule(const ServerScheduleItem& schedule) override;
    void Update(const ServerEventData& record) override;

    // --- The contest's scene, icon and windows ---

    /// True while the contest's own scene belongs behind the board.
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
    /// Shows the contest's window. Resolved when the window has closed, and the player has seen the prize if
    /// there is one.
    virtual Promise<> ShowMainWindow(bool firstOpen, bool forShowProgress) = 0;
    virtual void ShowInfoWindow(bool withAnimation) = 0;

    static inline ScreenCall<Promise<>(const ItemCount& share, const Players& winners)> ShowReward;

protected:
    std::vector<ItemCount> _scheduleReward;

private:
    /// True if the player hasn't joined the run that the timetable lists now, and has neither time nor a
    /// prize left in an earlier run.
    bool IsLeftBehind() const { return NeedNewInit() && TimeEndRoundLeft() < 1 && !CanTakeReward(); }
    void UpdateUsers(const ServerFireEventData& record);
    void UpdateNumbers(const ServerFireEventData& record);
    std::int64_t _pause = 0; ///< seconds that a player who has lost must wait
    /// Seconds that a round lasts after joining; 0 if it lasts until the event's end.
    std::int64_t _roundTime = 0;

    void ClearData();
    void Dispose();
};
