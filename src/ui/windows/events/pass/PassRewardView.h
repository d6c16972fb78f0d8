#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "events/passes/PassThreshold.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ItemCountView;

/// Shows one reward in a step of the pass: not reached yet, locked, ready to be taken, or taken.
class PassRewardView final : public Component {
    COMPONENT(PassRewardView, Component)

public:
    void Init(const PassRewardItem& item);
    void UpdateVisual();
    Promise<> RemoveLock();

    const PassRewardItem& Item() const { return _item; }

    Ref<ButtonText> GetButton;
    Ref<BasicButton> HintButton; ///< covers the whole view

private:
    void SetItemCounts();

    Ref<ItemCountView> _itemCountView;
    Ref<AbstractAnimationController> _lockAnimation;
    Ref<Object> _checkMark, _shine;
    /// Pictures that stand for a whole reward. PassRewardItem::ExtraIcon is the index.
    std::vector<Ref<Object>> _extraIcons;

    PassRewardItem _item;
};
