#pragma once
#include "engine/scene/Object.h"

class Text;

/// The page of the week's contest. The player joins the contest by opening this page. Players who can't join
/// yet see the rules instead.
class LeaderboardWeeklyContest final : public Component {
    COMPONENT(LeaderboardWeeklyContest, Component)
public:
    void OnEnabled() override;

private:
    Ref<Object> _mainPage, _lockPage;
};

class LeaderboardContestPageLock final : public Component {
    COMPONENT(LeaderboardContestPageLock, Component)
public:
    void OnEnabled() override;

private:
    Ref<Text> _title, _levelNeed;
    std::vector<Ref<Object>> _steps;
};
