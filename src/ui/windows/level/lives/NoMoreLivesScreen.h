#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class AbstractAnimationController;
class ButtonText;
class ItemCountView;
class ShopItem;
class Text;

/// The time until the next life, and the ways not to wait for it: coins, the team's gifts, or an advert. It
/// closes by itself when the lives are full, or endless.
class NoMoreLivesScreen : public AbstractWindow {
    COMPONENT(NoMoreLivesScreen, AbstractWindow)
public:
    static constexpr float HEART_SPAWN_DELAY = 0.25f;

    static NoMoreLivesScreen* Of();

protected:
    void OnClose() override;

private:
    void Init();
    void OfferGifts(int ofMates, bool forAdvert);
    void ShowHeart();
    void OnTimer();
    void BuyLives();
    Promise<> OnAdBtnClick();

    Ref<Text> _title, _desc, _timer, _currentLivesCount, _freeLivesCount;
    Ref<AbstractAnimationController> _heart;
    Ref<ItemCountView> _priceView;
    Ref<ButtonText> _btnUseFree, _btnAds, _btnRefill;

    const ShopItem* _shopItem = nullptr;
};
