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

// The rows of the bank. They only show, and hand the tap on to the window.

/// A picture, a line of text and a button.
class BankBaseItemPanel : public Component {
    COMPONENT(BankBaseItemPanel, Component)
protected:
    void Show(const std::string& iconPath, const std::string& price, Callback<> onBuyClick);
    /// The position's price, and its former one.
    void ShowPosition(const std::string& iconPath, const UserBankItem* position, Callback<> onBuyClick);

    Ref<Text> _amount;
    Ref<ButtonText> _btnBuy;

private:
    Ref<Image> _icon;
    Ref<SalePriceView> _salePriceView; ///< optional
};

/// Coins for money.
class BankSmallItemPanel : public BankBaseItemPanel {
    COMPONENT(BankSmallItemPanel, BankBaseItemPanel)
public:
    void Init(const UserBankPackItem& pack, Callback<> onBuyClick);
    void SetupPopular(bool hit, bool best);

protected:
    virtual void Fill(const UserBankPackItem& pack);

private:
    // Both are optional.
    Ref<Object> noAdsBubble;
    Ref<Text> _popular;
};

/// Coins for an advert. Its button follows whether there is one.
class BankSmallAdvertItemPanel final : public BankBaseItemPanel {
    COMPONENT(BankSmallAdvertItemPanel, BankBaseItemPanel)
public:
    void Init(const UserBankPackItem& pack, Callback<> onBuyClick);

private:
    void OnAdsUpdated(const GameEvents::UserAdsUpdated&) { UpdateButton(); }
    void UpdateButton();

    int _advertId = 0;
};

/// An offer that wants a place in the bank.
class BankSmallItemOfferPanel final : public BankBaseItemPanel {
    COMPONENT(BankSmallItemOfferPanel, BankBaseItemPanel)
public:
    void Init(const UserOffer& offer, Callback<> onBuyClick);
};
