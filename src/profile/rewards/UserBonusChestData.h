#pragma once

#include "core/UpCall.h"
#include "engine/core/Event.h"

struct BonusChestSettings;

/// Shows and hides the balloon with the bonus chest, which flies over the menu. The player gets the chest for
/// watching an advert.
class UserBonusChestData : public Counted {
public:
    /// The first bonus chest in the settings that is available now, or null.
    const BonusChestSettings* Current() const;

    /// Checks every second whether a bonus chest is available, and then shows the balloon in the menu.
    void FollowMenu();
    /// Shows the balloon if a bonus chest is available, or else hides it.
    void TryShowBalloonView();
    void ShowBalloonView();
    void HideBalloonView();
    /// Opens the window with the bonus chest, if that is still available. Afterwards hides the balloon that
    /// offers the chest.
    Promise<> TryShowBonusWindow(const BonusChestSettings* settings);
    void Free() { _recheck.End(); }

    static inline ScreenCall<bool()> IsBalloonVisible;
    static inline ScreenCall<void(const BonusChestSettings*)> ShowBalloon;
    static inline ScreenCall<void()> HideBalloon;

private:
    Subscription _recheck, _menuLook;
};
