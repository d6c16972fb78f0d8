#pragma once

#include "core/OtherWindows.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

class CardCollectionView;
class StaticCardCollection;

/// Shows the reward for a full album, below the album's cards, which open like a fan.
class CardCollectionGetRewardWindow final : public RewardAbstractWindow {
    COMPONENT(CardCollectionGetRewardWindow, RewardAbstractWindow)

public:
    static CardCollectionGetRewardWindow* Of(const Rewards& rewards, const StaticCardCollection* collection,
                                             OtherWindows others);

private:
    Promise<> Present(Rewards rewards, const StaticCardCollection* collection);
    /// Lets the album's cards appear and open like a fan. Gives the animation's length in seconds.
    float AnimCardsAppears(const StaticCardCollection& collection);
    void OnLastStep() override;

    Ref<CanvasGroup> _cardsContainer;
    Ref<CardCollectionView> _fanCardTemplate;
    CardFan _fan;
};
