#pragma once

#include "ui/windows/events/common/EventWindow.h"

class ButtonText;
class ItemDecriptionView;
class UserPassCafe;

/// Sells the premium café pass, and shows what comes with it. Closes when the season has ended or the player
/// has bought the pass.
class BuyCafePassWindow final : public EventWindow {
    COMPONENT(BuyCafePassWindow, EventWindow)

public:
    static constexpr int MAX_ITEMS = 6;

    /// Opens the window. `moves` is the number of moves that come with the pass if the player buys it in a
    /// level.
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
