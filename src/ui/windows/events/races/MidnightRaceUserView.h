#pragma once

#include "ui/windows/events/races/StageRaceLane.h"

class AbstractAnimationController;

/// A cat that climbs a ladder of sausages, one for each win. When it falls they all come down with it.
class MidnightRaceUserView final : public StageRaceLane {
    COMPONENT(MidnightRaceUserView, StageRaceLane)
public:
    static constexpr float SAUSAGE_FLY_TIME = 0.7f;

    void Init(UserEventMidnightRace* race) override;
    Object* MedalRect() const override;

private:
    void ShowFigure(bool isOwn) override;
    void ShowLeader(bool leads) override;
    int FirstValue(int score) const override { return std::min(score, 0); }
    void StandAt(int value) override;
    Promise<> RiseTo(int value) override;
    Promise<> FallFrom(int value) override;
    /// In the ladder's own units; 0 is the floor.
    Vector3 PlaceOf(int value) const;
    void RipSausages();
    Promise<> Rollback();

    Ref<AbstractAnimationController> _cat;
    Ref<BasicButton> _finishMedalBtn;
    Ref<Object> _ladder;
    std::vector<Ref<Image>> _stageTemplates; ///< they take turns
    float _animDuration = 1, _animDelay = 0.5f, _rollbackDuration = 1;
    std::vector<Ref<Object>> _steps;
};
