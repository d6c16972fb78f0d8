#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/events/common/EventWindow.h"
#include "ui/windows/events/pass/PassThresholdView.h"

class PassCafeCashboxView;
class PassCafeProgressBar;
class ScrollRect;
class UserPassCafe;

/// The main window of the café pass: a list of the steps, where the player takes the rewards, with the cash
/// box at its end. The window is hidden while a reward flies to the counters.
class PassCafeWindow final : public EventWindow {
    COMPONENT(PassCafeWindow, EventWindow)

public:
    static PassCafeWindow* Of(UserPassCafe* pass);

    /// Shows how the padlocks of the premium rewards open, after the player has bought the premium pass.
    Promise<> AfterActivate();
    Promise<> ScrollToElement(const Object* target, float duration);
    Promise<> ScrollToCurrentPanel(float duration);

    UserPassCafe* UserPass() const;
    const PrototypeList<PassThresholdView>& ViewList() const { return _viewList; }

    Ref<PassCafeProgressBar> ProgressBar;
    Ref<BasicButton> ProgressButton;

private:
    bool AnimationOnAppear() const override { return false; }
    bool AnimationOnDisappear() const override { return false; }

    void Init(UserPassCafe* pass);
    void OnTimer() override;
    void UpdateVisual();
    bool IsOnSale() const;
    /// The key of the text that explains why a premium reward or the cash box is locked. The key is `toBuyer`
    /// if the player can still buy the premium pass.
    const char* WhyLocked(const char* toBuyer) const;
    void InitRow(PassThresholdView* row, const PassThreshold& threshold);

    void OnRewardClicked(PassRewardView* cell);
    Promise<> OnRewardTake(Ref<PassRewardView> cell);
    Promise<> FlyReward(std::vector<ItemCount> drop, Vector3 from);
    static void OnCircleHint(const PassThresholdView& row);
    void OnCashboxOpen();
    void OnCashboxHint() const;

    Ref<PassThresholdView> _rowTemplate;
    Ref<BasicButton> _infoBtn;
    Ref<ScrollRect> _scrollRect;
    Ref<Text> _passLabel;
    Easing _scrollEase = Easing::InOutQuart;
    Ref<PassCafeCashboxView> _cashboxView;
    Ref<ButtonText> _activatePassBtn;
    Ref<Object> _activatedPanel;

    PrototypeList<PassThresholdView> _viewList;
    Ref<Object> _currentPanel;
};
