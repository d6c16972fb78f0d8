/*
 * Prepares the offers for coins, for an advert and for real money, shows them after a short
 * caption, and records how the player leaves. `Init` must keep its order, because each later offer
 * reads what the earlier steps have stored. The close button goes to `TryToClose`, which shows the
 * warnings that are left before it reports and closes. Purchases and adverts go through
 * `ClosePositive`, which clears the warnings first, so that the same method closes at once.
 */
#include "ui/windows/level/moves/TryAgainWindow.h"

#include "config/Settings.h"
#include "config/bank/ShopItem.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gameplay/level/TryAgainScreens.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/UserState.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/windows/level/moves/LevelEndAdvertPanel.h"
#include "ui/windows/level/moves/LevelEndAdvertPanel2Steps.h"
#include "ui/windows/level/moves/TryAgainMovesAdvertOnOfferPanel.h"
#include "ui/windows/level/moves/TryAgainMovesWithBoostsPanel.h"
#include "ui/windows/level/moves/TryAgainOfferPanels.h"
#include "ui/windows/level/warnings/LevelEndWarnings.h"

COMPONENT_FIELDS(TryAgainWindow, FIELD(_outOfMoves), FIELD(_title), FIELD(_offerDesc), FIELD(_closeBtn),
                 FIELD(_btnTryAgain), FIELD(_price), FIELD(_backBlock), FIELD(_panelRect),
                 FIELD(_panelBigTargetRect), FIELD(_heading), FIELD(_plainContent), FIELD(_advertPanel),
                 FIELD(_advertsInARow), FIELD(_boostsPanel), FIELD(_firstAidPanel), FIELD(_cafePassPanel),
                 FIELD(_onOfferMovesAdvertPanel), FIELD(_moneyPanel), FIELD(_warnings),
                 FIELD(_outMovesPanelHeight), FIELD(_outMovesPanelPosition));

namespace {
constexpr float ContentFadeSeconds = 0.17f, ResizeSeconds = 0.2f;

const bool KNOWN = TryAgainScreens::CloseBought.Answer([](const std::string& position, int moves) {
    TryAgainWindow* window = Game::Windows->GetOpenWindow<TryAgainWindow>();
    // False tells the caller that no open window has taken the purchase.
    if (!window || window->IsClosing()) return false;
    // Must be set before `ClosePositive`, because closing hands `TryAgainParams` over to the
    // level's statistics.
    window->TryAgainParams.BoughtPos = position;
    window->TryAgainParams.BoughtMoves = moves;
    window->ClosePositive(true);
    return true;
});

void UnlockOffers() {
    // Includes inactive panels, because an offer can be put away while its purchase is still
    // running.
    if (const TryAgainWindow* window = Game::Windows->GetOpenWindow<TryAgainWindow>())
        for (TryAgainOfferPanel* offer : window->Owner()->AllBelowOrInactive<TryAgainOfferPanel>())
            offer->UnlockButton();
}

/// True if the next window "out of moves" prefers the offer "first aid" to the café pass.
bool isFirstAidsTurn = false;

const bool KNOWN[] = {
    TryAgainScreens::UnlockFirstAid.Answer(UnlockOffers),
    TryAgainScreens::UnlockCafePass.Answer(UnlockOffers),
    RegisterReset([] { isFirstAidsTurn = false; }),
};
} // namespace

TryAgainWindow* TryAgainWindow::Of(Keep<GameStats> stats, OnContinue onContinue, Callback<> onAdvertBuy) {
    return Game::Windows->ScreenChange<TryAgainWindow>(OtherWindows::Close, [&](TryAgainWindow* window) {
        window->_stats = stats;
        window->_onContinue = onContinue;
        window->_onAdvertBuy = onAdvertBuy;
        window->Init();
    });
}

// --- The offers ---

