#pragma once

#include "gameplay/level/GameStats.h"
#include "profile/HeldItems.h"
#include "ui/framework/windows/AbstractWindow.h"

class HUDContent;
struct BaseApiResponse;

/// What the windows of a won level share: a first second in which nothing closes them, and the way out. They
/// close under the curtain that follows a level, and their rewards, held back until then, fly to the menu's
/// counters.
class AbstractWinScreen : public AbstractWindow {
    COMPONENT(AbstractWinScreen, AbstractWindow)
public:
    static constexpr float ANIM_DELAY = 0.3f, FLY_DURATION = 0.9f;
    static constexpr float MusicDelay = 2.5f; ///< the fanfare is over by then
    static constexpr int COIN_PILES = 10;

    /// Resolved when the rewards are on their way and the curtain has gone.
    const Promise<> AnimPromise = Promise<>::Pending();

    void Close() override;
    /// Nothing follows.
    void ForceClose() override;

protected:
    /// `onContinue` leaves the level; `beforeClose`, if there is one, is waited for while the window still
    /// stands.
    void Begin(const BaseApiResponse& resp, Keep<GameStats> stats, Callback<> onContinue,
               Callback<Promise<>()> beforeClose);
    void AddRewards(const std::vector<ItemCount>& rewards);
    bool TakesTaps() const { return CanClose && !_wasClosedOnce; }
    void OnClose() override;

    /// ANIM_DELAY after the window has opened.
    virtual void OpenAnimation() = 0;
    /// Begins while the window is still there, and outlasts it.
    virtual Promise<> CloseAnimation() = 0;
    /// Until the curtain has lifted enough. Abandoned when the HUD goes.
    Promise<> WaitForMenu() const;
    /// From this place of the world; zero is the middle of the screen.
    void DropRewards(Vector3 from, bool needUp);

    Keep<GameStats> _stats;
    std::vector<ItemCount> _rewards;
    HeldItems _held;
    float _flyDuration = 0.7f;

private:
    Promise<> Leave();
    Promise<> Finish();

    Callback<> Continue;
    Callback<Promise<>()> BeforeClose;
    const Promise<> _advertPromise = Promise<>::Pending();
    bool _wasClosedOnce = false;
};
