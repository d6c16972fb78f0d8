#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class BasicButton;
class ButtonTextIcon;
class CardChancesView;
class ItemCountView;
class Text;
class UserBankItem;
class UserOfferFirstAid;

/// The base of the panels that sell a pack for real money in the window "out of moves". After the purchase of
/// a pack with moves, MovesMetaPayment adds them to the level and closes the window.
class TryAgainOfferPanel : public Component {
    COMPONENT(TryAgainOfferPanel, Component)
public:
    int MovesCount() const { return _moves; }
    /// The name of this pack in the level's report.
    std::string Position() const;
    void UnlockButton();
    /// False if the player can't buy the pack any more.
    virtual bool IsOnSale() const = 0;

protected:
    /// Shows the pack's items and price. The player gets at least `leastMoves` moves.
    void Fill(const UserBankItem* bankItem, std::vector<ItemCount> items, int leastMoves);
    virtual Promise<> Buy() = 0;

    Ref<const UserBankItem> _bankItem;

private:
    Ref<Text> _movesCount;
    Ref<ItemCountView> _itemTemplate;
    Ref<ButtonTextIcon> _buyButton;

    int _moves = 0;
};

/// Sells the big pack of the offer "first aid".
class TryAgainFirstAidOfferPanel : public TryAgainOfferPanel {
    COMPONENT(TryAgainFirstAidOfferPanel, TryAgainOfferPanel)
public:
    /// The player's offer "first aid". Null if it isn't available, or if the player has too many coins.
    static UserOfferFirstAid* GetCurrentOffer();
    /// Fills in the panel. False if there is nothing to sell.
    bool Init(int movesCountFromStats);
    bool IsOnSale() const override;

private:
    Promise<> Buy() override;

    Ref<Text> _offerSale, _oldPrice;
    Keep<UserOfferFirstAid> _firstAid; ///< kept alive here, because the server can withdraw the offer
};

/// Sells the small pack of the offer "first aid".
class OfferFASmallPanel : public TryAgainOfferPanel {
    COMPONENT(OfferFASmallPanel, TryAgainOfferPanel)
public:
    bool Init(int movesCountFromStats);
    bool IsOnSale() const override;

private:
    Promise<> Buy() override;

    Ref<Text> _desc;
    Keep<UserOfferFirstAid> _firstAid;
};

/// Sells the golden rewards of the café pass.
class TryAgainCafePassPanel : public TryAgainOfferPanel {
    COMPONENT(TryAgainCafePassPanel, TryAgainOfferPanel)
public:
    bool Init(int movesCountFromStats);
    bool IsOnSale() const override { return OnSale().has_value(); }

private:
    struct Pass {
        std::string Type, Title;
        const UserBankItem* Position;
    };
    static std::optional<Pass> OnSale();
    Promise<> Buy() override;
    void OnInfoClick();
    void ShowTimeLeft();

    Ref<Text> _cafePassName, _timerText;
    Ref<BasicButton> _infoButton;
    Ref<CardChancesView> _cardChances;
    std::string _passType;
};
