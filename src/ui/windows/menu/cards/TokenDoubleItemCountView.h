#pragma once

#include "ui/framework/controls/items/ItemCountView.h"

class AbstractAnimationController;

/// Shows the badges that the player gets for a second copy of a card.
class TokenDoubleItemCountView final : public ItemCountView {
    COMPONENT(TokenDoubleItemCountView, ItemCountView)

public:
    static constexpr float TOKEN_SHOW_ANIM_TIME = 0.25f, DOUBLE_SHOW_DELAY = 0.2f, DOUBLE_SHOW_TIME = 0.2f;

    Promise<Picture> SetItemCount(const ItemCount& value, std::string replaceIconPath = "") override;
    void ShowGoldenAnim();
    Promise<> ShowTokenDoubleAnim();
    /// Hides everything except the badges, before these fly off.
    void TurnOffExtra();

private:
    Ref<Object> _tokens;
    Ref<Text> _doubleText;
    Ref<AbstractAnimationController> _forwardAnimation;
    Ref<AbstractAnimationController> _backAnimation;
};
