/*
 * Opens one-time offers in a window chosen by the offer's type and makes the player answer before
 * the offer goes away. Of picks a pair of window classes, and Open creates the offer window and
 * ties its close button to the matching question. "Yes" there runs a callback that refuses the
 * offer and closes the offer window, while "No" closes just the question.
 */
#include "ui/windows/offers/packs/OneTimeOfferWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(OfferRefuseWindow, FIELD(_btnYes), FIELD(_btnNo));
COMPONENT_FIELDS(OneTimeOfferWindow, FIELD(_close));
COMPONENT_FIELDS(OfferChiefPackWindow, FIELD(_timed), FIELD(_time));
COMPONENT_FIELDS(OfferElectroWindow, FIELD(_figure));
COMPONENT_FIELDS(OfferBoostersPackWindow);
COMPONENT_FIELDS(OfferBoostersTrolleyWindow);
COMPONENT_FIELDS(OfferBoostersPackRefuseWindow);
COMPONENT_FIELDS(OfferBoostersTrolleyRefuseWindow);
COMPONENT_FIELDS(OfferChiefPackRefuseWindow);
COMPONENT_FIELDS(OfferElectroRefuseWindow);

static const bool KNOWN = UserOfferOneTimeAbstract::ShowWindow.Answer([](UserOfferOneTimeAbstract* offer) {
    return AbstractWindow::WhenClosed(OneTimeOfferWindow::Of(offer));
});

void OfferRefuseWindow::Init(Callback<> onOfferReject) {
    // The usual ways to close are switched off, so both buttons have to use ForceClose.
    CanClose = false;
    CanCloseByBackButton = false;
    _btnNo->SetOnClick(this, [this] { ForceClose(); });
    _btnYes->SetOnClick(this, [this, onOfferReject] {
        ForceClose();
        onOfferReject();
    });
}

template <class Window, class RefuseWindow>
OneTimeOfferWindow* OneTimeOfferWindow::Open(UserOfferOneTimeAbstract* offer) {
    return Game::Windows->ScreenChange<Window>(OtherWindows::Minimize, [offer](OneTimeOfferWindow* window) {
        window->CanClose = false;
        window->CanCloseByBackButton = false;
        // Init must come before PlayAnimations: ShowItems reads the pack that Init stores, and
        // pops up the views that Init has hidden.
        window->Init(offer);
        window->PlayAnimations();
        window->_close->SetOnClick(window, [window, offer] {
            // The callback is bound to the offer window and not to the question, which has already
            // been told to close when this runs.
            const Callback<> refuse{window, [window, offer] {
                                        offer->Refuse();
                                        window->ForceClose();
                                    }};
            Game::Windows->ScreenChange<RefuseWindow>(
                OtherWindows::Minimize, [&](OfferRefuseWindow* question) { question->Init(refuse); });
        });
    });
}

OneTimeOfferWindow* OneTimeOfferWindow::Of(UserOfferOneTimeAbstract* offer) {
    const std::string type = offer->Type();
    if (type == offer->BoostersPack)
        return Open<OfferBoostersPackWindow, OfferBoostersPackRefuseWindow>(offer);
    if (type == offer->ChiefPack) return Open<OfferChiefPackWindow, OfferChiefPackRefuseWindow>(offer);
    if (type == offer->Electro) return Open<OfferElectroWindow, OfferElectroRefuseWindow>(offer);
    // Any type that matches none of the three above also ends up here.
    return Open<OfferBoostersTrolleyWindow, OfferBoostersTrolleyRefuseWindow>(offer);
}

void OfferChiefPackWindow::ShowOtherItems(const Items& items) {
    Items timed, untimed;
    // Timed items go to their own row, and the base class gets the rest, so they use up none of
    // its places. Item() can't be null here, because ShowItems has removed such entries.
    for (const ItemCount& entry : items)
        (entry.Item()->IsEternalBoostAdd() ? timed : untimed).push_back(entry);
    PackOfferWindow::ShowOtherItems(untimed);
    _timed->Init(timed);
    _timed->Owner()->Parent()->SetActive(!timed.empty());
    // One text stands for the whole row: the time of its first item, even if others last longer.
    // The check also keeps front() from being called on an empty vector.
    if (!timed.empty())
        _time->Set(TextFormatting::GetCharNumericTime(timed.front().Item()->ValueToTime(), true, 1));
}

void OfferElectroWindow::OnWindowStart() {
    OneTimeOfferWindow::OnWindowStart();
    Charge();
}

// PlayAnimations is empty in this class, so opening the window shows no items. They first appear
// at the end of this coroutine.
Promise<> OfferElectroWindow::Charge() {
    co_await _figure->Play("st_0");
    // The window may be gone by the time the animation ends, and its fields must not be touched
    // then.
    if (!Exists()) co_return;
    // This sequence isn't awaited. The items appear 0.8 seconds after it starts, whether or not it
    // has finished.
    _figure->PlaySequence({"st_0-1", "st_1"}, true);
    co_await DelayedCall::Wait(0.8f, this);
    ShowItems();
}
