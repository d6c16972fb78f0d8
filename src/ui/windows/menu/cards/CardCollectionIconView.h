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

/// One row in the list of albums. Shows whether the album is locked, incomplete, complete with a reward to
/// take, or done. Cards of the album can fly to this row.
class CardCollectionIconView final : public Component, public IItemDropAnimated {
    COMPONENT(CardCollectionIconView, Component)

public:
    static constexpr float ANIM_TIME = 0.5f, ANIM_DELAY = 0.5f;

    void Init(StaticCardCollection* collection);
    StaticCardCollection* CardCollection() const;

    /// True if this row still shows the album as locked, although the player has unlocked it.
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
    Ref<Object> _shownState; ///< the visible one of the bar, `_rewardButton` and `_completed`
    DelayedCall _barFills;
};
