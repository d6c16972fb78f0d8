#pragma once

#include "core/UpCall.h"
#include "events/EventRewards.h"
#include "events/UserRoomEvent.h"

/// A race: the first players with NeedScores points win prizes. The device counts the player's own points,
/// and gets the rivals' points from the server.
class UserRaceBase : public UserRoomEvent {
public:
    using Items = std::vector<ItemCount>;

    int NeedScores = 1;

    /// True if the player has reached the finish in a place that wins a prize.
    bool CanTakeReward() const { return Room.Scores() >= NeedScores && Room.Rewards.Has(Room.Place()); }
    /// False if the rivals have already won all prizes.
    bool CheckAnyRewards() const;
    bool IsCompleted() const { return IsInited() && (CanTakeReward() || !CheckAnyRewards()); }

    void Update(const ServerEventData& record) override;
    Promise<> StartEvent() override;
    /// Shows the race's window. Called when the player has joined.
    virtual void AfterInit() { ShowMainWindow({}); }
    /// Ends the race for the player, and returns the prize (see EventRewards::Fetch). Empty if the player has
    /// won none.
    Promise<Items> EndEvent(bool isAwaited);
    /// The player's place at the end of the race. Known after EndEvent.
    int EndPlace = 0;
    bool WasWon = false;
    /// Leaves the room on this device. The server isn't told.
    void Dispose();

    // --- After a level ---

    virtual bool NeedShowDrop() const { return IsInited() && IsActive() && Room.Scores() < NeedScores; }
    /// Lets the points of a won level fly into the race's icon.
    Promise<> ShowDrop();
    Promise<> OnLevelEnd() override;

    // --- The race's windows ---

    std::string Desc() const override;
    std::string DescFail() const;
    bool NeedShowWindowOnAdd() const override { return !wasEnabledOnSession; }
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    /// Notes the players' present points, so that the race's window can animate the changes when it opens
    /// again.
    void SaveLastViewedScores() { _lastViewedScore = Room.RatingData.UsersScores; }
    bool HasLastViewedScore(const std::string& uid) const { return _lastViewedScore.Has(uid); }
    int GetLastViewedScore(const std::string& uid) const { return _lastViewedScore.Get(uid); }

    /// Shows the race's window. Resolved when the window has closed.
    static inline ScreenCall<Promise<>(UserRaceBase*)> ShowWindow;
    static inline ScreenCall<void(UserRaceBase*)> ShowInvitation;

protected:
    virtual Promise<EventPrize> AskForEnd();
    void NoteResult() {
        EndPlace = Room.Place();
        WasWon = CanTakeReward();
    }
    /// The number of points that a won level brings.
    virtual int PointsOfWin() const { return 1; }

private:
    static inline bool wasEnabledOnSession = false;
    static const bool _resets;
    OrderedMap<std::string, int> _lastViewedScore;
};
