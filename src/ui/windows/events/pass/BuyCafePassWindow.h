#pragma once

#include "ui/windows/events/common/EventWindow.h"

class ButtonText;
class ItemDecriptionView;
class UserPassCafe;

/// Sells the premium pass, and says what comes with it. It goes when the season does.
class BuyCafePassWindow final : public EventWindow {
    COMPONENT(BuyCafePassWindow, EventWindow)

public:
    static constexpr int MAX_ITEMS = 6;

    /// Over a level that has run out of moves, so many come with the pass.
    static BuyCafePassWindow* Of(UserPassCafe* pass, int moves = 0);

private:
    void Init(UserPassCafe* pass, int moves);
    void ShowItems(const std::vector<ItemCount>& items);
    void ShowCardChances(const UserPassCafe& pass);
    void OnTimer() override;

    Ref<Text> _windowDesc;
    Ref<ItemDecriptionView> _itemTemplate;
    Ref<Object> _cardChances;
    Ref<ButtonText> _buyButton;
};
