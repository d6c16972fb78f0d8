#pragma once

#include "profile/RewardScreens.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

class ChestView;

/// Shows a reward in a chest, which flies in and then opens. The bonus chest only opens after an advert, and
/// its content belongs to the player only then.
class ChestRewardWindow final : public RewardAbstractWindow {
    COMPONENT(ChestRewardWindow, RewardAbstractWindow)

public:
    static ChestRewardWindow* Of(const ChestReward& reward);
    /// Opens the window of the bonus chest, which offers an advert. If `advertPoint` is 0, the window closes
    /// at once.
    static ChestRewardWindow* OfBonusChest(const Rewards& rewards, int chestTemplateId, int advertPoint);

private:
    Promise<> Present(ChestReward reward);
    Promise<> PresentBonusChest(Rewards rewards, int chestTemplateId);
    /// Lets the chest fly in, from this world position if there is one.
    Promise<> Arrive(int look, std::optional<Vector3> from);
    /// Opens the chest, shows the reward, and runs all further steps until the window closes.
    Promise<> Unpack(std::string titleText);
    Promise<> OnBonusChestAdBtnClick(Rewards rewards);
    void OnCardStep() override;
    void OnLastStep() override;

    Ref<ChestView> chest;
    Ref<Object> control; ///< control point of the Bézier curve on which the chest flies in
    Ref<Object> rat;
    Ref<Object> CloseButton;
    float chestAnimMoveTime = 0.9f;
    float chestAnimMoveOtskokTime = 0.2f; ///< seconds that the window waits for the chest's jump
};
