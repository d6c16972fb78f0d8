#pragma once

#include "core/OtherWindows.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

class CardCollectionView;
class StaticCardCollection;

/// The reward for a full collection, under a fan of its cards.
class CardCollectionGetRewardWindow final : public RewardAbstractWindow {
    COMPONENT(CardCollectionGetRewardWindow, RewardAbstractWindow)

public:
    static CardCollectionGetRewardWindow* Of(const Rewards& rewards, const StaticCardCollection* collection,
                                             OtherWindows others);

private:
    Promise<> Present(Rewards rewards, const StaticCardCollection* collection);
    /// Gives the seconds until the fan is open.
    float AnimCardsAppears(const StaticCardCollection& collection);
    void OnLastStep() override;

    Ref<CanvasGroup> _cardsContainer;
    Ref<CardCollectionView> _fanCardTemplate;
    CardFan _fan;
};
