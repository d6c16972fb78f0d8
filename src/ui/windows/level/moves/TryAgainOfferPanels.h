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

/// Something that is sold for money when the moves have run out, and brings moves among other things. The
/// payment adds them to the level and closes the window: see TryAgainScreens.
class TryAgainOfferPanel : public Component {
    COMPONENT(TryAgainOfferPanel, Component)
public:
    int MovesCount() const { return _moves; }
    /// As the level's report names it.
    std::string Position() const;
    void UnlockButton();
    /// It may end while it is held out.
    virtual bool IsOnSale() const = 0;

protected:
    /// The moves among the items are raised to `leastMoves`.
    void Fill(const UserBankItem* bankItem, std::vector<ItemCount> items, int leastMoves);
    virtual Promise<> Buy() = 0;

    Ref<const UserBankItem> _bankItem;

private:
    Ref<Text> _movesCount;
    Ref<ItemCountView> _itemTemplate;
    Ref<ButtonTextIcon> _buyButton;

    int _moves = 0;
};

/// The big pack of first aid.
class TryAgainFirstAidOfferPanel : public TryAgainOfferPanel {
    COMPONENT(TryAgainFirstAidOfferPanel, TryAgainOfferPanel)
public:
    /// The player's offer, while they are short of coins.
    static UserOfferFirstAid* GetCurrentOffer();
    /// False when there is nothing to sell.
    bool Init(int movesCountFromStats);
    bool IsOnSale() const override;

private:
    Promise<> Buy() override;

    Ref<Text> _offerSale, _oldPrice;
    Keep<UserOfferFirstAid> _firstAid; ///< the server may take it back
};

/// The small one.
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

/// The premium track of the café pass.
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