void TryAgainWindow::Init() {
    // Must be taken before the opening animation sets the height to 0, because `ResizePanel`
    // returns to this layout when the panel needn't be tall.
    _shortPanel = _panelRect->Layout();
    _stats->OnTryAgainWindowSeen();
    _addMovesMinCount = MovesOnSale::InThisLevel(Game::Settings->GetBoostAddMovesOnLose(
        _stats->GetTryAgainWinSeen(), static_cast<int>(_stats->LevelData->GameDifficulty())));
    _currentMovesIndex = _stats->AddMovesIndex();
    TryAgainParams.WindowUserState = Game::User->StateData->State;

    const bool isTimed = _stats->LevelData->TimeLevel; // such a level counts seconds in place of moves
    _outOfMoves->Set(Game::Localize(isTimed ? "out_of_time" : "out_of_moves"));
    _offerDesc->Set(Game::Localize(isTimed ? "add_time_and_try" : "add_moves_and_try"));
    _title->Set(Game::Localize("try_again_title"));
    _closeBtn->SetOnClick(this, [this] { TryToClose(); });
    _moneyPanel->SetButtonsNotClickable();
    _moneyPanel->HideIcons();
    OfferForCoins();
    OfferForAdvert();
    // Only the first step of the offers of moves, index 0, comes with an offer for real money. At
    // later steps `_offer` stays null and the plain content is shown.
    if (_currentMovesIndex == 0) UpdateOfferByPriority();
    // Called directly and not through `UpdateCondition`, which would also put the new offer away.
    _warnings->ShowNext();
}

void TryAgainWindow::OfferForCoins() {
    const AddMovesSetting* step = _stats->AddMovesSetting();
    _forCoins = MovesOnSale(step ? step->ShopItem() : nullptr);
    // Without a step there is no entry either, so this return also guards the use of `step` below.
    if (!_forCoins.Entry) return _btnTryAgain->Owner()->SetActive(false);

    _price->SetItemCount(_forCoins.Entry->Price());
    _boostsPanel->Init(MovesOf(_forCoins), step->AdditionalBoosts());
    _btnTryAgain->SetText(Game::Localize("try_again"));
    _btnTryAgain->AnswersOnlyWhile([] { return !RewardedAdvert::IsUnderWay(); });
    _btnTryAgain->SetOnClick(this, [this] { BuyMoves(); });
    TryAgainParams.RegularBuyPos = _forCoins.Position();
    TryAgainParams.RegularBuyMoves = MovesOf(_forCoins);
}

void TryAgainWindow::OfferForAdvert() {
    _advertPanel->Init(this, _stats, {this, &TryAgainWindow::OnAdSuccess});
    // Prepared now although it isn't the current content, so that `OfferAdvertsInARow` only has to
    // swap the two panels.
    _advertsInARow->Init(_stats, {}, {this, &TryAgainWindow::OnAdSuccess});
    _advertContent = _advertPanel->Owner();
    // `AllowsAdvert` must stay on the left, because it also counts. If the operands were swapped,
    // `&&` would skip it whenever no advert is available, and that window would be missing from
    // the count.
    _needAdvert = TryAgainAdvertRules::AllowsAdvert(*_stats) && _advertPanel->IsAvailable();
    if (!_needAdvert) return;
    TryAgainParams.AdvertBuyPos = _advertPanel->Sale().Position();
    TryAgainParams.AdvertBuyMoves = MovesOf(_advertPanel->Sale());
}

void TryAgainWindow::UpdateOfferByPriority() {
    // `||` stops at the first offer that can be filled, so at most one is prepared. If it is the
    // turn of the café pass but no pass is on sale, "first aid" takes its place, and the other way
    // round.
    const bool hasOffer =
        isFirstAidsTurn ? UpdateFirstAid() || UpdatePassCafe() : UpdatePassCafe() || UpdateFirstAid();
    if (hasOffer) _onOfferMovesAdvertPanel->Init(this, _stats, _needAdvert);
}

bool TryAgainWindow::UpdateFirstAid() {
    if (!_firstAidPanel->Init(_addMovesMinCount)) return false;
    _offer = _firstAidPanel.Get();
    TryAgainParams.FirstAidPos = _offer->Position();
    TryAgainParams.FirstAidMoves = _offer->MovesCount();
    return true;
}

