#pragma once

#include "engine/scene/Object.h"

class BasicButton;
class ButtonText;
class Image;
class ItemCountList;
class SalePriceView;
class Text;
class UserBankItem;
class UserOfferTeam;

/// One pack of the team's offer, in its window or in the bank: what the buyer gets, what the team gets, and
/// the price. See Offers/TeamPack.
class OfferTeamWindowPlashkaView final : public Component {
    COMPONENT(OfferTeamWindowPlashkaView, Component)
public:
    /// It goes away when the offer has no pack of this number.
    void Init(UserOfferTeam* offer, int id);

private:
    void ShowPack(const UserBankItem& position, const std::string& price);
    void ShowTeamsShare(int id);
    void ShowWhetherSoldOut(int id);

    Ref<Text> _title, _timer, _teamTime;
    Ref<Image> _treat;
    Ref<ItemCountList> _items;
    Ref<BasicButton> _btnInfo;
    Ref<ButtonText> _btnBuy;
    Ref<SalePriceView> _salePriceView;
    Ref<Object> _soldOut;
    Keep<UserOfferTeam> _offer;
};
