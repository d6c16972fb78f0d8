#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

class UserData;

/// The way to the next spin of the wheel of fortune: each win is a point, and each token needs more points
/// than the last. After a while a start of the game sets both back. It is all kept in the player's settings.
class UserWheel : public Counted {
public:
    explicit UserWheel(UserData* user);

    /// From which the wheel is open.
    const int MinLevel;
    bool CanGetByLevel() const;

    int WheelProgress() const;
    void SetWheelProgress(int progress);
    /// Tokens taken since it was last set back.
    int WheelProgressStep() const;
    /// 0 when the configuration has no steps; then there is no progress and no token.
    int WheelProgressNeed() const;
    bool CanGetWheelToken() const;
    Event<> OnUpdateProgress;
    void TriggerUpdate() const { OnUpdateProgress.Raise(); }

    /// A token in hand pauses the progress. It shows with the next TriggerUpdate.
    void OnLevelWon();
    Promise<> TryGetTokenOperation();
    Promise<> RefreshProgress();
    /// Once in a run, as soon as the wheel is open.
    void InitTimeOnce();

private:
    const Ref<UserData> _user;
    bool _timeInited = false;
};
