#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "ui/framework/controls/lists/PrototypeList.h"

class AbstractAnimationController;
class BasicButton;
class Text;
class TextItemCountsHint;
class TweenSliderFloat;
class UserTempleBase;

/// The reward of one field. A tap shows what it holds.
class CaribbeanChestView final : public Component {
    COMPONENT(CaribbeanChestView, Component)
public:
    void Init(const UserTempleBase& dig, int index, TextItemCountsHint* hint);
    /// It jumps to this place of the world and bursts open.
    Promise<> Open(Vector3 place);
    void Leave();

private:
    Ref<AbstractAnimationController> _chest;
    Ref<Object> _orderInfoPanel, _done, _openParticles;
    Ref<Text> _orderInfoText;
    Ref<BasicButton> _buttonHint;
};

/// A chest for each field, on a bar that is filled up to the current one.
class CaribbeanChestsProgressView final : public Component {
    COMPONENT(CaribbeanChestsProgressView, Component)
public:
    void Init(const UserTempleBase& dig);
    CaribbeanChestView* GetChestById(int id) const { return _chests[id]; }

private:
    Ref<TweenSliderFloat> _tweenSlider;
    Ref<CaribbeanChestView> _chestTemplate;
    Ref<TextItemCountsHint> _chestsHint;
    PrototypeList<CaribbeanChestView> _chests;
};
