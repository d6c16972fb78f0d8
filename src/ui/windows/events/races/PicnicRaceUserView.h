#pragma once

#include "ui/windows/events/races/StageRaceLane.h"

class AbstractAnimationController;

/// One player's lane in the picnic race: a skewer that fills with pieces of food as the player wins levels,
/// and a crown while the player leads.
class PicnicRaceUserView final : public StageRaceLane {
    COMPONENT(PicnicRaceUserView, StageRaceLane)
public:
    static constexpr const char *MY_SKIN = "skin_2", *OTHER_SKIN = "skin_1", *COIN_SKIN = "coin",
                                *FAIL = "fail";
    static constexpr float STICK_SIZE = 672;

    void Init(UserEventMidnightRace* race) override;

private:
    void ShowFigure(bool isOwn) override;
    void ShowLeader(bool leads) override;
    int FirstValue(int score) const override { return score; }
    void StandAt(int value) override;
    Promise<> RiseTo(int value) override;
    Promise<> FallFrom(int value) override;
    /// The number of pieces on the skewer at this score. A race may ask for more wins than the skewer has
    /// room for.
    int PiecesAt(int value) const;

    Ref<AbstractAnimationController> _stickAnimation;
    int _pieces = 5;
};
