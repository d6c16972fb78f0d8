#pragma once

#include "core/Locker.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// The base of the windows that explain rules in a few steps, each with a picture and a text. In a tutorial,
/// the steps appear one after another while the input is locked.
class RulesWindow : public AbstractWindow {
    COMPONENT(RulesWindow, AbstractWindow)
public:
    static constexpr float SCALE_TIME = 0.5f, SCALE_DELAY = 0.25f;

protected:
    void SetTexts(const std::string& title, const std::vector<std::string>& steps);
    /// Shows all steps at once, with a "play" button that calls `play`.
    void ShowPlain(Callback<> play);
    void ShowAsLesson(std::string lockKey);

    TweenSequence GetAppearAnimation() override;
    void OnShow() override;

    Ref<ButtonText> _continueButton;

private:
    Ref<Text> _title;
    std::vector<Ref<Object>> _targetTransforms; ///< the steps: each has a picture and a text
    Ref<Object> _closeButton;
    bool _isLesson = false;
    LockHold _lock;
};
