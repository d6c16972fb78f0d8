#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

class UserData;

/// The player's progress towards the next token for the wheel of fortune. Each won level is a point, and
/// later tokens cost more points. If the progress began too long ago, the next loading of the game resets it.
/// The player's settings store all of that.
class UserWheel : public Counted {
public:
    explicit UserWheel(UserData* user);

    /// The first level at which the player can use the wheel.
    const int MinLevel;
    bool CanGetByLevel() const;

    int WheelProgress() const;
    void SetWheelProgress(int progress);
    /// The number of tokens that the player has got since the last reset of the progress.
    int WheelProgressStep() const;
    /// The number of points for the next token. 0 if the settings have no such numbers; then there are no
    /// tokens.
    int WheelProgressNeed() const;
    bool CanGetWheelToken() const;
    Event<> OnUpdateProgress;
    void TriggerUpdate() const { OnUpdateProgress.Raise(); }

    /// Adds a point, unless the player still has a token or enough points for one. Views show the point after
    /// the next `TriggerUpdate`.
    void OnLevelWon();
    Promise<> TryGetTokenOperation();
    Promise<> RefreshProgress();
    /// Gives the player a token if enough points are there, and resets old progress. Does so only once after
    /// each loading of the game, as soon as the player can use the wheel.
    void InitTimeOnce();

private:
    const Ref<UserData> _user;
    bool _timeInited = false;
};
