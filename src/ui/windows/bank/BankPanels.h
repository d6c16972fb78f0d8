#pragma once

#include "core/GameEvents.h"
#include "engine/core/Callback.h"
#include "engine/scene/Object.h"

class ButtonText;
class Image;
class SalePriceView;
class Text;
class UserBankItem;
class UserBankPackItem;
class UserOffer;

// Rows of the shop. A tap on a row's button calls the callback that the window has given to the row.

/// A row with a picture, a text and a button to buy.
class BankBaseItemPanel : public Component {
    COMPONENT(BankBaseItemPanel, Component)
protected:
    void Show(const std::string& iconPath, const std::string& price, Callback<> onBuyClick);
    /// Shows the picture, the bank position's price and, if it differs, the former price.
    void ShowPosition(const std::string& iconPath, const UserBankItem* position, Callback<> onBuyClick);

    Ref<Text> _amount;
    Ref<ButtonText> _btnBuy;

private:
    Ref<Image> _icon;
    Ref<SalePriceView> _salePriceView; ///< null if the template has no such view
};

/// A row of the shop that sells coins for money.
class BankSmallItemPanel : public BankBaseItemPanel {
    COMPONENT(BankSmallItemPanel, BankBaseItemPanel)
public:
    void Init(const UserBankPackItem& pack, Callback<> onBuyClick);
    void SetupPopular(bool hit, bool best);

protected:
    virtual void Fill(const UserBankPackItem& pack);

private:
    // These two are null if the template lacks them.
    Ref<Object> noAdsBubble;
    Ref<Text> _popular;
};

/// A row of the shop that gives coins for watching an advert. Its button is locked while no advert is
/// available.
class BankSmallAdvertItemPanel final : public BankBaseItemPanel {
    COMPONENT(BankSmallAdvertItemPanel, BankBaseItemPanel)
public:
    void Init(const UserBankPackItem& pack, Callback<> onBuyClick);

private:
    void OnAdsUpdated(const GameEvents::UserAdsUpdated&) { UpdateButton(); }
    void UpdateButton();

    int _advertId = 0;
};

/// A row of the shop that sells an offer, such as the end of adverts.
class BankSmallItemOfferPanel final : public BankBaseItemPanel {
    COMPONENT(BankSmallItemOfferPanel, BankBaseItemPanel)
public:
    void Init(const UserOffer& offer, Callback<> onBuyClick);
};
