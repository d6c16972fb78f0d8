/*
 * Fills the list of albums and keeps the badge bar in step with the player's badges. `Init` must
 * come first, because it sets up the rows and finds the shop item on which the bar's methods
 * depend. Animations wait for `OnSwipeToComplete`, which clears `_isHidden`; `OnHide` sets it
 * again. From then on a change of the badge count leads through `StartSliderAnim` to
 * `ExchangeBadges`, and from there back to `StartSliderAnim`.
 */
#include "ui/windows/menu/cards/CardCollectionsMainView.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/UserShop.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionChangeCardWindow.h"
#include "ui/windows/menu/cards/CardCollectionInfoWindow.h"
#include "ui/windows/menu/cards/CardCollectionSliderInfoWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"

COMPONENT_FIELDS(CardCollectionsMainView, FIELD(GoldenCardButton), FIELD(GoldenCardView),
                 FIELD(TokenAnimation), FIELD(_rowTemplate), FIELD(_scrollRect), FIELD(_infoButton),
                 FIELD(_sliderButton), FIELD(_goldenCardAnim), FIELD(_sliderGoldenCard), FIELD(_slider),
                 FIELD(_sliderText));

void CardCollectionsMainView::Init() {
    // Without the static data `_cardShopItem` stays null too, so a later `StartSliderAnim` returns
    // at once.
    if (!Game::Static->StaticCardCollections) return LogError("Static Card Collections is null.");
    _cardCollectionViews.Fill(
        _rowTemplate, Game::Static->StaticCardCollections->All,
        [](CardCollectionIconView* row, const auto& entry) { row->Init(entry.second); });
    _infoButton->SetOnClick([] { CardCollectionInfoWindow::Of(false); });
    GoldenCardButton->SetOnClick([] { CardCollectionChangeCardWindow::Of(); });
    for (BasicButton* button : {_sliderButton.Get(), TokenAnimation.Get()})
        button->SetOnClick([] { CardCollectionSliderInfoWindow::Of(); });

    Item* wildCard = Game::Static->Items->WildCard();
    GoldenCardView->SetItem(wildCard);
    if (wildCard)
        wildCard->UserReactive().Subscribe(this, [this](int count) {
            GoldenCardView->SetCount(count);
            _goldenCardAnim->SetActive(count > 0);
        });
    SetupSlider();
    // Needs the shop item that `SetupSlider` has just looked up.
    ExchangeBadgesUnseen();
}

void CardCollectionsMainView::OnSwipeToComplete() {
    // Must come before `StartSliderAnim`, which does nothing while the view counts as hidden.
    _isHidden = false;
    for (const Ref<CardCollectionIconView>& row : _cardCollectionViews)
        if (row->NeedsUnlock()) CheckLock(row);
    StartSliderAnim();
    CheckTutor();
}

Promise<> CardCollectionsMainView::CheckLock(Ref<CardCollectionIconView> row) {
    co_await ScrollTo(row);
    co_await row->PlayUnlock();
}

Promise<> CardCollectionsMainView::CheckTutor() {
    if (Game::User->Settings->CardCollectionsTutorSeen) co_return;
    // Set before the wait, so that a second swipe to this tab within the 1.5 seconds doesn't open
    // the window again.
    Game::User->Settings->CardCollectionsTutorSeen = true;
    const LockHold lock = Locker::Hold(TUTOR_LOCK);
    co_await DelayedCall::Wait(1.5f, this);
    CardCollectionInfoWindow::Of(true);
}

// --- Badges ---

int CardCollectionsMainView::Tokens() const {
    return _cardShopItem->Price().UserCount();
}

void CardCollectionsMainView::SetupSlider() {
    _cardShopItem = Albums::WildCardOnSale();
    _sliderButton->Owner()->SetActive(_cardShopItem);
    if (!_cardShopItem) return;
    const int price = _cardShopItem->Price().Count;
    _slider->SetupValues(0, static_cast<float>(price));
    _slider->SetEasing(Easing::Linear);
    // The label follows the value that the bar displays, not the badge count, so the number runs
    // along with the bar. The cast drops the fraction: 7.8 of 10 reads "7/10".
    _slider->DisplayValue.Subscribe(this, [this, price](float value) {
        _sliderText->Set(Format("{}/{}", static_cast<int>(value), price));
    });
    MoveSlider(true);
    _cardShopItem->Price().Item()->UserReactive().SubscribeChanges(this, [this](int) { StartSliderAnim(); });
}

