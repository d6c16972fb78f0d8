#pragma once

#include "ui/windows/events/common/ParticipantView.h"

class AbstractAnimationController;
class ButtonText;
class ChestView;
class Slider;
class UserRaceBase;

/// One player's lane in a DeliveryRaceWindow. A figure drives to the player's score. If the player has won a
/// prize, a chest takes the place of the figure at the finish.
class DeliveryRaceUserView final : public ParticipantView {
    COMPONENT(DeliveryRaceUserView, ParticipantView)
public:
    /// Places the figure where the player last saw it. `onTake` is called when the current player taps the
    /// button that opens the chest.
    void Init(const EventUserData& user, UserRaceBase* race, Callback<void(ChestView*)> onTake);
    Promise<> UpdateProgress(EventUserData user);

private:
    float ShareOf(int score) const;
    void UpdateScore();
    void CheckEnd(float fadeSeconds);

    Ref<Slider> _sliderCar;
    Ref<AbstractAnimationController> _car;
    Ref<BasicButton> _finishMedalBtn;
    Ref<Object> _panelPlace;
    Ref<ChestView> _chest;
    Ref<ButtonText> _btnOpenReward;
    float _animDurationScale = 1; ///< seconds that a figure needs for the whole lane

    Keep<UserRaceBase> _race;
    EventUserData _user;
    int _currentValue = 0;
    bool _isCompleted = false;
};