bool TryAgainWindow::UpdatePassCafe() {
    if (!_cafePassPanel->Init(_addMovesMinCount)) return false;
    _offer = _cafePassPanel.Get();
    TryAgainParams.CafePassPos = _offer->Position();
    TryAgainParams.CafePassMoves = _offer->MovesCount();
    return true;
}

// --- Closing the window ---

Promise<> TryAgainWindow::BuyMoves() {
    if (IsClosing() || RewardedAdvert::IsUnderWay()) co_return;
    // A failed purchase ends the method here: no moves are given and the window stays open.
    co_await MovesOnSale::Buy(_forCoins);
    TryAgainParams.BoughtPos = _forCoins.Position();
    TryAgainParams.BoughtMoves = MovesOf(_forCoins);
    // Passes on `MovesOf`, not the bare number of the sale, so the level gets what the button
    // promised. With a least number of 5, a sale of 3 moves gives 5.
    _onContinue(_forCoins.Goods.Item(), MovesOf(_forCoins));
    ClosePositive(true);
}

void TryAgainWindow::OnAdSuccess() {
    if (!Exists() || IsClosing()) return; // the window was closed meanwhile
    _onAdvertBuy();
    ClosePositive(false);
}

// All three steps must come before `TryToClose`. A warning that is left would keep the window open
// although the player has paid, an untouched `ClosePromise` could still count as giving up, and
// `_wayOut` is passed on to the advert rules.
void TryAgainWindow::ClosePositive(bool byBuy) {
    _warnings->Clear();
    ClosePromise.RejectOnce();
    _wayOut = byBuy ? WayOut::Bought : WayOut::Advert;
    TryToClose();
}

void TryAgainWindow::TryToClose() {
    // `UpdateCondition` must be the last test, because it shows a warning as a side effect.
    if (!CanClose || IsClosing() || UpdateCondition()) return;
    TryAgainAdvertRules::CheckClosedPositive(*_stats, _wayOut, _currentMovesIndex);
    _stats->AddTryAgainWindowParams(TryAgainParams);
    // Changes the turn for the next window: the first prefers the café pass, the second "first
    // aid", the third the pass again. The turn changes even if this window had no offer.
    isFirstAidsTurn = !isFirstAidsTurn;
    // Names the base class, because this window's own `Close` does nothing.
    AbstractWindow::Close();
}

// Leaves out the warnings, the report and the change of turn that belong to `TryToClose`.
void TryAgainWindow::ForceClose() {
    ClosePromise.RejectOnce();
    CanClose = true;
    AbstractWindow::Close();
}

bool TryAgainWindow::UpdateCondition() {
    if (!_warnings->ShowNext()) return false;
    // Must run before `PutOfferAway`, which fades in whatever `_advertContent` points to at that
    // moment.
    OfferAdvertsInARow();
    if (_offer) PutOfferAway();
    return true;
}

void TryAgainWindow::OfferAdvertsInARow() {
    // A row needs at least two adverts and none watched so far. With a single advert, or after the
    // first one, the current panel stays.
    if (_stats->AdsWatched > 0 || _stats->AddMovesAdvert().size() < 2) return;
    // The new panel takes over the visibility of the old one. Behind an offer for real money both
    // stay hidden until `ShowPlainContent`. A second call finds the row already in place and
    // changes nothing.
    const bool isShown = _advertContent->ActiveSelf();
    _advertContent->SetActive(false);
    _advertContent = _advertsInARow->Owner();
    _advertContent->SetActive(isShown);
}

// --- Animations ---

