/*
 * Offers a player without lives three ways to get some and counts down to the next one. Init looks
 * up the refill entry in the shop, which serves both the purchase and the advert, and connects the
 * buttons. From then on two updates run side by side: one switches the buttons for free lives and
 * adverts, the other refreshes the timer and closes the window once lives are full or endless.
 * While the window is open it borrows the coin panel from the HUD.
 */
#include "ui/windows/level/lives/NoMoreLivesScreen.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/GameTime.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/GameChecks.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserShop.h"
#include "profile/UserState.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/windows/level/lives/FreeLivesWindow.h"

COMPONENT_FIELDS(NoMoreLivesScreen, FIELD(_title), FIELD(_desc), FIELD(_timer), FIELD(_currentLivesCount),
                 FIELD(_freeLivesCount), FIELD(_heart), FIELD(_priceView), FIELD(_btnUseFree), FIELD(_btnAds),
                 FIELD(_btnRefill));

// Registered during static initialization, so GameChecks can have this window opened through its
// own ShowNoMoreLives.
static const bool KNOWN = GameChecks::ShowNoMoreLives.Answer([] { NoMoreLivesScreen::Of(); });

NoMoreLivesScreen* NoMoreLivesScreen::Of() {
    return Game::Windows->ScreenChange<NoMoreLivesScreen>(OtherWindows::Close,
                                                          [](NoMoreLivesScreen* window) { window->Init(); });
}

void NoMoreLivesScreen::Init() {
    // Can be null. Then the refill button is hidden and no advert is offered, so the click
    // handlers that use the entry can't be reached.
    _shopItem = Game::Static->Shop->GetByItem(Game::Static->Items->Get(Item::LIVE_REFILL),
                                              Game::User->StateData->State);
    // Paired with AddBackToHud in OnClose, which returns the panel to the HUD.
    Game::HUD->Content->Money1Panel->AddToWindow();
    _title->Set(Game::Localize("no_more_lives_title"));
    _desc->Set(Game::Localize("no_more_lives_desc"));
    _btnRefill->Owner()->SetActive(_shopItem);
    if (_shopItem) _priceView->SetItemCount(_shopItem->Price());
    _btnRefill->SetText(Game::Localize("refill"));
    _btnRefill->SetOnClick(this, &NoMoreLivesScreen::BuyLives);
    _btnUseFree->SetText(Game::Localize("use_free_lives"));
    _btnUseFree->SetOnClick([] { FreeLivesWindow::Of(); }); // opening that window closes this one
    _btnAds->SetText(Game::Localize("ads_lives"));
    _btnAds->SetOnClick(this, [this] {
        // Reached when the advert or its reward fails. Unlocking the button lets the player try
        // again.
        OnAdBtnClick().Catch(this, [this](const Failure&) {
            if (_btnAds) _btnAds->SetLock(false);
        });
    });

    OpenWindowUpdates::Follow(
        this,
        [this] {
            // The pair holds everything that OfferGifts needs. Testing `_shopItem` first keeps the
            // advert button hidden when there is no entry to take the reward from.
            return std::pair((*Game::User->Items)[Item::LIVE],
                             _shopItem && RewardedAdvert::IsOffered(UserAdType::AD_LIVES_REFILL));
        },
        [this](const auto& gifts) { OfferGifts(gifts.first, gifts.second); });

    // The number stays invisible until ShowHeart fades it in together with the heart, although
    // OnTimer may already be writing to it.
    _currentLivesCount->color.a = 0;
    DelayedCall::Tied(this, HEART_SPAWN_DELAY, [this] { ShowHeart(); });
    GameTime::NowAndEverySecond(this, [this] { OnTimer(); });
}

/// Shows the button for lives from team mates or, if there are none, the button for an available advert.
void NoMoreLivesScreen::OfferGifts(int ofMates, bool forAdvert) {
    _freeLivesCount->Set(std::to_string(ofMates));
    _btnUseFree->Owner()->SetActive(ofMates > 0);
    _btnAds->Owner()->SetActive(ofMates == 0 && forAdvert);
}

void NoMoreLivesScreen::ShowHeart() {
    _heart->Owner()->SetActive(true);
    _heart->PlaySequence({"open", "idle"}, true);
    FadeTween(_currentLivesCount.Get(), 1, 0.2f);
}

void NoMoreLivesScreen::OnTimer() {
    // The callback may still run while the window is closing, and must not close it a second time.
    if (IsClosing()) return;
    const UserLivesInfo& lives = *Game::User->Lives;
    _timer->Set(TextFormatting::GetNumericTime(lives.TimeLeftForEnergy(), true, true));
    _currentLivesCount->Set(std::to_string(lives.TotalCount()));
    // This covers lives from any source, including those that simply came back with time.
    if (lives.TotalCount() >= lives.Max() || lives.IsEndless()) Close();
}

void NoMoreLivesScreen::BuyLives() {
    // A purchase is refused while an advert is under way, so that the player doesn't pay for a
    // refill that the advert is about to give.
    if (IsClosing() || RewardedAdvert::IsUnderWay()) return;
    Close();
    Game::User->Shop->BuyItem(_shopItem, true);
}

Promise<> NoMoreLivesScreen::OnAdBtnClick() {
    // Asked again at the press, because the advert may have gone since the button was shown. This
    // return leaves the button unlocked.
    if (!RewardedAdvert::IsOffered(UserAdType::AD_LIVES_REFILL))
        co_return Utils::ShowFloatingText(_btnAds.Get(), Game::Localize("ad_not_loaded"));
    _btnAds->SetLock(true);
    co_await RewardedAdvert::Watch(UserAdType::AD_LIVES_REFILL, {_shopItem->BuyItemCount()});
    // The window may have been destroyed while the advert was playing.
    if (Exists()) Close();
}

void NoMoreLivesScreen::OnClose() {
    if (Game::HUD && Game::HUD->Content) Game::HUD->Content->Money1Panel->AddBackToHud();
}
