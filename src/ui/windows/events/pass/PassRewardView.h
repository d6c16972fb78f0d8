#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "events/passes/PassThreshold.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ItemCountView;

/// One reward of a step of the pass: still to come, locked, ready or taken.
class PassRewardView final : public Component {
    COMPONENT(PassRewardView, Component)

public:
    void Init(const PassRewardItem& item);
    void UpdateVisual();
    Promise<> RemoveLock();

    const PassRewardItem& Item() const { return _item; }

    Ref<ButtonText> GetButton;
    Ref<BasicButton> HintButton; ///< the cell itself

private:
    void SetItemCounts();

    Ref<ItemCountView> _itemCountView;
    Ref<AbstractAnimationController> _lockAnimation;
    Ref<Object> _checkMark, _shine;
    std::vector<Ref<Object>>
        _extraIcons; ///< by PassRewardItem::ExtraIcon; the first is for several items without one

    PassRewardItem _item;
};
