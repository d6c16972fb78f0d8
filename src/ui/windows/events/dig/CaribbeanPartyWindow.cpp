/*
 * Runs the digging game between the event's data, which records progress, and the views, which
 * animate it. A tap goes through OnBlockClick() to Harvest(), which collects the freed fruit and,
 * once the field is finished, goes on to ServeCocktail() and ShowReward(). ShowReward() builds the
 * next field and calls Harvest() again, or ends the event. The data changes before the animations
 * play, so CurrentField() can already be the next field, or null, while the window still shows the
 * old one.
 */
#include "ui/windows/events/dig/CaribbeanPartyWindow.h"

#include "config/events/TempleItemFactory.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "events/dig/UserCaribbeanTemple.h"
#include "offers/UserOffers.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/events/dig/CaribbeanBar.h"
#include "ui/windows/events/dig/CaribbeanBlockView.h"
#include "ui/windows/events/dig/CaribbeanChests.h"
#include "ui/windows/events/dig/CaribbeanPartyInfoWindow.h"
#include "ui/windows/events/dig/CaribbeanPlayfieldView.h"
#include "ui/windows/events/dig/FieldItemsListView.h"

COMPONENT_FIELDS(CaribbeanPartyWindow, FIELD(_picksCount), FIELD(_infoBtn), FIELD(_playfieldView),
                 FIELD(_itemsList), FIELD(_cocktail), FIELD(_cooker), FIELD(_chests), FIELD(_container),
                 FIELD(_hint), FIELD(_changeFieldParticles));

namespace {
constexpr const char *DigLock = "CaribbeanPlayfieldView.OnBlockClick",
                     *FinishLock = "CaribbeanCocktailView.Finish";
constexpr int HintPause = 5;
// The container has faded out after 0.2 seconds, before the cook changes at 0.5.
constexpr float FadeTime = 0.2f, DarkAfter = 0.5f;

const bool KNOWN = UserCaribbeanTemple::ShowWindow.Answer(
    [](UserTempleBase* dig) { return AbstractWindow::WhenClosed(CaribbeanPartyWindow::Of(dig)); });
} // namespace

CaribbeanPartyWindow* CaribbeanPartyWindow::Of(UserTempleBase* dig) {
    auto* window = Game::Windows->ScreenChange<CaribbeanPartyWindow>(
        OtherWindows::Close, [&](CaribbeanPartyWindow* made) { made->Init(dig); });
    // Init() closes the window itself when no field is left, and then the rules must not open.
    if (window && window->_firstTime && !window->IsClosing()) CaribbeanPartyInfoWindow::Of(dig);
    return window;
}

// The cast relies on Init() having followed a UserTempleBase.
UserTempleBase& CaribbeanPartyWindow::Dig() const {
    return static_cast<UserTempleBase&>(*_userEvent);
}

void CaribbeanPartyWindow::Init(UserTempleBase* dig) {
    // Read once, before the rules window can set the flag. This window therefore keeps its
    // first-time behaviour even after the rules are closed.
    _firstTime = !Game::User->Settings->WasCaribbeanTutorShown;
    Game::Locker->IsLocked.Subscribe(this, [this](bool) { HideHint(); });
    // Must come before the code below that uses Dig().
    Follow(dig);
    _infoBtn->SetOnClick(this, [this] { CaribbeanPartyInfoWindow::Of(&Dig()); });
    _playfieldView->BlockClicked.Add(this, [this](CaribbeanBlockView* block) { OnBlockClick(block); });
    dig->PicksCount.Subscribe(this, [this](int picks) { _picksCount->Set(std::to_string(picks)); });
    dig->CurrentField() ? ShowCurrentField() : FinishEvent();
}

// Needs a current field. Init() and ShowReward() check for one before they call this.
void CaribbeanPartyWindow::ShowCurrentField() {
    HideHint();
    const int index = Dig().CurrentFieldIndex();
    const auto kinds = TempleItemFactory::Of(Dig().Type())->GetFieldItems(index).value();
    _playfieldView->Init(&Dig(), kinds);
    _itemsList->Init(index, *Dig().CurrentField(), kinds);
    _cocktail->Init(Dig());
    _cooker->SetField(index);
    _chests->Init(Dig());
}

/// Gives the player fruit that lies free already: the program may have ended right after the last strike.
void CaribbeanPartyWindow::OnShow() {
    // If no field was left, Init() has closed the window without setting up the playfield, and
    // Harvest() would have no field to read.
    if (!IsClosing()) Harvest();
}

bool CaribbeanPartyWindow::IsOver() const {
    return Dig().TimeLeft() < 1 || Dig().IsDisposed;
}

void CaribbeanPartyWindow::OnTimer() {
    EventWindow::OnTimer();
    CheckHint();
    // Doesn't interrupt the animations of found fruit and of the finished cocktail, which lock the input.
    if (IsOver() && !Game::Locker->IsLocked) Close();
}

void CaribbeanPartyWindow::OnClose() {
    // Goes on only if the player leaves an active event with fields still to dig but no picks. The
    // event's offer then opens as if its icon had been tapped.
    if (IsForced() || Dig().PicksCount > 0 || !Dig().IsActive() || !Dig().CurrentField()) return;
    UserOffer* offer = Game::User->Offers->GetByType(Dig().Type());
    if (offer && offer->IsAvailable()) offer->OnIconClick({});
}

// --- Digging ---

