/*
 * Runs the carousel from its first page until it fades out. Init makes one page and one dot per
 * icon and calls ShowWindow, which closes the open windows and then clicks the offer of the
 * current page. The window that opens next is caught by TakeIn and put inside the carousel. Turn
 * picks another page and goes through ShowWindow again. _isWindowLoad tells a window that closes
 * to make room for the next page from one that ends the carousel.
 */
#include "ui/hud/icons/ActionsGroupScreen.h"

#include "core/Game.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"

COMPONENT_FIELDS(ActionsGroupScreen, KEY("btnLeft", left), KEY("btnRight", right), FIELD(indicatorTemplate),
                 KEY("holder", HOLDER), FIELD(UIBlockCloser));

static constexpr float OtherPageAlpha = 0.35f;

void ActionsGroupScreen::Init(const std::vector<OfferIconBase*>& icons, const OfferIconBase* selectedIcon) {
    left->SetOnClick(this, [this] { Prev(); });
    right->SetOnClick(this, [this] { Next(); });
    UIBlockCloser->SetOnClick(this, [this] { CloseClick(); });
    for (const OfferIconBase* icon : icons) {
        // The size before the push is the index of the page about to be added. If no icon matches,
        // the index stays 0.
        if (icon == selectedIcon) _currentIndex = _pages.size();
        _pages.emplace_back(icon->Data());
        _indicators.Add(indicatorTemplate);
    }
    ShowWindow();
}

void ActionsGroupScreen::Turn(int pages) {
    // Ignores the arrows while the previous windows are still closing.
    if (_isWindowLoad) return;
    // Also guarantees that the loop below ends, because at least one page is left to stop at.
    if (std::ranges::none_of(_pages, &OffersController::WantsIcon)) return CloseClick();
    // Adding the size lets a step of -1 wrap around: from page 0 of 5, the unsigned sum is 4, so
    // the last page follows. Pages whose offers no longer want an icon are skipped.
    do _currentIndex = (_currentIndex + _pages.size() + static_cast<std::size_t>(pages)) % _pages.size();
    while (!OffersController::WantsIcon(_pages[_currentIndex]));
    Pointer::NotePutAway(); // so that the player can soon tap the same arrow again
    ShowWindow();
}

Promise<> ActionsGroupScreen::ShowWindow() {
    // Covers a carousel without pages, for which there is nothing to open.
    if (_currentIndex >= _pages.size()) co_return;
    for (std::size_t i = 0; i < _pages.size(); ++i) {
        _indicators[i]->color.a = i == _currentIndex ? 1 : OtherPageAlpha;
        _indicators[i]->Owner()->SetActive(OffersController::WantsIcon(_pages[i]));
    }
    UIBlockCloser->Owner()->SetActive(true);

    // Ends the wait for an earlier page's window, so that a late one isn't taken in as this
    // page's.
    _opening.End();
    _isWindowLoad = true;
    co_await Game::Windows->CloseAllScreensPromise("ActionsGroupScreen", true);
    _isWindowLoad = false;
    _window = nullptr;
    // An offer may wait for the store's answer before it opens its window.
    _opening = Game::Windows->WindowOpenEvent.Add(this, &ActionsGroupScreen::TakeIn);
    // The subscription comes first, because the offer may open its window within this very call.
    OffersController::OnIconClick(_pages[_currentIndex], false);
}

void ActionsGroupScreen::TakeIn(AbstractWindow* window) {
    // Takes in a single window; others that open later stay where they are.
    _opening.End();
    _window = window;
    window->Owner()->SetParent(HOLDER);
    Object* ownCloser = window->Owner()->Find("UIBlockCloser");
    Util::SetActive(ownCloser, false);
    // The carousel's closer takes over from the window's own. If the window has none, the
    // carousel's is switched off too.
    UIBlockCloser->Owner()->SetActive(ownCloser);
    window->onCloseEvent.Add(this, [this](AbstractWindow*) {
        if (!_isWindowLoad) Leave();
    });
}

void ActionsGroupScreen::CloseClick() {
    // No window is held while an offer is still waiting to open one. The carousel then leaves
    // directly instead of through the window's close event.
    if (_window)
        _window->Close();
    else
        Leave();
}

void ActionsGroupScreen::Leave() {
    // A window that opens during the fade must not become a child of an object that is about to be
    // destroyed.
    _opening.End();
    Owner()->GetOrAdd<CanvasGroup>()->blocksTouches = false;
    Utils::DOFade(Owner(), 0, AbstractWindow::CLOSE_ANIM_DURATION).OnComplete(this, [this] {
        Owner()->Destroy();
    });
}
