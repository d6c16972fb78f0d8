/*
 * Runs the wheel from the offer of a spin to the prize. Prepare must come first: it picks the
 * player's wheel, fills the view and starts to follow tokens and adverts. A click pays with an
 * item or an advert and leads to Spin, which calls Turn, shows the reward and offers the next
 * spin. Turn draws the sector itself and sends it before the view moves, so the animation only
 * shows a result that is already settled. Button changes are queued on one promise.
 */
#include "ui/windows/events/wheel/WheelGame.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Locker.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Text.h"
#include "foundation/MathUtils.h"
#include "net/operations/WheelOperations.h"
#include "offers/bank/UserBank.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/GameChecks.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/rewards/UserWheel.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/windows/events/wheel/Wheel.h"
#include "ui/windows/events/wheel/WheelStartWindow.h"

COMPONENT_FIELDS(WheelGame, FIELD(wheel), FIELD(infoButton), FIELD(spinButtonItem),
                 FIELD(spinButtonItemMoney), FIELD(spinButtonAd), FIELD(spinButtonItemMoneyView),
                 FIELD(spinButtonAdContainer), FIELD(jackpotAll), FIELD(jackpotAmountFree));

namespace {
constexpr const char *AD_LOCK = "WheelWindow.Ad", *SPIN_LOCK = "WHEEL_LOCK";
constexpr int ExtraRounds = 3;
constexpr float SpinTime = 3;

// Compares what a sector displays; if all sections match, RenewWheel skips the animation.
bool LooksAlike(const WheelSection& one, const WheelSection& other) {
    return one.Icon == other.Icon && one.Reward.Equals(other.Reward) && one.Chance == other.Chance;
}

bool HasToken() {
    return (*Game::User->Items)[Item::WHEEL_TOKEN] > 0;
}

bool OffersAdvert() {
    return Game::User->Wheel->WheelProgressStep() > 0 &&
           RewardedAdvert::IsOffered(UserAdType::AD_REWARD_WHEEL);
}
} // namespace

Keep<StaticWheel> WheelGame::WheelOfPlayer() {
    const bool isPayer = Game::User->Bank->UserBuyWeight >= Game::Settings->PayWheelWeight;
    const Keep<StaticWheel> chosen =
        isPayer ? Game::Static->Wheels->PayedUserWheel() : Game::Static->Wheels->NotPayedWheel();
    // An empty wheel stands in for a missing one, so callers need no null check.
    return chosen ? chosen : Make<StaticWheel>();
}

std::string WheelGame::JackpotText(const StaticWheel& wheel) {
    const auto jackpot = std::ranges::find_if(wheel.Sections, &WheelSection::IsJackpot);
    // A wheel without a jackpot section still advertises 1,000,000.
    const int count = jackpot == wheel.Sections.end() ? 1'000'000 : jackpot->Reward.Count;
    return Utils::Localize("with_exclamation", Utils::LocalizeNumber(count));
}

void WheelGame::Prepare() {
    infoButton->SetEnabled(Game::User->Wheel->CanGetByLevel());
    infoButton->SetOnClick([] { WheelStartWindow::Of(); });
    SetUpButton(spinButtonItem, "spin", this,
                [this] { OnSpinClick({Game::Static->Items->WheelToken(), 1}); });
    SetUpButton(spinButtonItemMoney, "spin", this, [this] { OnSpinClick(_wheelStatic->SpinPrice); });
    SetUpButton(spinButtonAd, "spin", this, [this] { OnButtonAdClick(); });

    // The wheel must be chosen before the amounts and sectors are filled from it. The button
    // handlers above read it only when clicked.
    _wheelStatic = WheelOfPlayer();
    ShowAmounts();
    jackpotAll->SetActive(false);
    wheel->SetupSectors(_wheelStatic->Sections);
    wheel->AppearAnimationStart();
    OfferSpin();
}

void WheelGame::ShowAmounts() {
    spinButtonItemMoneyView->SetItemCount(_wheelStatic->SpinPrice);
    jackpotAmountFree->Set(JackpotText(*_wheelStatic));
}

// --- Paying ---

void WheelGame::OnSpinClick(const ItemCount& price) {
    // A price without an item starts no spin, nor does one that the player cannot pay.
    if (price.Item() && Game::Checks->EnoughItems(price, price.Item()->IsMoney1(), true)) Spin(price, {});
}

Promise<> WheelGame::OnButtonAdClick() {
    // This handler captures the number of sectors instead of the window, so it can draw and send a
    // spin without the view.
    const auto spinLate = [sectors = wheel->SectorCount()](const AdOptions& late) {
        SendAndApply(WheelSpinOperation(DrawSector(*WheelOfPlayer(), sectors), {}, &late));
    };
    const Promise<WatchedAdvert> advert =
        RewardedAdvert::Watch(UserAdType::AD_REWARD_WHEEL, {}, {nullptr, spinLate});
    co_await advert.EitherWay();
    {
        // The block ends the lock before Spin, which takes its own lock in Turn.
        const LockHold lock = Locker::Hold(AD_LOCK);
        co_await DelayedCall::Wait(0.1f, this);
        // The advert button is hidden even if the advert failed, until the offer is next refreshed
        // without force.
        ShowCorrectButtons(true);
        if (advert.IsRejected()) co_return;
        co_await DelayedCall::Wait(0.6f, this);
    }
    Spin({}, advert.Get().Options);
}

