#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonTextIcon;
class Item;
class ShopItem;
class Text;
class UIChipView;

/// Sells a booster for coins.
class BuyBoostWindow : public AbstractWindow {
    COMPONENT(BuyBoostWindow, AbstractWindow)

public:
    /// Null if the shop doesn't sell this booster, or if no window can open now.
    static BuyBoostWindow* Of(const Item* boost);

protected:
    void OnWindowStart() override;
    void OnClose() override { FadeCoins(0); }

private:
    void Init(const Item* item, ShopItem* entry);
    void FadeCoins(float alpha);

    Ref<Text> _title, _subTitle, _desc, _boostCount;
    Ref<UIChipView> _boost;
    Ref<ButtonTextIcon> _btnBuy;
    Ref<CanvasGroup> _moneyCanvas;
    Tween _fadeTween;
};
