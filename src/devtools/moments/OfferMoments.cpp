/*
 * Builds states that show offers, the bank and the marathon chests, and lists them by name in one
 * table. Most offers take the same path: `PlayerMoment::AtLevel` starts a fresh game, `With` makes
 * the server begin the offer and applies a piece of JSON to it, and `Open` calls the handler of
 * the offer's icon. `OpenAndTap`, `OpenReduced` and `OpenFull` build on `Open`. Moments that need
 * several offers or several updates call `With` themselves, because `Open` starts a new game and
 * shows the window at once.
 */
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Moment.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "profile/UserData.h"
#include "profile/rewards/UserMarathonChests.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/bank/BankWindow.h"
#include "ui/windows/bank/SalePriceView.h"
#include "ui/windows/offers/marathon/MarathonChestsWindow.h"
#include "ui/windows/offers/moneybox/OfferMoneyBoxCoinWindow.h"

namespace {
// Shared by the money box's window, its help window and the row of icons, so that they start from
// the same amount.
constexpr const char* SomeCoins = R"({"cnt": 1150, "show": true})";
// Shared by the row of icons and the moments of the collect offer's reward window.
constexpr const char* ThreeSteps =
    R"({"c": 205, "init": true, "thrs": {"1": {"t": true}, "2": {"t": true}, "3": {"t": true}}})";

/// Makes the server begin an offer of this type, and returns it. `progress` is JSON that changes the offer's
/// state.
UserOffer* With(const Hand& hand, const char* type, const char* progress = "{}") {
    hand.Offer(type);
    // The result is used without a null check, so the offer must be in the player's list by the
    // time `Offer` returns.
    UserOffer* offer = Game::User->Offers->GetByType(type);
    // The view compares the text, where two plain `const char*` would compare addresses. With the
    // default "{}" the offer stays just as the server began it.
    if (std::string_view(progress) != "{}") offer->Update(Json::Parse(progress));
    return offer;
}

// Each call starts a new game at level 40, so calling it twice doesn't give two offers side by
// side.
void Open(const char* type, const char* progress = "{}") {
    With(PlayerMoment::AtLevel(40), type, progress)->OnIconClick({});
}

void OpenAndTap(const char* type, const char* control, const char* progress = "{}") {
    Open(type, progress);
    Hand::Tap(control);
}

/// Shows made-up former prices, crossed out, in the open window.
void CrossOutPrices() {
    // Waiting for `AbstractWindow` accepts any kind of window, which lets the offers and the bank
    // share this helper. The search includes inactive labels, since a price view may be hidden
    // when there is no reduction.
    for (auto* view : Hand::WaitFor<AbstractWindow>()->Owner()->AllBelowOrInactive<SalePriceView>()) {
        view->Owner()->SetActive(true);
        view->SetPriceText("$14.99");
    }
}

void OpenReduced(const char* type, const char* progress = "{}") {
    Open(type, progress);
    CrossOutPrices();
}

/// Opens the offer with more things than any pack of the stand-in server has.
void OpenFull(const char* type) {
    // The list has eleven kinds of items, enough to test how a window lays out a crowded pack.
    Open(type, R"({"money_limit": 99999, "items": [{"id": 1, "cnt": 2000}, {"id": 10, "cnt": 2},
        {"id": 11, "cnt": 2}, {"id": 12, "cnt": 2}, {"id": 20, "cnt": 3}, {"id": 21, "cnt": 3},
        {"id": 22, "cnt": 3}, {"id": 23, "cnt": 3}, {"id": 24, "cnt": 3}, {"id": 35, "cnt": 1},
        {"id": 39, "cnt": 1}]})");
}

void OpenMarathon() {
    PlayerMoment::AtLevel(20);
    UserMarathonChests& chests = *Game::User->MarathonChests.Get();
    // The player's chests and the server's record get the same reward, so the two sides agree when
    // a chest is opened. All of this must be in place before the window is made.
    chests.UserReward = {{1, 60}, {20, 1}};
    Game::ServiceProvider->Data()->GetMarathon().UserReward = *chests.UserReward;
    chests.OtherRewards = {{{33, 1}}, {{10, 1}}};
    MarathonChestsWindow::Of();
}

