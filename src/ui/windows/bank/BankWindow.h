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

/// The shop. If there are big packs, the window first shows only a short list. When a pack is bought for
/// money, ShopMetaPayment closes the window and shows the goods.
class BankWindow final : public AbstractWindow {
    COMPONENT(BankWindow, AbstractWindow)
public:
    enum class ShopType { SoftMoney = 0, NormalBank = 1 };

    /// Opens the shop. `NormalBank` first waits for the store's prices, and doesn't open if they don't come.
    static Promise<> Of(ShopType openShopType);
    /// Opens `NormalBank`. The shop is the same for every item.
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
    /// Moves the row of a pack or an offer to the end of the list. Creates the row if there is none.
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
    /// How many rows the present call of `DrawPanels` has created. Each next one takes a little longer to pop
    /// up.
    int _newPanels = 0;
};
