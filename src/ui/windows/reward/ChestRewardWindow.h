#pragma once

#include "profile/RewardScreens.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

class ChestView;

/// A reward in a chest, which flies in and opens on a tap. The bonus chest opens only for an advert, and the
/// player gets what is in it only then.
class ChestRewardWindow final : public RewardAbstractWindow {
    COMPONENT(ChestRewardWindow, RewardAbstractWindow)

public:
    static ChestRewardWindow* Of(const ChestReward& reward);
    /// Closes at once without an advert point.
    static ChestRewardWindow* OfBonusChest(const Rewards& rewards, int chestTemplateId, int advertPoint);

private:
    Promise<> Present(ChestReward reward);
    Promise<> PresentBonusChest(Rewards rewards, int chestTemplateId);
    /// From this point of the world, or from above.
    Promise<> Arrive(int look, std::optional<Vector3> from);
    /// Opens it, and goes on to the window's end.
    Promise<> Unpack(std::string titleText);
    Promise<> OnBonusChestAdBtnClick(Rewards rewards);
    void OnCardStep() override;
    void OnLastStep() override;

    Ref<ChestView> chest;
    Ref<Object> control; ///< what the chest's flight bends towards
    Ref<Object> rat;
    Ref<Object> CloseButton;
    float chestAnimMoveTime = 0.9f;
    float chestAnimMoveOtskokTime = 0.2f; ///< until it has come to rest
};
