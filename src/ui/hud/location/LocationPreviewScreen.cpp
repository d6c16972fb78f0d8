/*
 * Gives a running preview its way out: the button and a newly opened window both end in Hide,
 * which resolves CancellationPromise. Each enabling creates a new promise, so one that was read
 * earlier is not resolved by a later Hide.
 */
#include "ui/hud/location/LocationPreviewScreen.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(LocationPreviewScreen, FIELD(_btnCancel));

void LocationPreviewScreen::OnCreated() {
    _btnCancel->SetOnClick(this, &LocationPreviewScreen::Hide);
    Game::Windows->CurrentScreen.Subscribe(this, [this](const Ref<AbstractWindow>& window) {
        // The current window can also become null, which must not end the preview.
        if (window) Hide();
    });
}

void LocationPreviewScreen::OnEnabled() {
    CancellationPromise = Promise<>::Pending();
    _btnCancel->Owner()->SetActive(true);
    // The button fades in while the window that has opened the preview fades out.
    Utils::DOFade(_btnCancel->Owner(), 1, AbstractWindow::CLOSE_ANIM_DURATION, 0.f).Ease(Easing::InCubic);
}

void LocationPreviewScreen::Hide() {
    _btnCancel->Owner()->SetActive(false);
    // The button and a window may both call Hide during one preview.
    CancellationPromise.ResolveOnce();
}