void CardCollectionsMainView::ExchangeBadgesUnseen() {
    if (!_cardShopItem || !_cardShopItem->Price().EnoughInUser()) return;
    // Whole cards only: at a price of 10, 25 badges give 25 / 10 = 2 cards, and 5 badges are left
    // over.
    const int count = Tokens() / _cardShopItem->Price().Count;
    Game::User->Shop->BuyItemWithParams(_cardShopItem, count, true, false, false)
        .Then(this, [this](const auto&) { MoveSlider(true); });
}

// Needs a non-null `_cardShopItem`. Badges beyond the price don't show: 25 badges at a price of 10
// put the bar at 10.
void CardCollectionsMainView::MoveSlider(bool instant) {
    _slider->Set(static_cast<float>(std::min(Tokens(), _cardShopItem->Price().Count)), instant);
}

Promise<> CardCollectionsMainView::StartSliderAnim() {
    if (_isHidden || !_cardShopItem) co_return;
    MoveSlider(false);
    // The order of the two tests matters. `_isWaitingForSlider` is set only if there are enough
    // badges; otherwise it would stay true with no exchange to clear it. While an exchange runs,
    // further calls still move the bar but stop here.
    if (!_cardShopItem->Price().EnoughInUser() || std::exchange(_isWaitingForSlider, true)) co_return;
    const Promise<> exchange = ExchangeBadges();
    co_await exchange.Finally(this, [this] { _isWaitingForSlider = false; });
    // Only an exchange that has resolved leads to another round, so a failed purchase isn't
    // repeated from here.
    if (Exists() && exchange.IsResolved()) StartSliderAnim(); // the player can have got more badges meanwhile
}

Promise<> CardCollectionsMainView::ExchangeBadges() {
    co_await DelayedCall::Wait(_slider->TIME_DISPLAY_UPDATE, this);
    // Counted after the wait, so badges that arrived while the bar was filling are included. The
    // tab can also have been left in that time, hence the second look at `_isHidden`.
    const int count = Tokens() / _cardShopItem->Price().Count;
    if (_isHidden || count < 1) co_return;
    const auto answer = co_await Game::User->Shop->BuyItemWithParams(_cardShopItem, count, true, true, false);
    if (answer->Drop.empty()) co_return;
    // Waiting for the window to close keeps `_isWaitingForSlider` set, so no second exchange
    // starts behind the reward.
    co_await AbstractWindow::WhenClosed(
        TextRewardWindow::OfGoldenCard(answer->GetDrop(), {{_cardShopItem->Item(), _sliderGoldenCard}}));
}

// --- The list ---

CardCollectionIconView* CardCollectionsMainView::RowOf(const StaticCardCollection* collection) const {
    // Compares addresses, so the caller must pass the same object that the row was given, not an
    // equal copy.
    for (CardCollectionIconView* row : _cardCollectionViews)
        if (row->CardCollection() == collection) return row;
    return nullptr;
}

Promise<> CardCollectionsMainView::ScrollTo(const CardCollectionIconView* row) {
    if (!row) return Promise<>::Resolved();
    // The sizes and positions read below must belong to the finished layout.
    Layouts::RebuildNow(Owner());
    Object* rows = _scrollRect->Content();
    const float height = _scrollRect->View().height, depth = -rows->ToLocal(row->Owner()->Position()).y;
    // Puts the row in the middle of the view, within the ends of the list. With a view of 1000, a
    // list of 3000 and a row at depth 1800, the target is 1300; at depth 200 it is -300, raised to
    // 0. The inner `max` covers a list shorter than the view, where `clamp` would otherwise get an
    // upper bound below its lower one.
    const float target = std::clamp(depth - height / 2, 0.f, std::max(0.f, rows->Size().y - height));
    // In the example, a list at 900 stays there, since 1300 - 900 = 400 is not above 500.
    if (std::abs(target - rows->AnchoredPosition().y) <= height / 2) return Promise<>::Resolved();
    return AnchoredMoveTween(rows, {0, target}, SCROLL_DURATION).Ease(Easing::InOutQuart).Ending();
}
