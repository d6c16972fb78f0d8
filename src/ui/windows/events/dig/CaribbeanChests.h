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

/// The chest with the reward for one field of the island party. A tap shows what is in the chest.
class CaribbeanChestView final : public Component {
    COMPONENT(CaribbeanChestView, Component)
public:
    void Init(const UserTempleBase& dig, int index, TextItemCountsHint* hint);
    /// Moves the chest to `place`, in world coordinates, and opens the chest there.
    Promise<> Open(Vector3 place);
    void Leave();

private:
    Ref<AbstractAnimationController> _chest;
    Ref<Object> _orderInfoPanel, _done, _openParticles;
    Ref<Text> _orderInfoText;
    Ref<BasicButton> _buttonHint;
};

/// A progress bar with a chest for each field of the island party. The bar is filled up to the current field.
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