/// First shows a low panel, which then grows to its full height.
TweenSequence TryAgainWindow::GetAppearAnimation() {
    // The panel rises in 0.23 seconds while the caption fades in over 0.3. The caption then stays
    // for 1 second and slides out in 0.2, and the content appears only after the resize. The last
    // pause is as long as the content's fade, so that the animation doesn't end before it.
    constexpr float riseSeconds = 0.23f, captionSeconds = 0.3f, readingSeconds = 1;
    const float width = _shortPanel.sizeOffset.x;
    _panelRect->SetHeight(0);
    _panelRect->SetAnchoredPosition({0, _outMovesPanelPosition});
    _backBlock->color.a = 0;

    Object* caption = _outOfMoves->Owner();
    return TweenSequence(this)
        .Append(Utils::DOFade(Content(), 1, riseSeconds, 0).Ease(Easing::OutSine))
        .Join(SizeTween(_panelRect, {width, _outMovesPanelHeight}, riseSeconds))
        .Join(FadeTween(_outOfMoves.Get(), 1, captionSeconds).From(0.f))
        .AppendPause(readingSeconds)
        .Append(MoveTween(caption, {3, 0}, ResizeSeconds).Relative())
        .Join(FadeTween(_outOfMoves.Get(), 0, ResizeSeconds))
        .Join(FadeTween(_backBlock.Get(), 0.8f, ResizeSeconds))
        .Append(ResizePanel(_needAdvert || _offer))
        .AppendCall(this, &TryAgainWindow::ShowContent)
        .AppendPause(ContentFadeSeconds);
}

TweenSequence TryAgainWindow::ResizePanel(bool isTall) const {
    const Layout2D& target = isTall ? _panelBigTargetRect->Layout() : _shortPanel;
    return TweenSequence(_panelRect)
        .Append(SizeTween(_panelRect, target.sizeOffset, ResizeSeconds))
        .Join(AnchoredMoveTween(_panelRect, target.position, ResizeSeconds));
}

void TryAgainWindow::ShowContent() {
    for (Object* part : {_heading, _closeBtn->Owner(), _moneyPanel->Owner()}) FadeIn(part);
    if (!_offer) return ShowPlainContent();
    FadeIn(_offer->Owner());
    FadeIn(_onOfferMovesAdvertPanel->Owner());
    // Needed only with an offer, because a pass or "first aid" can end while the window is open.
    OpenWindowUpdates::EverySecond(this, [this] { PutAwayWhatHasEnded(); });
}

void TryAgainWindow::ShowPlainContent() {
    FadeIn(_plainContent);
    if (_needAdvert) FadeIn(_advertContent);
}

Promise<> TryAgainWindow::PutOfferAway() {
    const LockHold lock = Locker::Hold("TryAgain.UpdateCondition");
    // Clears `_offer` before the wait, so that neither the next warning nor the check each second
    // puts the same offer away twice. `parts` keeps both objects for the steps after the wait.
    const Ref<Object> parts[] = {std::exchange(_offer, nullptr)->Owner(), _onOfferMovesAdvertPanel->Owner()};
    // Without the offer, only an advert still needs the tall panel.
    ResizePanel(_needAdvert);
    ShowPlainContent();
    for (Object* part : parts) Utils::DOFade(part, 0, ContentFadeSeconds);
    // Waits exactly as long as the fade. If the parts were switched off earlier, they would vanish
    // at once.
    co_await DelayedCall::Wait(ContentFadeSeconds, this);
    for (Object* part : parts) part->SetActive(false);
}

void TryAgainWindow::PutAwayWhatHasEnded() {
    if (!_offer || IsClosing()) return;
    if (!_offer->IsOnSale()) return void(PutOfferAway());
    // The main offer is still on sale here, so only a pack beside it, such as the small "first
    // aid", is hidden. The coins and the advert stay.
    for (TryAgainOfferPanel* beside : _onOfferMovesAdvertPanel->Owner()->AllBelow<TryAgainOfferPanel>())
        if (!beside->IsOnSale()) beside->Owner()->SetActive(false);
}

void TryAgainWindow::FadeIn(Object* group) {
    group->SetActive(true);
    Utils::DOFade(group, 1, ContentFadeSeconds, 0);
}

TweenSequence TryAgainWindow::GetCloseAnimation() {
    return TweenSequence(this)
        .Append(MoveTween(Content(), {0, -5}, CLOSE_ANIM_DURATION).OnlyY())
        .Join(FadeTween(canvasGroup.Get(), 0, CLOSE_ANIM_DURATION));
}
