/*
 * Keeps one HUD root for the whole run, creates and destroys its content around each loading of
 * the game, and controls its state, drawing layer and fades. Open publishes the root and its
 * helpers in Game; after that, InitHud and Free must alternate for the content to be renewed. A
 * change of state is sent to subscribers first and then applied to the panels. The fades share one
 * tween and a remembered target alpha, so a new fade replaces the running one.
 */
#include "ui/hud/HUDController.h"

#include "core/Locker.h"
#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/ObservableUtils.h"
#include "ui/framework/windows/Loader.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/RateUsController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/level/InGameHUD.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/hud/menu/MenuSlider.h"

COMPONENT_FIELDS(HUDController, FIELD(_canvas), FIELD(_canvasGroup), FIELD(_contentTemplate),
                 FIELD(_hudHolder), KEY("hudTopLayer", _hudTopLayer),
                 KEY("hudTopLayerNotSafe", _hudTopLayerNotSafe), FIELD(_hudHintsLayer), FIELD(_locker),
                 FIELD(_loader));

HUDController* HUDController::Open(Object* mainCanvas) {
    auto* hud = Template("Hud/Root").Make<HUDController>(mainCanvas);
    Game::HUD = hud;
    Game::Locker = hud->_locker;
    Game::Loader = hud->_loader;
    Game::RateUsController = hud->Owner()->Add<RateUsController>();
    LocationLoader::Open();
    return hud;
}

void HUDController::InitHud() {
    if (Content) return;
    Content = _contentTemplate.Make<HUDContent>(_hudHolder);
    DropController = Make<::DropController>(this);
    Content->OffersController->Init();
    SetOffersPanelsVisibility(true);
    // The layer is unchanged for the root canvas, but the new in-game panel has to be given it as
    // well.
    SetLayer(_canvas->layer);
}

void HUDController::Free() {
    if (DropController) DropController->Free();
    DropController = nullptr;
    if (Content) Content->OffersController->Clear();
    // The content is destroyed now, because an answer from the server could otherwise update its panels in
    // this frame.
    if (Content) Content->Owner()->DestroyNow();
    Content = nullptr;
    Util::DestroyAllChildren(_hudTopLayerNotSafe);
    Util::DestroyAllChildren(_hudTopLayer);

    // A reload can come while the HUD is hidden, or while it lies below the board.
    _alphaTween.Kill();
    // _targetAlpha is reset too. If it stayed at 0 after a killed fade-out, the next Show would
    // start a fade although the HUD is fully visible.
    _canvasGroup->alpha = _targetAlpha = 1;
    _canvasGroup->interactable = true;
    // Content is null by now, so this changes only the root canvas. The next InitHud passes the
    // layer on to the new panel.
    SetOrderAboveField();
}

void HUDController::SetState(HudState state) {
    // Sent even without content, and before the panels change: a subscriber called from here still
    // finds the panels of the previous state.
    CurrentState.SetAndSend(state);
    if (Content) Content->ShowState(state);
    SetOffersPanelsVisibility(state == HudState::Menu);
}

void HUDController::SetOffersPanelsVisibility(bool visible) {
    if (!Content) return;
    visible ? Content->OffersController->ShowAll(false) : Content->OffersController->HideAll(false);
}

void HUDController::SetLayer(SortingLayer layer) {
    _canvas->layer = layer;
    if (Content) Content->InGamePanel->SetLayerToAllCanvas(layer);
}

bool HUDController::IsOnMainScreen() const {
    return Content && Content->MenuPanel && Content->MenuPanel->CurrentIndex() == MenuSlider::TAB_MAIN;
}

Promise<> HUDController::WhenMainScreenOpened() {
    if (!Content || !Content->MenuPanel || IsOnMainScreen()) return Promise<>::Resolved();
    const auto opened = Promise<>::Pending();
    // The wait is tied to the content because the predicate reads that content's menu.
    ObservableUtils::DoOnceWhenPredicateTrue(
        this, [this] { return IsOnMainScreen(); }, [opened] { opened.ResolveOnce(); })
        .Tie(Content);
    return opened;
}

float HUDController::Alpha() const {
    return _canvasGroup->alpha;
}

Promise<> HUDController::DoFade(bool show) {
    // A fade-out that began in this frame hasn't changed the alpha yet, so the target alpha counts, too.
    const bool needed = show ? Alpha() < 1 || _targetAlpha < 1 : Alpha() >= 1;
    // For example, Hide at alpha 0.4 during a fade-in returns here, and the fade-in goes on. Show
    // at alpha 1 with a target of 0 passes, and replaces the fade-out that has just begun.
    if (!needed) return Promise<>::Resolved();

    StartFade(show ? 1 : 0);
    _alphaTween.OnComplete(this, [this, show] { _canvasGroup->interactable = show; });
    // A fade that is replaced by another counts as ended, so its caller isn't left waiting or
    // handed a failure.
    return _alphaTween.Ending().EitherWay();
}

// Unlike DoFade, this starts a tween even if the alpha is already right, so onComplete still comes
// at the end of a fade.
void HUDController::ChangeAlphaTween(float alpha, Callback<> onComplete) {
    StartFade(alpha);
    _alphaTween.OnComplete(this, [this, onComplete] {
        _canvasGroup->interactable = true;
        onComplete();
    });
}

void HUDController::StartFade(float alpha) {
    // Two tweens must not write the same alpha, so the old one goes first.
    _alphaTween.Kill();
    _targetAlpha = alpha;
    // Taps are refused from the start of a fade-out, not from its end 0.3 s later. A fade to a
    // partial alpha such as 0.5 leaves interactable as it is.
    if (alpha == 0) _canvasGroup->interactable = false;
    _alphaTween = FadeTween(_canvasGroup.Get(), alpha, ALPHA_CHANGE_TIME);
}
