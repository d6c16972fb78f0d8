/*
 * Builds the list of steps and handles the taps in it. `Init` follows the pass first, because
 * `UserPass` reads the followed event, then fills the rows and scrolls to the current one. A tap
 * on a reward goes through `OnRewardClicked`, which opens the purchase, shows a hint or calls
 * `OnRewardTake`; the latter shows what was received in a window or lets it fly. `AfterActivate`
 * is called from outside once the premium pass is bought.
 */
#include "ui/windows/events/pass/PassCafeWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "events/passes/UserPassCafe.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextItemCountsHint.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/tutorials/CafePassTutor.h"
#include "ui/windows/events/pass/BuyCafePassWindow.h"
#include "ui/windows/events/pass/CafePassInfoWindow.h"
#include "ui/windows/events/pass/PassCafeCashboxView.h"
#include "ui/windows/events/pass/PassCafeProgressBar.h"
#include "ui/windows/reward/TextRewardWindow.h"

COMPONENT_FIELDS(PassCafeWindow, FIELD(ProgressBar), FIELD(ProgressButton), FIELD(_rowTemplate),
                 FIELD(_infoBtn), FIELD(_scrollRect), FIELD(_passLabel), FIELD(_scrollEase),
                 FIELD(_cashboxView), FIELD(_activatePassBtn), FIELD(_activatedPanel));

static constexpr const char* DropLock = "pass_drop";

static const bool KNOWN =
    UserPassCafe::ShowWindow.Answer([](UserPassCafe* pass) { PassCafeWindow::Of(pass); });

static void Hint(const Component& target, const char* key) {
    // If no hint can be created, the tap has no effect.
    if (auto* hint = HintFactory::Create<TextHint>()) hint->Show(target.Owner(), Game::Localize(key));
}

PassCafeWindow* PassCafeWindow::Of(UserPassCafe* pass) {
    return Game::Windows->ScreenChange<PassCafeWindow>(OtherWindows::Minimize,
                                                       [&](PassCafeWindow* window) { window->Init(pass); });
}

UserPassCafe* PassCafeWindow::UserPass() const {
    // The cast holds as long as `Init` is the one to call `Follow`, with a `UserPassCafe`.
    return static_cast<UserPassCafe*>(Event());
}

void PassCafeWindow::Init(UserPassCafe* pass) {
    Follow(pass);
    UpdateVisual();
    ProgressBar->Init(pass);
    _passLabel->Set(pass->Title());
    SetUpButton(_activatePassBtn, "activate", this, [this] { BuyCafePassWindow::Of(UserPass()); });
    for (BasicButton* button : {_infoBtn.Get(), ProgressButton.Get()})
        button->SetOnClick(this, [this] { CafePassInfoWindow::Of(UserPass()); });

    // `InitRow` also sets `_currentPanel`, so the list must be filled before the scrolling below.
    _viewList.Fill(
        _rowTemplate, pass->GetAllThresholds(),
        [this](PassThresholdView* row, const PassThreshold& threshold) { InitRow(row, threshold); });
    _cashboxView->Init(pass, {this, &PassCafeWindow::OnCashboxOpen}, {this, [this] { OnCashboxHint(); }});
    // Must come after `Fill`, or the new rows would stand below the cash box.
    _cashboxView->Owner()->SetLast();

    // The tutorial begins at the bottom of the list and scrolls up, so that the player sees all rewards.
    const bool isAtFoot = CafePassTutor::IsRunning() || !_currentPanel;
    // The duration of 0 puts the list in place at once. Without a current row, the cash box is the
    // target.
    ScrollToElement(isAtFoot ? Ref<Object>(_cashboxView->Owner()) : _currentPanel, 0);
}

void PassCafeWindow::OnTimer() {
    EventWindow::OnTimer();
    // A tick can only hide the button; `UpdateVisual` is what shows it.
    if (!IsOnSale() || !UserPass()->LacksPremium()) // such as after the season's end
        _activatePassBtn->Owner()->SetActive(false);
}

