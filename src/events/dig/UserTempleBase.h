#pragma once

#include "events/UserEventScheduled.h"
#include "net/records/ServerTemples.h"

/// A dig: won levels give pickaxes, each pickaxe uncovers a cell, and a field pays when all that it hides is
/// found. The server begins and ends it; the fields are laid out and played on the device.
class UserTempleBase : public UserEventScheduled {
public:
    /// The window has come by itself once because the pickaxes are enough for the whole field.
    static inline bool WasShownOnEnaughToComplete = false;

    Event<> Updated;
    Observable<int> PicksCount;
    /// Present once the player has joined. Every answer replaces them: keep an index, never a pointer.
    MaybeList<LocalTempleField> Fields;

    bool IsInited() const override { return static_cast<bool>(Fields); }
    bool IsActive() const;
    bool IsCompleted() const { return IsInited() && TimeLeft() < 1; }
    /// The first that hasn't paid yet; -1 and null when there is none.
    int CurrentFieldIndex() const;
    const LocalTempleField* CurrentField() const;
    bool IsPicksEnaughToCompleteCurrentField() const;

    Promise<> StartEvent() override;
    Promise<> OpenBlock(int fieldId, Vector2Int position);
    Promise<> CollectFieldItems(int fieldId, std::vector<int> itemIndexes);
    /// Gives what the field has paid.
    Promise<std::vector<ItemCount>> FinishField(int fieldId);
    /// Rejected without a connection; it is tried again with the next record. `needLock` is for what the
    /// player has done: the clock holds nobody.
    static Promise<> EndEvent(std::string type, int scheduleId, bool needLock = false);

    void UpdateSchedule(const ServerScheduleItem& schedule) override;
    void Update(const ServerEventData& record) override;
    /// Ends the dig when its time is up.
    void CheckState() override;

    // --- What is seen ---

    bool NeedShowIcon() const override { return IsActive(); }
    bool NeedShowNotification() const { return HaveLevel() && (!IsInited() || TimeLeft() < 1); }
    bool NeedShowAlarm() const override { return NeedShowNotification(); }
    FrameColor EnterWindowColor() const override { return FrameColor::Brown; }

    virtual bool NeedShowDrop() const { return IsInited() && IsActive(); }
    /// So many pickaxes fly into its icon.
    virtual Promise<> ShowDrop(int levelDifficultyMultiplier);

    bool NeedWindowShow() const override;
    /// The invitation is due, or the field can be dug to its end.
    bool NeedWindowShowAfterLevel() const;
    void OnIconClick(const LogParams&) override { ShowWindowOnIconClick(); }
    Promise<> ShowWindowOnIconClick();
    void ShowMainWindow(const LogParams&) override { ShowMainWindowPromise(); }
    virtual Promise<> ShowMainWindowPromise() = 0;
    virtual Promise<> ShowEnterWindowPromise() = 0;

private:
    Promise<> EndInTime();

    bool _isEndDue = false; ///< waits for the server, or for a wrong clock to be set right
};
