#pragma once

#include "core/OtherWindows.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

/// Shows only the cards of a reward, which come out of their box without waiting for a tap.
class CardRewardWindow final : public RewardAbstractWindow {
    COMPONENT(CardRewardWindow, RewardAbstractWindow)

public:
    static CardRewardWindow* Of(const Rewards& rewards, OtherWindows others);

private:
    Promise<> Present(Rewards rewards);
};
