#pragma once

#include "core/OtherWindows.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

/// Shows only the cards of a reward. They come out of their box by themselves, without a tap.
class CardRewardWindow final : public RewardAbstractWindow {
    COMPONENT(CardRewardWindow, RewardAbstractWindow)

public:
    static CardRewardWindow* Of(const Rewards& rewards, OtherWindows others);

private:
    Promise<> Present(Rewards rewards);
};
