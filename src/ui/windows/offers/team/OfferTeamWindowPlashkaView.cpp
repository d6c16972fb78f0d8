/*
 * Fills one pack of a team's offer and keeps it current. Init sets up three separate sources of
 * change: the pack's position and price redraw the contents, the offer's Updated event switches
 * between the buy button and the sold-out mark, and a clock renews the time left each second.
 */
#include "ui/windows/offers/team/OfferTeamWindowPlashkaView.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "offers/bank/UserBankItem.h"
#include "offers/kinds/UserOfferTeam.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/TextHint.h"
#include "ui/windows/bank/PurchaseButton.h"
#include "ui/windows/bank/SalePriceView.h"

COMPONENT_FIELDS(OfferTeamWindowPlashkaView, FIELD(_title), FIELD(_timer), FIELD(_teamTime), FIELD(_treat),
                 FIELD(_items), FIELD(_btnInfo), FIELD(_btnBuy), FIELD(_salePriceView), FIELD(_soldOut));

void OfferTeamWindowPlashkaView::Init(UserOfferTeam* offer, int id) {
    // Returns before anything is attached, so a view without a pack gets no click handler,
    // subscription or timer.
    if (!offer->BankItemOf(id)) {
        Owner()->SetActive(false);
        return Owner()->Destroy();
    }
    _offer = offer;
    _treat->SetPicture(Picture::Load("offers/treat_" + std::to_string(id)));
    OpenWindowUpdates::Follow(
        this,
        [offer, id] {
            const UserBankItem* position = offer->BankItemOf(id);
            // The price is part of the followed value, so a new price for the same position is
            // noticed too. A position that has disappeared gives a null pointer and an empty
            // price.
            return std::pair(position, position ? PurchaseButton::PriceOf(*position) : "");
        },
        [this, id](const auto& pack) {
            // If the position disappears later, the view keeps the last contents it showed.
            if (!pack.first) return;
            ShowPack(*pack.first, pack.second);
            ShowTeamsShare(id);
        });
    _btnBuy->SetOnClick(this, [this, id] { PurchaseButton::LockUntil(_btnBuy, _offer->Buy(id)); });
    // The event reports later changes, so the present state has to be shown once by hand.
    ShowWhetherSoldOut(id);
    offer->Updated.Add(this, [this, id] { ShowWhetherSoldOut(id); });
    GameTime::NowAndEverySecond(this, [this] { _timer->Set(_offer->TimeLeftString()); });
}

void OfferTeamWindowPlashkaView::ShowPack(const UserBankItem& position, const std::string& price) {
    _title->Set(position.Name());
    _items->Init(position.BuyItems);
    _salePriceView->ShowFor(&position);
    _btnBuy->SetText(price);
}

void OfferTeamWindowPlashkaView::ShowTeamsShare(int id) {
    const Item* lives = _offer->GetBankDataById(id)->TeamLivesItem();
    // A pack without lives for the team leaves the time text untouched and sets no click handler
    // on the info button.
    if (!lives) return;
    const std::string time = TextFormatting::GetCharNumericTime(lives->ValueToTime(), true, 1);
    _teamTime->Set(time);
    // The time is captured by value, because the hint is built at the click, long after this
    // method has returned.
    _btnInfo->SetOnClick(this, [this, time] {
        HintFactory::Create<TextHint>()->Show(_btnInfo->Owner(), Game::Localize("reward"),
                                              Game::Localize("offer_team_hint", {time}));
    });
}

// The mark and the buy button take opposite states from the same test, so exactly one of them is
// switched on.
void OfferTeamWindowPlashkaView::ShowWhetherSoldOut(int id) {
    _soldOut->SetActive(_offer->IsTotalPurchased(id));
    _btnBuy->Owner()->SetActive(!_offer->IsTotalPurchased(id));
}
