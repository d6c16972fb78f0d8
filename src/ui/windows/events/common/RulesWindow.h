#pragma once

#include "core/Locker.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Explains something in a few steps, each a picture with a text. As a lesson the steps pop in one after
/// another while the input is locked, and only "continue" leads on. The template is Events/Rules, with an
/// Events/RuleStep for each step.
class RulesWindow : public AbstractWindow {
    COMPONENT(RulesWindow, AbstractWindow)
public:
    static constexpr float SCALE_TIME = 0.5f, SCALE_DELAY = 0.25f;

protected:
    void SetTexts(const std::string& title, const std::vector<std::string>& steps);
    /// Everything at once, with a "play" button.
    void ShowPlain(Callback<> play);
    void ShowAsLesson(std::string lockKey);

    TweenSequence GetAppearAnimation() override;
    void OnShow() override;

    Ref<ButtonText> _continueButton;

private:
    Ref<Text> _title;
    std::vector<Ref<Object>> _targetTransforms; ///< what pops in; their texts are the steps'
    Ref<Object> _closeButton;
    bool _isLesson = false;
    LockHold _lock;
};
