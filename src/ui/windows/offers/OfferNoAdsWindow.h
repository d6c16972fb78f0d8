#pragma once

#include "ui/windows/offers/OfferWindow.h"

class ButtonText;
class ItemCountList;
class UserOfferNoAds;

/// Sells the end of adverts, alone or together with some items. Closes when a purchase has succeeded or
/// failed.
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
