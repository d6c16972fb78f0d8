#pragma once

#include "core/UpCall.h"
#include "events/EventRewards.h"
#include "events/UserRoomEvent.h"

/// A race: who has NeedScores points first? The server fills the room and pays the places; the player's own
/// points are counted on the device, the others' are pushed. It never has the state Ended: a race that the
/// player has left can be joined again as long as it runs.
class UserRaceBase : public UserRoomEvent {
public:
    using Items = std::vector<ItemCount>;

    int NeedScores = 1;

    /// The player has finished in a place with a prize.
    bool CanTakeReward() const { return Room.Scores() >= NeedScores && Room.Rewards.Has(Room.Place()); }
    /// Not all prizes have gone to others.
    bool CheckAnyRewards() const;
    bool IsCompleted() const { return IsInited() && (CanTakeReward() || !CheckAnyRewards()); }

    void Update(const ServerEventData& record) override;
    Promise<> StartEvent() override;
    /// For whoever has started it.
    virtual void AfterInit() { ShowMainWindow({}); }
    /// Gives the prize, which the player owns by then; perhaps nothing. See EventRewards::Fetch.
    Promise<Items> EndEvent(bool isAwaited);
    /// As the server has settled it when the player last ended a race.
    int EndPlace = 0;
    bool WasWon = false;
    /// Leaves the room, on this device only.
    void Dispose();

    // --- After a level ---

    virtual bool NeedShowDrop() const { return IsInited() && IsActive() && Room.Scores() < NeedScores; }
    /// The points fly into its icon.
    Promise<> ShowDrop();
    Promise<> OnLevelEnd() override;

    // --- Its windows ---

    std::string Desc() const override;
    std::string DescFail() const;
    bool NeedShowWindowOnAdd() const override { return !wasEnabledOnSession; }
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    /// The window moves everybody on from where it has last shown them.
    void SaveLastViewedScores() { _lastViewedScore = Room.RatingData.UsersScores; }
    bool HasLastViewedScore(const std::string& uid) const { return _lastViewedScore.Has(uid); }
    int GetLastViewedScore(const std::string& uid) const { return _lastViewedScore.Get(uid); }

    /// Resolved when it has closed.
    static inline ScreenCall<Promise<>(UserRaceBase*)> ShowWindow;
    static inline ScreenCall<void(UserRaceBase*)> ShowInvitation;

protected:
    virtual Promise<EventPrize> AskForEnd();
    void NoteResult() {
        EndPlace = Room.Place();
        WasWon = CanTakeReward();
    }
    /// What a won level is worth.
    virtual int PointsOfWin() const { return 1; }

private:
    static inline bool wasEnabledOnSession = false;
    static const bool _resets;
    OrderedMap<std::string, int> _lastViewedScore;
};
