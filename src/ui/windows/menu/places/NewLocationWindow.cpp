/*
 * Shows a location in grey behind a padlock, and plays the unlocking when the button is pressed.
 * `Of` serves a location that the player has yet to enter, and `OfCurrentLocation` one that is
 * current already. Their flag `needAdvance` decides whether the player may close the window and
 * whether `Unlock` moves the profile on.
 */
#include "ui/windows/menu/places/NewLocationWindow.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/location/LocationLoader.h"

COMPONENT_FIELDS(NewLocationWindow, FIELD(_title), FIELD(_locationName), FIELD(_icon), FIELD(_iconGrey),
                 FIELD(_btnUnlock), FIELD(_btnClose), FIELD(_lock), FIELD(_lockParticles));

NewLocationWindow* NewLocationWindow::Of() {
    const UserLocation* next = Game::User->Locations->Next();
    if (!next) return nullptr;
    return Game::Windows->ScreenChange<NewLocationWindow>(OtherWindows::Close,
                                                          [next](auto* window) { window->Init(next, true); });
}

NewLocationWindow* NewLocationWindow::OfCurrentLocation() {
    return Game::Windows->ScreenChange<NewLocationWindow>(
        OtherWindows::Close, [](auto* window) { window->Init(Game::User->Locations->Current, false); });
}

void NewLocationWindow::Init(const UserLocation* location, bool needAdvance) {
    CanClose = needAdvance;
    _btnClose->SetActive(needAdvance);
    _title->Set(Game::Localize("new_location_title"));
    _locationName->Set(location->Data->Name());
    IconPlacer::LoadFromAssets(_icon.Get(), location->IconPath(), false);
    IconPlacer::LoadFromAssets(_iconGrey.Get(), location->IconPath(), false);
    Utils::SetEnabled(_iconGrey->Owner(), false, false);
    _icon->Owner()->SetActive(false); // otherwise, the icon would shine through while the window fades in
    _btnUnlock->SetText(Game::Localize("unlock"));
    _btnUnlock->SetOnClick(this, [this, needAdvance] { Unlock(needAdvance); });
}

Promise<> NewLocationWindow::Unlock(bool needAdvance) {
    // A second press would otherwise start the unlocking again during the animation.
    _btnUnlock->RemoveOnClick();
    {
        // Held only for the animation. It is released at the end of the block, before the window
        // closes and the scene loads.
        const LockHold lock = Locker::Hold("UnlockAnim");
        // The coloured icon appears just as the grey one over it begins to fade, so the colour
        // seems to come through.
        _icon->Owner()->SetActive(true);
        FadeTween(_iconGrey.Get(), 0, 0.5f);
        DelayedCall::Tied(this, 0.25f, [this] { _lockParticles->Play(); }).Unscaled();
        co_await _lock->Play("st_1");
    }
    // If the window was destroyed during the animation, neither the profile nor the scene changes.
    if (!Exists()) co_return;
    // `Init` has set this to false for a window from `OfCurrentLocation`.
    CanClose = true;
    Close();
    // Must finish before the loading, which takes whichever location is current by then. From here
    // on, the coroutine uses no fields of the window, which is already closing.
    if (needAdvance) co_await Game::User->Locations->Current->AdvanceLocation(true);
    co_await Game::LocationLoader->LoadCurrentLocationWithEffect();
}
