#pragma once

#include "core/UpCall.h"
#include "engine/core/Event.h"

struct BonusChestSettings;

/// Decides when the balloon with a chest behind an advert flies over the main screen.
class UserBonusChestData : public Counted {
public:
    /// The first option of the configuration that is available; null if none is.
    const BonusChestSettings* Current() const;

    /// From now on it comes into the menu as soon as a chest can be had: adverts need some time after each
    /// start.
    void FollowMenu();
    /// Shows or hides it. While it flies, it is checked again at every change of the player.
    void TryShowBalloonView();
    void ShowBalloonView();
    void HideBalloonView();
    /// The tap on the balloon.
    Promise<> TryShowBonusWindow(const BonusChestSettings* settings);
    void Free() { _recheck.End(); }

    static inline ScreenCall<bool()> IsBalloonVisible;
    static inline ScreenCall<void(const BonusChestSettings*)> ShowBalloon;
    static inline ScreenCall<void()> HideBalloon;

private:
    Subscription _recheck, _menuLook;
};
