/*
 * Runs the shop window, from the wait for the store to the tap on a row. `Of` opens the window and
 * `Init` subscribes to changes in offers and adverts, which lead to `DrawPanels`. That method asks
 * `BankShelf` for the packs and places their rows, the other offers and the team offer in one
 * list. `_panels` remembers the row of each thing drawn, so a redraw moves existing rows and
 * creates the missing ones. Taps go to `UserBank` or to the offer itself.
 */
#include "ui/windows/bank/BankWindow.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferOneTime.h"
#include "offers/kinds/UserOfferTeam.h"
#include "offers/payments/BankPayments.h"
#include "offers/store/AbstractStorePurchases.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/windows/bank/BankBigItemPanel.h"
#include "ui/windows/bank/BankOfferTeamItemPanel.h"
#include "ui/windows/reward/YouGotWindow.h"

COMPONENT_FIELDS(BankWindow, FIELD(_title), FIELD(_bigPack), FIELD(_smallPack), FIELD(_advertPack),
                 FIELD(_offerPack), FIELD(_teamOffer), FIELD(_more), FIELD(_btnMore), FIELD(_coins),
                 FIELD(_btnClose));

namespace {
// Registers the handler while static variables are initialised. The constant is there for that
// side effect.
const bool KNOWN = GameChecks::ShowBank.Answer(&BankWindow::OfItem);

UserOfferTeam* TeamOffer() {
    return Game::User->Offers->GetByType<UserOfferTeam>(true);
}

std::vector<UserOffer*> OtherOffers() {
    std::vector<UserOffer*> offers;
    for (UserOffer* offer : Game::User->Offers->All)
        if (offer->IsAvailable() && offer->NeedShowBankItemInBank() && offer->BankItemToShow())
            offers.push_back(offer);
    return offers;
}

// All new rows start at 85% of their size at the same moment, but later places take longer. Place
// 0 needs 0.3 s and place 5 needs 0.3 + 5 * 0.04 = 0.5 s.
void PopUp(Object* panel, int place) {
    constexpr float seconds = 0.3f, pause = 0.04f;
    panel->SetScale({0.85f, 0.85f, 1});
    ScaleTween(panel, Vector3{1, 1, 1}, seconds + pause * static_cast<float>(place)).Ease(Easing::OutBack);
}
} // namespace

Promise<> BankWindow::Of(ShopType openShopType) {
    AbstractStorePurchases* store = AbstractStorePurchases::Current();
    if (store && openShopType == ShopType::NormalBank) co_await store->ShowLoaderAndWaitForInitAndRefresh();
    // Checked after the wait and not before it, because the user may have changed or another call
    // may have opened the shop in the meantime.
    if (!Game::User || !Game::User->BankPacks || Game::Windows->GetOpenWindow<BankWindow>()) co_return;
    Game::Windows->ScreenChange<BankWindow>(OtherWindows::Minimize,
                                            [=](BankWindow* window) { window->Init(openShopType); });
}

void BankWindow::OfItem(const Item*) {
    Of(ShopType::NormalBank);
}

void BankWindow::Init(ShopType shopType) {
    _shopType = shopType;
    _title->Set(Game::Localize(shopType == ShopType::NormalBank ? "normalbank_title" : "softmoney_title"));
    _btnMore->SetText(Game::Localize("bank_show_more"));
    _btnMore->SetOnClick(this, [this] {
        // Nothing sets this back to false, so later redraws of the same window keep the full list.
        _showsAll = true;
        DrawPanels();
    });
    _btnClose->SetOnClick(this, [this] { OnCloseClick(); });
    _coins->SetButtonsNotClickable();
    _coins->HideIcons();

    // Counts the packs that pass the shelf's filter, so a big pack outside the player's level
    // doesn't shorten the list. It has to be set before the subscriptions below, because
    // `DrawPanels` reads it.
    _showsAll = std::ranges::none_of(BankShelf::All(Source()), &UserBankPackItem::IsBig);
    // `Init` doesn't call `DrawPanels` directly and leaves the drawing to these callbacks. The
    // pair is the value to watch; the callback ignores it and reads the offers again.
    OpenWindowUpdates::Follow(
        this, [] { return std::pair(TeamOffer(), OtherOffers()); }, [this](const auto&) { DrawPanels(); });
    OpenWindowUpdates::Follow(
        this, [this] { return Game::User->BankPacks->NeedAdAlarm(_shopType == ShopType::NormalBank); },
        [this](bool isReady) {
            if (isReady) DrawPanels(); // now with the packs that an advert pays for
        });
}

// --- The list ---

const BankShelf::Packs& BankWindow::Source() const {
    return Game::User->BankPacks->Of(_shopType == ShopType::NormalBank);
}

