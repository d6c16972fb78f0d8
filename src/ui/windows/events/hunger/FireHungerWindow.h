#pragma once

#include "ui/windows/events/common/EventWindow.h"

class BasicButton;
class ButtonText;
class FireHungerCrowd;
class FireHungerStartPanel;
class FireHungerTutorial;
class SkeletonGraphicAnimationController;
class UserFireHunger;

/// The main window of the hot kitchen: shelves over a rising fire, with pictures of the players. After a won
/// round, the player gets the prize by closing the window.
class FireHungerWindow final : public EventWindow {
    COMPONENT(FireHungerWindow, EventWindow)
public:
    static FireHungerWindow* Of(UserFireHunger* hunger, bool firstOpen, bool forShowProgress);

    /// Resolved when the player has closed the window and, after a won round, has seen the prize.
    const Promise<> CloseRewardPromise = Promise<>::Pending();

    void OnLateUpdate() override;

protected:
    bool AnimationOnAppear() const override { return false; }
    void OnShow() override { Perform(); }
    void OnTimer() override;
    void OnClose() override;

private:
    UserFireHunger& Hunger() const;
    void Init(UserFireHunger* hunger, bool firstOpen, bool forShowProgress);
    void SetupButtons();
    void ShowLevels(int score);
    void ShowPlayers(int count);

    Promise<> Perform();
    Promise<> PlayNextStepAnim();
    void PlayJump();
    /// Returns the number N of the animation "st_N" for this score.
    int StageOf(int score) const;
    Promise<> PlayOnStage(const std::vector<std::string>& clips);

    Ref<BasicButton> _infoBtn, _tapToContinueButton;
    Ref<ButtonText> _playButton;
    Ref<Object> _leftPanel, _rightPanel, _failedPanel;
    Ref<Text> _failedText, _levelsCountText, _playersCountText;
    Ref<SkeletonGraphicAnimationController> _backgroundAnim, _fireAnim;
    Ref<FireHungerCrowd> _crowd;
    Ref<FireHungerTutorial> _tutorial;
    Ref<FireHungerStartPanel> _fireHungerStartPanel;

    bool _isJoining = false, _forShowProgress = false;
    std::optional<float> _lastDropHeight;
};
