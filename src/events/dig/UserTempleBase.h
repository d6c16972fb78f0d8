#pragma once

#include "events/UserEventScheduled.h"
#include "net/records/ServerTemples.h"

/// A dig: won levels bring pickaxes, and each pickaxe uncovers a cell of a field. The player gets a reward
/// for each field in which everything is found. The server decides the size and the reward of each field; the
/// device hides the items in it, and saves what is uncovered.
class UserTempleBase : public UserEventScheduled {
public:
    /// True if the dig's window was opened after the pickaxes had become enough for the whole field. The flag
    /// isn't saved.
    static inline bool WasShownOnEnaughToComplete = false;

    Event<> Updated;
    Observable<int> PicksCount;
    /// The fields of the dig; missing before the player has joined. An answer may replace the list, so code
    /// must keep an index and not a pointer.
    MaybeList<LocalTempleField> Fields;

    bool IsInited() const override { return static_cast<bool>(Fields); }
    bool IsActive() const;
    bool IsCompleted() const { return IsInited() && TimeLeft() < 1; }
    /// The first field whose reward the player hasn't got yet; -1 or null if there is none.
    int CurrentFieldIndex() const;
    const LocalTempleField* CurrentField() const;
    bool IsPicksEnaughToCompleteCurrentField() const;

    Promise<> StartEvent() override;
    Promise<> OpenBlock(int fieldId, Vector2Int position);
    Promise<> CollectFieldItems(int fieldId, std::vector<int> itemIndexes);
    /// Takes the reward of a field in which everything was found, and returns its items.
    Promise<std::vector<ItemCount>> FinishField(int fieldId);
    /// Tells the server that the dig has ended, and then deletes the saved fields. Rejected without a
    /// connection. `needLock` locks the input while the server is asked.
    static Promise<> EndEvent(std::string type, int scheduleId, bool needLock = false);

    void UpdateSchedule(const ServerScheduleItem& schedule) override;
    void Update(const ServerEventData& record) override;
    /// Ends the dig when its time is up.
    void CheckState() override;

    // --- The dig's icon and windows ---

    bool NeedShowIcon() const override { return IsActive(); }
    bool NeedShowNotification() const { return HaveLevel() && (!IsInited() || TimeLeft() < 1); }
    bool NeedShowAlarm() const override { return NeedShowNotification(); }
    FrameColor EnterWindowColor() const override { return FrameColor::Brown; }

    virtual bool NeedShowDrop() const { return IsInited() && IsActive(); }
    /// Lets the pickaxes of a won level fly into the dig's icon.
    virtual Promise<> ShowDrop(int levelDifficultyMultiplier);

    bool NeedWindowShow() const override;
    /// True if the invitation must be shown, or if the player hasn't seen yet that the pickaxes are enough
    /// for the whole field.
    bool NeedWindowShowAfterLevel() const;
    void OnIconClick(const LogParams&) override { ShowWindowOnIconClick(); }
    Promise<> ShowWindowOnIconClick();
    void ShowMainWindow(const LogParams&) override { ShowMainWindowPromise(); }
    virtual Promise<> ShowMainWindowPromise() = 0;
    virtual Promise<> ShowEnterWindowPromise() = 0;

private:
    Promise<> EndInTime();

    bool _isEndDue = false; ///< true if EndInTime must still be called
};
