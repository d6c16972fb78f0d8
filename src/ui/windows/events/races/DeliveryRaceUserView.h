#pragma once

#include "ui/windows/events/common/ParticipantView.h"

class AbstractAnimationController;
class ButtonText;
class ChestView;
class Slider;
class UserRaceBase;

/// One lane: a figure that drives to its player's score, and after the finish the prize in its place.
class DeliveryRaceUserView final : public ParticipantView {
    COMPONENT(DeliveryRaceUserView, ParticipantView)
public:
    /// Stands where the player was last seen. `onTake` is for the button in the player's own lane.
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
    float _animDurationScale = 1; ///< seconds for the whole lane

    Keep<UserRaceBase> _race;
    EventUserData _user;
    int _currentValue = 0;
    bool _isCompleted = false;
};
