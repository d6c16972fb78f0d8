#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class AbstractAnimationController;
class ButtonText;
class ItemCountView;
class ShopItem;
class Text;

/// Shows the time until the next life, and offers more lives: for coins, from team mates, or for an advert.
/// Closes by itself when the player has all lives, or endless ones.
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
