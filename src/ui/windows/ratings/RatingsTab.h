#pragma once
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class Text;

/// On the menu's button of the ratings: a dot while there is something to see, and a bubble when the player
/// gains or loses a place with a prize.
class RatingsTab final : public Component {
    COMPONENT(RatingsTab, Component)
public:
    void OnUpdate() override;

private:
    void CheckPlace();
    Promise<> ShowPlaceHint(std::string message);

    Ref<Object> _notification;
    int _currentPlace = 0; ///< 0 while it isn't known
    int _hints = 0;        ///< asked for so far; of those that wait, only the last is shown
};

/// On the button of the week's page: the time left, and a dot while the contest wants the player.
class ContestWeeklyTab final : public Component {
    COMPONENT(ContestWeeklyTab, Component)
public:
    void OnCreated() override;
    void OnEnabled() override { OnTimer(); }
    void OnUpdate() override;

private:
    void OnTimer();

    Ref<Object> _timer, _notification;
    Ref<Text> _timerText;
};
