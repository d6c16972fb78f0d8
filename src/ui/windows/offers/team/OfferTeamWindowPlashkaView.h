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

/// One pack of the team's offer, in the offer's window or in the shop: what the buyer gets, what the team
/// gets, and the price. Its template is Offers/TeamPack.
class OfferTeamWindowPlashkaView final : public Component {
    COMPONENT(OfferTeamWindowPlashkaView, Component)
public:
    /// Shows the offer's pack with this number. Destroys the view if there is no such pack.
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
