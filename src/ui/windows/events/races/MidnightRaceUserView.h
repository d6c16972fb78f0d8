#pragma once

#include "ui/windows/events/races/StageRaceLane.h"

class AbstractAnimationController;

/// One player's lane in the midnight race: a cat climbs a ladder of sausages, one for each win. When the
/// player is out, the cat and all sausages fall down.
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
    /// The position of a score on the ladder, in the ladder's local coordinates. 0 is the floor.
    Vector3 PlaceOf(int value) const;
    void RipSausages();
    Promise<> Rollback();

    Ref<AbstractAnimationController> _cat;
    Ref<BasicButton> _finishMedalBtn;
    Ref<Object> _ladder;
    std::vector<Ref<Image>> _stageTemplates; ///< prototypes of the ladder's steps, used in turn
    float _animDuration = 1, _animDelay = 0.5f, _rollbackDuration = 1;
    std::vector<Ref<Object>> _steps;
};
