/*
 * Names moments that show the shop window in several states. Each first prepares the player, with
 * offers, an advert or an earlier purchase, and then opens the shop.
 */
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Moment.h"
#include "engine/ui/ScrollRect.h"
#include "offers/bank/UserBank.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "ui/windows/bank/BankWindow.h"

namespace {
// Sets up a player only if no game is loaded, so a moment that has prepared its own, such as the
// one at level 40, keeps it.
void Open(BankWindow::ShopType type = BankWindow::ShopType::NormalBank) {
    if (!Game::IsLoaded) PlayerMoment::AtLevel(20);
    BankWindow::Of(type);
}

/// Opens the whole shop for a player who has bought something before, and scrolls it: 1 is the top, 0 the
/// end.
void ShowAllAt(float place) {
    PlayerMoment::AtLevel(20);
    Game::User->Bank->UserBuyWeight = 10;
    Open();
    const BankWindow* window = Hand::WaitFor<BankWindow>();
    // The button belongs to the window, so the window must be there first. Scrolling follows the
    // tap, to act on the whole shop.
    Hand::Tap("BtnMore");
    window->Owner()->FirstBelow<ScrollRect>()->SetPosition({0, place});
}

const Moment KNOWN[] = {
    {"Windows/BankWindow", [] { Open(); }},
    {"Windows/BankWindow/BigPacks", [] { ShowAllAt(0.6f); }},
    {"Windows/BankWindow/Coins", [] { ShowAllAt(0); }},
    {"Windows/BankWindow/Offers",
     [] {
         const Hand& hand = PlayerMoment::AtLevel(40);
         for (const char* type : {"to", "noads"}) hand.Offer(type);
         Open();
     }},
    {"Windows/BankWindow/Advert",
     [] {
         PlayerMoment::AtLevel(20);
         PlayerMoment::WithAdvert(UserAdType::AD_BANK_MONEY);
         Open(BankWindow::ShopType::SoftMoney);
     }},
};
} // namespace
