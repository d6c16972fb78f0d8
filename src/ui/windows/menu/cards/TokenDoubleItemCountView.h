#pragma once

#include "ui/framework/controls/items/ItemCountView.h"

class AbstractAnimationController;

/// The badges that a card turns into when the player has it already. It lies over the card: first only a
/// flash is seen, then the badges.
class TokenDoubleItemCountView final : public ItemCountView {
    COMPONENT(TokenDoubleItemCountView, ItemCountView)

public:
    static constexpr float TOKEN_SHOW_ANIM_TIME = 0.25f, DOUBLE_SHOW_DELAY = 0.2f, DOUBLE_SHOW_TIME = 0.2f;

    Promise<Picture> SetItemCount(const ItemCount& value, std::string replaceIconPath = "") override;
    void ShowGoldenAnim();
    Promise<> ShowTokenDoubleAnim();
    /// Leaves only the badges, for their flight.
    void TurnOffExtra();

private:
    Ref<Object> _tokens;
    Ref<Text> _doubleText;
    Ref<AbstractAnimationController> _forwardAnimation;
    Ref<AbstractAnimationController> _backAnimation;
};
