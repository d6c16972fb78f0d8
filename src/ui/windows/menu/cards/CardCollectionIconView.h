#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/DelayedCall.h"
#include "ui/hud/IItemDropAnimated.h"

class AbstractAnimationController;
class AlbumProgress;
class BasicButton;
class ButtonText;
class Image;
class ParticleSystem;
class StaticCardCollection;
class Text;

/// One album in the list: locked, being filled, waiting with its reward, or done. Its cards fly to it. What
/// changes while it is seen is animated.
class CardCollectionIconView final : public Component, public IItemDropAnimated {
    COMPONENT(CardCollectionIconView, Component)

public:
    static constexpr float ANIM_TIME = 0.5f, ANIM_DELAY = 0.5f;

    void Init(StaticCardCollection* collection);
    StaticCardCollection* CardCollection() const;

    /// It still looks locked, but isn't any more.
    bool NeedsUnlock() const;
    Promise<> PlayUnlock();

    void OnItemDropArrival() override;
    Vector3 GetPositionGlobal() const override { return Owner()->Position(); }

private:
    void SetAsActive();
    void SetAsDeactive();
    void SetProgress();
    void ShowState();
    void UpdateNewCards();
    Promise<> GetReward();

    Ref<BasicButton> _button;
    Ref<Image> _picture, _tape;
    Ref<Text> _name, _lockText, _newText;
    Ref<AbstractAnimationController> _lock;
    Ref<ParticleSystem> _lockParticles;
    Ref<AlbumProgress> _progress;
    Ref<ButtonText> _rewardButton;
    Ref<Object> _completed, _newBalloon;

    Ref<StaticCardCollection> _collection;
    bool _isActive = false;
    bool _wasInited = false;
    Ref<Object> _shownState; ///< the progress, the button or the mark
    DelayedCall _barFills;
};
