#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

class UserData;

/// The player's progress towards the next token for the wheel of fortune. Won levels bring points. The
/// player's settings store the progress.
class UserWheel : public Counted {
public:
    explicit UserWheel(UserData* user);

    /// The first level at which the player can use the wheel.
    const int MinLevel;
    bool CanGetByLevel() const;

    int WheelProgress() const;
    void SetWheelProgress(int progress);
    /// The number of tokens that the progress has brought since the last RefreshProgress().
    int WheelProgressStep() const;
    /// The number of points for the next token. 0 if the settings have no such numbers.
    int WheelProgressNeed() const;
    bool CanGetWheelToken() const;
    Event<> OnUpdateProgress;
    void TriggerUpdate() const { OnUpdateProgress.Raise(); }

    /// Adds a point, unless the player can't use the wheel yet, still has a token, or has enough points for
    /// one. Views show the point after the next `TriggerUpdate`.
    void OnLevelWon();
    Promise<> TryGetTokenOperation();
    Promise<> RefreshProgress();
    /// Gives the player a token if enough points are there, and resets old progress. Does so only once after
    /// each loading of the game.
    void InitTimeOnce();

private:
    const Ref<UserData> _user;
    bool _timeInited = false;
};
