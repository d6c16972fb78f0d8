#pragma once

#include "ui/windows/offers/OfferWindow.h"

class ButtonText;
class ItemCountList;
class UserOfferNoAds;

/// The end of adverts, by itself or together with presents. A purchase closes it, however that ends.
class OfferNoAdsWindow final : public OfferWindow {
    COMPONENT(OfferNoAdsWindow, OfferWindow)
public:
    static OfferNoAdsWindow* Of(UserOfferNoAds* offer, const Json::Map& addLogParams = {});

private:
    void Init(UserOfferNoAds* offer);
    void ShowPositions(UserOfferNoAds* offer);

    Ref<Text> _desc;
    Ref<ButtonText> _btnPlain, _btnWithReward;
    Ref<ItemCountList> _reward;
};
