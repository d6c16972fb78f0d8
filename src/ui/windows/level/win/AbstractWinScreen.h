#pragma once

#include "gameplay/level/GameStats.h"
#include "profile/HiddenRewards.h"
#include "ui/framework/windows/AbstractWindow.h"

class HUDContent;
struct BaseApiResponse;

/// The base of the windows after a won level. When the player closes such a window, the level's rewards fly
/// to the menu.
class AbstractWinScreen : public AbstractWindow {
    COMPONENT(AbstractWinScreen, AbstractWindow)
public:
    static constexpr float ANIM_DELAY = 0.3f, FLY_DURATION = 0.9f;
    /// Seconds until the menu's music starts; the fanfare is over by then.
    static constexpr float MusicDelay = 2.5f;
    static constexpr int COIN_PILES = 10;

    /// Resolved when the rewards have begun to fly to the menu, and the promise of UserAds::OnLevelEnd has
    /// ended.
    const Promise<> AnimPromise = Promise<>::Pending();

    void Close() override;
    /// Closes the window without calling the caller's `onContinue`, and without rewards that fly.
    void ForceClose() override;
    /// Keeps the window hidden if the player has left it, and an event's window came before the menu.
    Promise<> Maximize() override;

protected:
    /// Sets the window up. When the player closes it, the window first calls `beforeClose` and waits for its
    /// promise. Then it closes and calls `onContinue`, which leaves the level.
    void Begin(const BaseApiResponse& resp, Keep<GameStats> stats, Callback<> onContinue,
               Callback<Promise<>()> beforeClose);
    void AddRewards(const std::vector<ItemCount>& rewards);
    bool TakesTaps() const { return CanClose && !_wasClosedOnce; }
    void OnClose() override;

    /// Called ANIM_DELAY seconds after `Begin`.
    virtual void OpenAnimation() = 0;
    /// Lets the rewards fly to the menu. Can go on after the window has gone.
    virtual Promise<> CloseAnimation() = 0;
    /// Resolved at about the time when the loading screen uncovers the menu.
    Promise<> WaitForMenu() const;
    /// Lets the rewards fly from this position in the world to the menu. A zero vector stands for the middle
    /// of the screen.
    void DropRewards(Vector3 from, bool needUp);

    Keep<GameStats> _stats;
    std::vector<ItemCount> _rewards;
    HiddenRewards _held;
    float _flyDuration = 0.7f;

private:
    Promise<> Leave();
    Promise<> Finish();

    Callback<> Continue;
    Callback<Promise<>()> BeforeClose;
    const Promise<> _advertPromise = Promise<>::Pending();
    bool _wasClosedOnce = false;
};