// --- Spinning ---

Promise<> WheelGame::Spin(std::optional<ItemCount> price, std::optional<AdOptions> advert) {
    const Promise<ItemCount> prize = Turn(std::move(price), std::move(advert));
    // Waits for success or failure alike: a failed spin shows no reward but still offers the next
    // one.
    co_await prize.EitherWay();
    if (!Exists()) co_return;
    Game::User->Wheel->TriggerUpdate();
    if (prize.IsResolved()) co_await RewardScreens::ShowYouGot({prize.Get()}, OtherWindows::Minimize);
    if (!Exists()) co_return;
    wheel->ResetSectors();
    OfferSpin();
}

Promise<ItemCount> WheelGame::Turn(std::optional<ItemCount> price, std::optional<AdOptions> advert) {
    const LockHold lock = Locker::Hold(SPIN_LOCK);
    // The wheel may have changed since it was shown, for example after a purchase that made the
    // player a payer. It is renewed before the draw, so that the sector number fits the sections
    // on display.
    co_await RenewWheel();
    const int sector = DrawSector(*_wheelStatic, wheel->SectorCount());
    // If the operation fails, the method ends here and the wheel does not turn.
    co_await SendAndApply(WheelSpinOperation(sector, std::move(price), advert ? &*advert : nullptr));
    const WheelSection section = _wheelStatic->Sections.at(sector);
    // The reward is already the player's, so it stays held back while this local lives, through
    // the turn and the pauses; otherwise the counters would give the result away.
    const HiddenRewards held = HiddenRewards::Of({section.Reward});
    Game::User->Wheel->TriggerUpdate();

    co_await wheel->SpinForSector(sector, ExtraRounds, SpinTime);
    co_await (section.IsJackpot() ? LaunchJackpotAnim() : DelayedCall::Wait(0.25f, this));
    co_await DelayedCall::Wait(FADE_TIME, this);
    co_return section.Reward;
}

Promise<> WheelGame::RenewWheel() {
    // Keeps the old wheel for the comparison while the new one takes its place.
    const Keep<StaticWheel> shown = std::exchange(_wheelStatic, WheelOfPlayer());
    ShowAmounts();
    if (std::ranges::equal(shown->Sections, _wheelStatic->Sections, LooksAlike)) return Promise<>::Resolved();
    return wheel->AnimateSectorsChange(_wheelStatic->Sections);
}

// Sections beyond the number of sectors take no part, as the wheel could not stop at them: with 10
// sections and 8 sectors, the first 8 are drawn from. The chances serve as weights, and an empty
// wheel gives 0.
int WheelGame::DrawSector(const StaticWheel& wheel, int sectors) {
    std::vector<int> chances;
    for (const WheelSection& section : wheel.Sections)
        if (std::ssize(chances) < sectors) chances.push_back(section.Chance);
    return chances.empty() ? 0 : MathUtils::GetRandomWeightedElementIndex(chances, chances);
}

Promise<> WheelGame::LaunchJackpotAnim() {
    Utils::FadeAndDisable(jackpotAll, true, FADE_TIME);
    co_await DelayedCall::Wait(JACKPOT_ANIM_DUR, this);
    Utils::FadeAndDisable(jackpotAll, false, FADE_TIME);
}

// --- The buttons ---

void WheelGame::OfferSpin() {
    // The earlier subscription ends first, so that one follower at a time changes the buttons.
    _freeSpins.End();
    _freeSpins = OpenWindowUpdates::Follow(
        this, [] { return std::pair(HasToken(), OffersAdvert()); },
        [this](const auto&) { ShowCorrectButtons(false); });
}

void WheelGame::ShowCorrectButtons(bool hideAdForce) {
    // Each change starts after the previous one has ended, even if that failed, so two fades never
    // work on the same buttons. The state is read when the change's turn comes, not when it is
    // asked for.
    _animPromise = _animPromise.Finally(this, [this, hideAdForce] { return ChangeButtons(hideAdForce); });
}

Promise<> WheelGame::ChangeButtons(bool hideAdForce) {
    if (!Exists()) co_return;
    const bool hasToken = HasToken(), hasPrice = _wheelStatic->SpinPrice.Item();
    // One button is shown, in the order token, advert, price. Without a token but with an advert
    // and a price, the advert wins; with hideAdForce the price does. If nothing is left, the token
    // button is shown locked.
    const bool offersAdvert = !hasToken && !hideAdForce && OffersAdvert();
    const bool sells = !hasToken && !offersAdvert && hasPrice;

    Utils::FadeAndDisable(spinButtonItem->Owner(), !offersAdvert && !sells, FADE_TIME);
    Utils::FadeAndDisable(spinButtonItemMoney->Owner(), sells, FADE_TIME);
    Utils::FadeAndDisable(spinButtonAdContainer, offersAdvert, FADE_TIME);
    spinButtonItem->SetLock(!hasToken && !hasPrice);
    // Slightly longer than the fade, so the next change in the queue starts after the buttons have
    // settled.
    co_await DelayedCall::Wait(FADE_TIME + 0.05f, this);
}