void ShowIcons() {
    // One game holds all seven offers, so this calls `With` for each; `Open` would throw the
    // earlier ones away with their device.
    const Hand& hand = PlayerMoment::AtLevel(40);
    for (const char* type : {"sp", "noads", "ladder", "to", "frnd3"}) With(hand, type);
    With(hand, "pb2", SomeCoins);
    With(hand, "collect", ThreeSteps);
    // Called after the last offer has begun, so one refresh covers them all.
    OffersController::Current()->OnUpdateIcons();
}

// The two NoCoins entries give their own item lists, which lack the entry with id 1 that
// `OpenFull` has.
const Moment KNOWN[] = {
    {"Windows/OfferStarterKitWindow", [] { Open("sp"); }},
    {"Windows/OfferBoostersPackWindow/NoCoins",
     [] { Open("bp", R"({"money_limit": 99999, "items": [{"id": 20, "cnt": 2}, {"id": 21, "cnt": 2}]})"); }},
    {"Windows/OfferChiefPackWindow/NoCoins",
     [] { Open("cp", R"({"money_limit": 99999, "items": [{"id": 20, "cnt": 2}, {"id": 21, "cnt": 2}]})"); }},
    {"Windows/OfferBoostersPackWindow", [] { Open("bp", R"({"money_limit": 99999})"); }},
    {"Windows/OfferBoostersTrolleyWindow", [] { Open("bt"); }},
    {"Windows/OfferChiefPackWindow", [] { Open("cp"); }},
    {"Windows/OfferStarterKitWindow/Full", [] { OpenFull("sp"); }},
    {"Windows/OfferBoostersPackWindow/Full", [] { OpenFull("bp"); }},
    {"Windows/OfferBoostersTrolleyWindow/Full", [] { OpenFull("bt"); }},
    {"Windows/OfferChiefPackWindow/Full", [] { OpenFull("cp"); }},
    {"Windows/OfferElectroWindow/Full", [] { OpenFull("eg"); }},
    {"Windows/OfferStarterKitWindow/Reduced", [] { OpenReduced("sp"); }},
    {"Windows/OfferBoostersPackWindow/Reduced", [] { OpenReduced("bp", R"({"money_limit": 99999})"); }},
    {"Windows/OfferBoostersTrolleyWindow/Reduced", [] { OpenReduced("bt"); }},
    {"Windows/OfferChiefPackWindow/Reduced", [] { OpenReduced("cp"); }},
    {"Windows/OfferElectroWindow/Reduced", [] { OpenReduced("eg"); }},
    {"Windows/OfferTeamWindow/Reduced", [] { OpenReduced("to"); }},
    {"Windows/BankWindow/Reduced",
     [] {
         // The bank is no offer, so it is opened directly and the crossed-out prices are added
         // afterwards.
         PlayerMoment::AtLevel(20);
         BankWindow::Of(BankWindow::ShopType::NormalBank);
         CrossOutPrices();
     }},
    {"Windows/OfferBoostersPackRefuseWindow",
     [] { OpenAndTap("bp", "BtnRefuse", R"({"money_limit": 99999})"); }},
    {"Windows/OfferBoostersTrolleyRefuseWindow", [] { OpenAndTap("bt", "BtnRefuse"); }},
    {"Windows/OfferElectroRefuseWindow", [] { OpenAndTap("eg", "BtnRefuse"); }},
    {"Windows/OfferChiefPackRefuseWindow", [] { OpenAndTap("cp", "BtnRefuse"); }},
    {"Windows/OfferElectroWindow",
     [] {
         Open("eg");
         Hand::Wait(1);
     }},
    {"Windows/OfferNoAdsWindow", [] { Open("noads"); }},
    {"Windows/OfferInviteFriendsWindow", [] { Open("frnd3", R"({"prg": 1})"); }},
    {"Windows/OfferTeamWindow", [] { Open("to"); }},
    {"Windows/OfferTeamWindow/SoldOut",
     [] {
         // Pack 1 gets a `buy_limit` of 0, while pack 3 is given none, so the two can be compared
         // in one window.
         Open("to", R"({"bank": {"1": {"pos": 131, "buy_limit": 0, "team_item": 33},
                                 "3": {"pos": 133, "team_item": 34}}})");
     }},
    {"Windows/OfferTeamWindow/Hint", [] { OpenAndTap("to", "Pack3/BtnInfo", "{}"); }},
    {"Windows/OfferMoneyBoxCoinWindow", [] { Open("pb2", SomeCoins); }},
    {"Windows/OfferMoneyBoxCoinWindow/Burst",
     [] {
         Open("pb2", R"({"cnt": 3000})");
         // Calls the success handler directly, with no purchase behind it. The function passed in
         // returns a promise that is already resolved, so nothing has to wait for it.
         Hand::WaitFor<OfferMoneyBoxCoinWindow>()->OnBuySuccess(
             {nullptr, [] { return Promise<>::Resolved(); }});
         Hand::Tap("MoneyboxBtn");
     }},
    {"Windows/OfferMoneyBoxCoinHelpWindow", [] { OpenAndTap("pb2", "HelpBtn", SomeCoins); }},
    {"Windows/LadderOfferWindow", [] { Open("ladder"); }},
    {"Windows/LadderOfferWindow/Taken",
     [] {
         Open("ladder");
         Hand::Wait(1.5);
         // The name can match several buttons, so the first one is picked. `front` needs at least
         // one match, which is why the wait comes before it.
         Hand::Tap(Hand::FindAll("BtnTake").front());
     }},
    {"Windows/LadderOfferWindow/Chests",
     [] { OpenAndTap("ladder", "Chest", R"({"th": {}, "availible_item_id": 4})"); }},
    {"Windows/CollectOfferEnterWindow", [] { Open("collect"); }},
    {"Windows/CollectOfferEnterWindow/Propellers",
     [] { Open("collect", R"({"target_chip": 12, "init": true})"); }},
    {"Windows/CollectOfferEnterWindow/OtherChip",
     [] { Open("collect", R"({"target_chip": 22, "init": true})"); }},
    {"Windows/CollectOfferRewardWindow", [] { Open("collect", ThreeSteps); }},
    {"Windows/CollectOfferRewardWindow/OtherChip",
     [] {
         // `Open` can't be used here, because it would click the icon before the second update.
         // That update carries just the chip and follows the one with the steps.
         With(PlayerMoment::AtLevel(40), "collect", ThreeSteps)
             ->Update(Json::Parse(R"({"target_chip": 22})"));
         Game::User->Offers->GetByType("collect")->OnIconClick({});
     }},
    {"Windows/CollectOfferRewardWindow/Propellers",
     [] {
         // Same order as for the other chip: steps first, then the chip, and the click last.
         With(PlayerMoment::AtLevel(40), "collect", ThreeSteps)
             ->Update(Json::Parse(R"({"target_chip": 12})"));
         Game::User->Offers->GetByType("collect")->OnIconClick({});
     }},
    {"Windows/MarathonChestsWindow", OpenMarathon},
    {"Windows/MarathonChestsWindow/Open",
     [] {
         OpenMarathon();
         Hand::Tap("Chest2/Button");
     }},
    {"Windows/MarathonChestsWindow/Double",
     [] {
         OpenMarathon();
         // The advert and the multiplier are set after the window has opened but before the tap,
         // so the tap is the first to meet them. `WithAdvert` returns its own argument, which
         // allows the assignment.
         Game::User->MarathonChests->AdType = PlayerMoment::WithAdvert(UserAdType::AD_MARATHON_DOUBLE);
         Game::User->MarathonChests->Multiplier = 2;
         Hand::Tap("Chest1/Button");
     }},
    {"Menu/Offers", ShowIcons},
    {"Menu/Offers/FirstCoins",
     [] {
         // No JSON is given, so the box is filled from its first state by a single hard level.
         With(PlayerMoment::AtLevel(12), "pb2");
         auto* box = Game::User->Offers->GetByType<UserOfferMoneyBox>();
         box->Fill(LevelDifficulty::Hard, false);
         box->ShowDrop();
     }},
};
} // namespace
