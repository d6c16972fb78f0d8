#include "ui/hud/location/LocationPreviewScreen.h"

#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(LocationPreviewScreen, FIELD(_btnCancel));

void LocationPreviewScreen::OnCreated() {
    _btnCancel->SetOnClick(this, &LocationPreviewScreen::Hide);
}

void LocationPreviewScreen::OnEnabled() {
    CancellationPromise = Promise<>::Pending();
    _btnCancel->Owner()->SetActive(true);
}

void LocationPreviewScreen::Hide() {
    _btnCancel->Owner()->SetActive(false);
    CancellationPromise.ResolveOnce();
}
