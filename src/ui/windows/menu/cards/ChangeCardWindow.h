#pragma once

#include "profile/HeldItems.h"
#include "ui/framework/windows/AbstractWindow.h"

class AbstractAnimationController;
class BasicButton;
class CardCollectionView;
class StaticCardCollectionItem;

/// A golden card bounces in, spins at a tap and turns into the chosen card, which flies to its album at the
/// next. The player has that card already; the albums show it when it has landed.
class ChangeCardWindow final : public AbstractWindow {
    COMPONENT(ChangeCardWindow, AbstractWindow)

public:
    /// The golden card starts on `fromTransform`, if there is one.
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

    HeldItems _held;
    Promise<> _tapped = Promise<>::Resolved();
};
