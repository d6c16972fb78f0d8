#pragma once
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class Text;

/// The marks on the menu's button for the rankings: a dot when the player should look there, and a bubble
/// when the player reaches or loses a rank with a prize in the week's contest.
class RatingsTab final : public Component {
    COMPONENT(RatingsTab, Component)
public:
    void OnUpdate() override;

private:
    void CheckPlace();
    Promise<> ShowPlaceHint(std::string message);

    Ref<Object> _notification;
    int _currentPlace = 0; ///< the player's rank in the running contest; 0 if there is none
    int _hints = 0;        ///< counts the bubbles: a new one replaces those that still wait
};

/// The marks on the button of the contest's page: the time left, and a dot when the player can join or end
/// the contest.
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