bool PassCafeWindow::IsOnSale() const {
    return UserPass()->IsAvailable() && UserPass()->ScheduleBankPosition;
}

const char* PassCafeWindow::WhyLocked(const char* toBuyer) const {
    // Asked first: a reward that is locked although the player no longer lacks the premium pass
    // means that the purchase isn't active yet. Whether the pass is still on sale doesn't matter
    // then.
    if (!UserPass()->LacksPremium()) return "purchase_on_its_way";
    return IsOnSale() ? toBuyer : "completed";
}

void PassCafeWindow::UpdateVisual() {
    // The two states aren't opposites. While a purchase is on its way, the player neither lacks
    // the premium pass nor has it active, and both the button and the panel are hidden.
    _activatePassBtn->Owner()->SetActive(UserPass()->LacksPremium() && IsOnSale());
    _activatedPanel->SetActive(UserPass()->IsPremiumActive);
}

void PassCafeWindow::InitRow(PassThresholdView* row, const PassThreshold& threshold) {
    row->Owner()->SetName("Step" + std::to_string(threshold.Index));
    // The last row is found by its address, so `threshold` must be an element of the pass's own
    // list. A copy with equal values would not be recognized.
    row->Init(threshold, &threshold == &UserPass()->GetAllThresholds().back());
    row->CenterButton->SetOnClick(row, [row] { OnCircleHint(*row); });
    for (PassRewardView* cell : {row->Regular.Get(), row->Premium.Get()}) {
        cell->GetButton->SetOnClick(this, [this, cell] { OnRewardTake(cell); });
        cell->HintButton->SetOnClick(this, [this, cell] { OnRewardClicked(cell); });
    }
    if (threshold.IsCurrent()) _currentPanel = row->Owner();
}

// --- Rewards ---

void PassCafeWindow::OnRewardClicked(PassRewardView* cell) {
    const PassRewardItem& item = cell->Item();
    const bool isActivationGift = item.IsPremium && item.Index == 0;
    // The list shows an entry's `AlternativeItemCount` once the player has the item.
    const bool isListTrue = !item.IsTaked() || std::ranges::none_of(item.Reward, [](const ItemCount& each) {
        return each.AlternativeItemCount != nullptr;
    });
    // The first match wins, so the order matters. A locked activation gift leads to the purchase
    // while the pass is on sale, and an unlocked one counts as received. A reward that is ready is
    // taken even if the player taps beside the claim button. A locked reward of several items
    // shows its contents rather than the reason for the lock.
    if (isActivationGift && item.IsLocked() && UserPass()->LacksPremium() && IsOnSale())
        BuyCafePassWindow::Of(UserPass());
    else if (isActivationGift && !item.IsLocked())
        Hint(*cell, "reward_taked_hint");
    else if (item.CanTake())
        OnRewardTake(cell);
    else if (item.Reward.size() > 1 && item.Index > 0 && isListTrue)
        HintFactory::Create<TextItemCountsHint>()->Show(cell->Owner(), item.Reward);
    else if (item.IsLocked())
        Hint(*cell, WhyLocked("need_activate_pass_hint"));
    else
        Hint(*cell, item.IsTaked() ? "reward_taked_hint" : "pass_reward_hint");
}

Promise<> PassCafeWindow::OnRewardTake(Ref<PassRewardView> cell) {
    constexpr UserAdType doubling = UserAdType::AD_BATTLE_PASS_DOUBLE;
    // Held until the coroutine ends, so it also covers the flight of the reward.
    const LockHold lock = Locker::Hold(DropLock);
    // Decided before the reward is taken. Rewards of step 0 are never offered for doubling.
    const bool canDouble = cell->Item().Index != 0 && RewardedAdvert::IsOffered(doubling);
    const std::vector<ItemCount> drop = co_await UserPass()->TakeReward(cell->Item());
    // Comes before the check for an empty drop, so the cell shows the pass's present state in
    // either case.
    cell->UpdateVisual();
    if (drop.empty()) co_return;

    // A drop that can be doubled, or that holds a card collection, gets a window. Anything else
    // flies from the cell to the counters.
    if (canDouble)
        TextRewardWindow::OfYouGotWithAds(drop, doubling, OtherWindows::Minimize);
    else if (std::ranges::any_of(drop, [](const ItemCount& entry) {
                 return entry.Item() && entry.Item()->IsCardCollection();
             }))
        TextRewardWindow::OfYouGot(drop, OtherWindows::Minimize);
    else
        co_await FlyReward(drop, cell->Owner()->Position());
}

