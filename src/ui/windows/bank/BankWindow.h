#pragma once

#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/bank/BankShelf.h"

#include <map>

class BankBigItemPanel;
class BankOfferTeamItemPanel;
class BankSmallAdvertItemPanel;
class BankSmallItemOfferPanel;
class BankSmallItemPanel;
class BasicButton;
class ButtonText;
class Item;
class Money1Panel;
class Text;
class UserOffer;
class UserOfferTeam;

/// The shop for money: a few packs at first, all of them on request, with the offers that want a place among
/// them. It only starts a purchase; the purchase's context closes it and shows the goods.
class BankWindow final : public AbstractWindow {
    COMPONENT(BankWindow, AbstractWindow)
public:
    enum class ShopType { SoftMoney = 0, NormalBank = 1 };

    /// The normal bank waits for the store's prices, and doesn't open when they fail to come.
    static Promise<> Of(ShopType openShopType);
    /// For a player who lacks something. Whatever it is, the normal bank has it.
    static void OfItem(const Item* missing);

    ShopType WindowShopType() const { return _shopType; }

    void OnBuyClick(const UserBankPackItem& pack);
    void OnBuyClick(const UserBankItem* item, bool needScreenReward);
    Promise<> OnBuyAdvertClick(Keep<UserBankPackItem> pack);

private:
    bool AnimationOnAppear() const override { return false; }

    void Init(ShopType shopType);
    const BankShelf::Packs& Source() const;
    void DrawPanels();
    void DrawOffers();
    void AddOfferTeamPanel(UserOfferTeam* offerTeam);
    /// At the end of the list; made when it isn't there yet.
    template <class Thing>
    void Draw(Thing* thing);
    Object* MakePanel(UserBankPackItem* pack);
    Object* MakePanel(UserOffer* offer);
    Object* MakePanel(UserOfferTeam* offerTeam);
    void OnCloseClick();

    Ref<Text> _title;
    Ref<BankBigItemPanel> _bigPack;
    Ref<BankSmallItemPanel> _smallPack;
    Ref<BankSmallAdvertItemPanel> _advertPack;
    Ref<BankSmallItemOfferPanel> _offerPack;
    Ref<BankOfferTeamItemPanel> _teamOffer;
    Ref<Object> _more;
    Ref<ButtonText> _btnMore;
    Ref<Money1Panel> _coins;
    Ref<BasicButton> _btnClose;

    ShopType _shopType = ShopType::NormalBank;
    bool _showsAll = false;
    std::map<const Counted*, Ref<Object>> _panels;
    int _newPanels = 0; ///< of this drawing: they come in one after another
};
