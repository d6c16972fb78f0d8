#pragma once

#include "profile/HiddenRewards.h"
#include "ui/framework/windows/AbstractWindow.h"

class AbstractAnimationController;
class BasicButton;
class CardCollectionView;
class StaticCardCollectionItem;

/// Shows how a golden card turns into the card that the player has chosen, and how that card flies to its
/// album. The player has the chosen card already when the window opens.
class ChangeCardWindow final : public AbstractWindow {
    COMPONENT(ChangeCardWindow, AbstractWindow)

public:
    /// Opens the window. The golden card starts at the position of `fromTransform`, if that isn't null.
    static ChangeCardWindow* Of(StaticCardCollectionItem* card, const Object* fromTransform);

    void OnDestroyed() override;

private:
    bool AnimationOnAppear() const override { return false; }
    bool AnimationOnDisappear() const override { return false; }

    Promise<> Present(StaticCardCollectionItem* card, const Object* fromTransform);
    void PlaceGoldenCard(const Object* fromTransform);
    Promise<> EnterFlyAnim();
    Promise<> WaitForTap();
    Promise<> AnimStepSpin();
    Promise<> AnimStepLast();

    Ref<Object> _back, _textContinue;
    Ref<Object> _goldenCard;
    Ref<CardCollectionView> _realCard;
    Ref<AbstractAnimationController> _cardAnim;
    Ref<BasicButton> _press;

    HiddenRewards _held;
    Promise<> _tapped = Promise<>::Resolved();
};