void BankWindow::DrawPanels() {
    const BankShelf::Packs all = BankShelf::All(Source());
    const BankShelf::Packs packs =
        _showsAll ? all : BankShelf::Selection(Source(), Game::Settings->BankCountForMore);
    // Goes through the whole source, because a row to remove belongs to a pack that is no longer
    // in `packs`. For a pack without a row, `_panels[pack]` adds an empty entry, which `Draw`
    // treats as no row.
    for (UserBankPackItem* pack : Source())
        if (!Util::Has(packs, pack) && _panels[pack]) _panels[pack]->Destroy();
    _newPanels = 0;
    bool areOffersPlaced = false;
    for (UserBankPackItem* pack : packs) {
        // `std::exchange` returns the old value, so the offers are drawn once, just before the
        // first pack that isn't big.
        if (!pack->IsBig() && !std::exchange(areOffersPlaced, true)) DrawOffers();
        Draw(pack);
    }
    AddOfferTeamPanel(TeamOffer());
    _more->SetActive(packs.size() < all.size());
    // Each `Draw` has moved its row to the end, so the "more" element must move behind them again.
    _more->SetLast();
}

void BankWindow::AddOfferTeamPanel(UserOfferTeam* offerTeam) {
    if (!offerTeam) return;
    Draw(offerTeam);
    // `Draw` has just put the row last. This lifts it above the big packs.
    _panels[offerTeam]->SetFirst();
}

void BankWindow::DrawOffers() {
    for (UserOffer* offer : OtherOffers()) Draw(offer);
}

// The static type of `thing` selects the `MakePanel` overload. `DrawOffers` passes `UserOffer*`
// and gets an ordinary offer row, even if the object is of a derived class.
template <class Thing>
void BankWindow::Draw(Thing* thing) {
    Ref<Object>& panel = _panels[thing];
    if (!panel) {
        panel = MakePanel(thing);
        PopUp(panel, _newPanels++);
    }
    // Also done for existing rows: as every row goes to the end in turn, the list takes the order
    // of the calls.
    panel->SetLast();
}

Object* BankWindow::MakePanel(UserBankPackItem* pack) {
    const auto named = [&](Component* panel) {
        panel->Owner()->SetName("Pack" + std::to_string(pack->Id));
        return panel->Owner();
    };
    // A big pack skips this branch even if it is an advert pack, and gets the big row with the
    // ordinary purchase.
    if (pack->IsAd() && !pack->IsBig()) {
        BankSmallAdvertItemPanel* panel = CopyOfPrototype(_advertPack.Get());
        panel->Init(*pack, {this, [this, pack] { OnBuyAdvertClick(pack); }});
        return named(panel);
    }
    // Both prototypes pass through one pointer type, so `BankBigItemPanel` has to derive from
    // `BankSmallItemPanel`.
    BankSmallItemPanel* panel =
        CopyOfPrototype<BankSmallItemPanel>(pack->IsBig() ? _bigPack.Get() : _smallPack.Get());
    // `Keep` holds the pack in memory for as long as the row's callback exists.
    panel->Init(*pack, {this, [this, pack = Keep(pack)] { OnBuyClick(*pack); }});
    return named(panel);
}

Object* BankWindow::MakePanel(UserOffer* offer) {
    BankSmallItemOfferPanel* panel = CopyOfPrototype(_offerPack.Get());
    panel->Init(*offer, {offer, [offer] { offer->BuyBankItem(); }});
    return panel->Owner();
}

Object* BankWindow::MakePanel(UserOfferTeam* offerTeam) {
    BankOfferTeamItemPanel* panel = CopyOfPrototype(_teamOffer.Get());
    panel->Init(offerTeam);
    return panel->Owner();
}

// --- Taps ---

void BankWindow::OnBuyClick(const UserBankPackItem& pack) {
    if (!pack.BankItem()) return LogWarning("OnBuy BankPanel UserBankPackItem.BankItem is null");
    OnBuyClick(pack.BankItem(), true);
}

void BankWindow::OnBuyClick(const UserBankItem* item, bool needScreenReward) {
    if (!item) return LogWarning("OnBuy OfferBankPanel UserBankItem is null");
    Game::User->Bank->Buy(item, Make<ShopMetaPayment>(item, needScreenReward));
}

// The `Keep` parameter is stored in the coroutine, so the pack is still there for `IconPath` after
// the wait. If `BuyAd` throws, `got` stays empty: the shop closes, but no reward is shown and
// nothing is reported.
Promise<> BankWindow::OnBuyAdvertClick(Keep<UserBankPackItem> pack) {
    std::optional<UserBank::AdPurchase> got;
    try {
        got = co_await Game::User->Bank->BuyAd(pack);
    } catch (...) { // the player has got nothing, so there is nothing to show
    }
    // The window may have gone while the advert was running.
    if (Exists()) Close();
    if (!got) co_return;
    YouGotWindow::Of(got->Drop, pack->IconPath());
    co_await RewardedAdvert::Report(got->Options);
}

// Here the player leaves by the close button. `OnBuyAdvertClick` calls `Close` directly and so
// doesn't bring up this offer. The offer waits for `ClosePromise`, so that it appears after the
// shop and not over it.
void BankWindow::OnCloseClick() {
    if (UserOffer* lastChance = UserOfferOneTimeAbstract::AfterBank())
        ClosePromise.Then(lastChance, [lastChance] { lastChance->OnIconClick({}); });
    Close();
}
