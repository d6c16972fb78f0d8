#pragma once

#include "ui/framework/controls/buttons/BasicButton.h"

class AlarmWithText;
class Slider;
class Text;
class UserLocation;

/// The button that leads to the tasks. It shows the current location's progress.
class LocationQuestsButton : public BasicButton {
    COMPONENT(LocationQuestsButton, BasicButton)
public:
    static constexpr float ANIM_TIME = 0.3f;

    /// The effect that appears when sparks from the location reach this button.
    Ref<Object> Particles;

    /// Shows the location's progress. With `fake`, one finished quest less is shown.
    void UpdateState(bool fake = false);
    /// Moves the progress bar to the location's present progress. Resolved when the animation has ended.
    Promise<> UpdateStateAnim();
    void UpdateNotif();
    /// While the lock is set, the functions above do nothing.
    void SetUpdateLock(bool locked) { _updateLock = locked; }

protected:
    void OnAwake() override;

private:
    void ShowFinished(bool finished);
    void ShowTitle(const UserLocation& location);
    void ShowProgress(const UserLocation& location, bool fake);
    Promise<> FadeToFinished();

    Ref<CanvasGroup> _progressView;
    Ref<Text> _locationName;
    Ref<Text> _progressText;
    Ref<Slider> _slider;
    Ref<Text> _textSolo;
    Ref<AlarmWithText> _notifyTasks;

    bool _updateLock = false;
    int _lastLocation = -1;
    int _lastFinished = -1;
};