Promise<> CaribbeanPartyWindow::OnBlockClick(Ref<CaribbeanBlockView> block) {
    if (IsOver()) co_return Close();
    if (Dig().PicksCount < 1) {
        Utils::ShowFloatingText(block->Owner()->Position(), Game::Localize("need_more_picks"));
        co_return;
    }
    // The data must record the strike first, because Harvest() finds free fruit by looking at the
    // opened cells in the data.
    co_await Dig().OpenBlock(Dig().CurrentFieldIndex(), block->Position);
    co_await Harvest(block);
}

Promise<> CaribbeanPartyWindow::Harvest(Ref<CaribbeanBlockView> struck) {
    // Remembered for the whole method, because after FinishField() the current field is another
    // one, or none.
    const int field = Dig().CurrentFieldIndex();
    std::vector<ItemCount> reward;
    HiddenRewards held;
    bool isFinished = false;
    {
        // Released at the end of this block, before ServeCocktail() takes a lock of its own.
        const LockHold lock = Locker::Hold(DigLock);
        // The player gets the fruit and the reward before the window shows them, because the player may quit
        // the program during the animations.
        const std::vector<int> found = _playfieldView->FreeItems();
        if (!found.empty()) co_await Dig().CollectFieldItems(field, found);
        // Checked even if nothing was found. If the program ended after the last fruit was
        // collected but before FinishField(), the next Harvest() finishes the field here.
        isFinished = Dig().CurrentField()->IsFinished();
        if (isFinished) held = HiddenRewards::Of(reward = co_await Dig().FinishField(field));

        // `struck` is null when Harvest() runs without a tap, on showing the window or a new
        // field.
        if (struck) co_await _playfieldView->OpenBlock(struck);
        co_await _playfieldView->CollectItems(found, _itemsList);
        std::vector<Promise<>> drops;
        for (const int index : found) drops.push_back(_cocktail->OnCollectItem(index));
        co_await All(drops);
    }
    if (!isFinished) co_return;
    co_await ServeCocktail(field);
    held.Release();
    co_await ShowReward(std::move(reward));
}

Promise<> CaribbeanPartyWindow::ServeCocktail(int field) {
    const LockHold lock = Locker::Hold(FinishLock);
    // Removes the sand that is left. It also empties the list of blocks, to which the next field's
    // Init() only appends.
    _playfieldView->DestroyAllBlocks();
    co_await _cocktail->Finish();
    co_await _cooker->Finish({this, [this] { _cocktail->Hide(); }});
    // Uses the finished field's index, since CurrentFieldIndex() has moved on by now.
    co_await _chests->GetChestById(field)->Open(_playfieldView->Owner()->Position());
    _chests->GetChestById(field)->Leave();
}

Promise<> CaribbeanPartyWindow::ShowReward(std::vector<ItemCount> reward) {
    FadeTween(_container.Get(), 0, FadeTime);
    DelayedCall::Tied(this, DarkAfter, [this] { // by now, the reward's window hides the cook
        if (Dig().CurrentField()) _cooker->SetField(Dig().CurrentFieldIndex());
    });
    // FinishField() has already advanced the data, so a missing current field means that this was
    // the last reward.
    co_await RewardScreens::ShowTempleFinish(reward, !Dig().CurrentField());
    if (IsClosing()) co_return;
    if (!Dig().CurrentField()) co_return FinishEvent();

    _changeFieldParticles->Play();
    {
        const LockHold lock = Locker::Hold(FinishLock);
        co_await DelayedCall::Wait(0.5f, this);
        // The container is still invisible here, so the player doesn't see the field being
        // replaced.
        ShowCurrentField();
        FadeTween(_container.Get(), 1, FadeTime);
        _cocktail->Hide();
        co_await DelayedCall::Wait(1, this);
        _cocktail->OpenNewCocktail();
    }
    // Collects fruit that may lie free on the new field. Otherwise the player simply starts to
    // dig.
    co_await Harvest();
}

void CaribbeanPartyWindow::FinishEvent() {
    // CurrentField() is null on both paths to this method, so OnClose() makes no offer.
    UserTempleBase::EndEvent(Dig().Type(), Dig().ScheduleId, true);
    Close();
}

// --- The hand that shows where to dig ---

void CaribbeanPartyWindow::CheckHint() {
    // In the first session the pause is 0, so the hand may return at the next tick. Later, a hand
    // hidden at time 100 stays away until 105.
    if (GameTime::Now() - _lastHintTime < (_firstTime ? 0 : HintPause)) return;
    if (Game::Locker->IsLocked || Dig().PicksCount < 1 || _hint->ActiveSelf()) return;
    // Set before the search, so a search without a result also waits for the pause before the next
    // try.
    _lastHintTime = GameTime::Now();
    const CaribbeanBlockView* block = _firstTime ? _playfieldView->GetRandomBlockWithItemForHint()
                                                 : _playfieldView->GetRandomBlockForHint();
    if (!block) return;
    _hint->SetActive(true);
    _hint->SetPosition(block->Owner()->Position());
    ScaleTween(_hint, 1, 0.25f).From(Vector3()).Ease(Easing::OutBack);
}

// Also restarts the pause. Since each change of the lock calls this, the pause counts from the end
// of the last animation.
void CaribbeanPartyWindow::HideHint() {
    _hint->SetActive(false);
    _lastHintTime = GameTime::Now();
}