Promise<> PassCafeWindow::FlyReward(std::vector<ItemCount> drop, Vector3 from) {
    Minimize();
    // The loop below looks once per frame and waits until no drop at all is in flight, not just
    // this one. It also ends when the window is gone.
    UserItems::DropItems(drop, from, true);
    while (Exists() && Game::User->Items->IsAnyDropInFlight()) co_await Utils::NextFrame();
    co_await DelayedCall::Wait(0.5f, this);
    Maximize();
}

void PassCafeWindow::OnCircleHint(const PassThresholdView& row) {
    Hint(*row.CenterButton,
         row.Threshold.IsCurrent() ? "pass_cafe_threshold_current_hint" : "pass_cafe_threshold_hint");
}

// The claim button of the cash box leads here. The whole event is ended, with no separate call for
// the reward.
void PassCafeWindow::OnCashboxOpen() {
    Close();
    UserPass()->EndEvent();
}

void PassCafeWindow::OnCashboxHint() const {
    Hint(*_cashboxView,
         UserPass()->IsPremiumActive ? "pass_cafe_cashbox_hint" : WhyLocked("pass_cafe_cashbox_locked_hint"));
}

Promise<> PassCafeWindow::AfterActivate() {
    if (!Exists()) co_return;
    const LockHold lock = Locker::Hold("pass_activate");
    UpdateVisual();
    // The promises are gathered first and awaited together, so the padlocks open at the same time.
    // With a wait inside the loop, they would open row by row.
    std::vector<Promise<>> unlocking;
    for (PassThresholdView* row : _viewList) unlocking.push_back(row->RemoveLocks());
    // `RemoveLock` redraws the box itself after its animation. If the box isn't available, there
    // is no opening to show, and it is redrawn directly.
    if (UserPass()->Cashbox.IsAvailable())
        unlocking.push_back(_cashboxView->RemoveLock());
    else
        _cashboxView->UpdateVisual();
    co_await AllSettled(unlocking);
}

// --- Scrolling ---

Promise<> PassCafeWindow::ScrollToElement(const Object* target, float duration) {
    // `Init` scrolls right after it has filled the list, so the layout must be brought up to date
    // before sizes and positions are read.
    Layouts::RebuildNow(Owner());
    Object* rows = _scrollRect->Content();
    const float height = _scrollRect->View().Size().y, row = target->Size().y;
    // The distance from the top of the list to the upper edge of the target. The sign is turned
    // because y points up, and half the height leads from the middle to the edge.
    const float depth = -rows->ToLocal(target->Position()).y - row / 2;
    // Rounded to whole rows: otherwise, a row could be cut off at the top of the view.
    const float above = std::round(0.25f * height / row) * row;
    // In a view of 800 with rows of 150, `above` is 150, as 1.33 rows are rounded to 1. A row at
    // depth 1050 thus puts the list at 900. The first row would give -150 and is held at 0. The
    // inner `max` keeps the upper limit from falling below 0 when the list is shorter than the
    // view, as `std::clamp` requires.
    const Vector2 place{0, std::clamp(depth - above, 0.f, std::max(0.f, rows->Size().y - height))};
    if (duration > 0) return AnchoredMoveTween(rows, place, duration).Ease(_scrollEase).Ending();
    rows->SetAnchoredPosition(place);
    return Promise<>::Resolved();
}

Promise<> PassCafeWindow::ScrollToCurrentPanel(float duration) {
    return _currentPanel ? ScrollToElement(_currentPanel, duration) : Promise<>::Resolved();
}
