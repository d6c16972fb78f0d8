/*
 * Fills a card for a location or a league and shows the parts that fit its state. `GetState`
 * derives the state from the user's data at each call, and `UpdateVisual` applies it at set-up and
 * again whenever `Updated` fires. The card of a league has no `_location`, so its state is `None`,
 * which hides the padlock, the ribbon, the button and the slider.
 */
#include "ui/windows/menu/places/LocationView.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "core/WordForms.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/hud/location/LocationLoader.h"

#include <cmath>

COMPONENT_FIELDS(LocationView, FIELD(title), FIELD(locationBack), FIELD(sliderProgress), FIELD(imgLock),
                 FIELD(completed), FIELD(btnCheck));

void LocationView::Init(UserLocation* location) {
    _location = location;
    title->Set(location->Data->Name());
    // Loads the pictures of the locations in different frames, because they are large. The current location
    // comes first.
    const int distance = location->Id() - Game::User->Locations->Current->Id();
    // If the current location has id 5, the delay is 0 for id 5, 4 for id 4, 6 for id 6, 8 for id
    // 3 and 10 for id 7. The extra 2 keeps locations at the same distance on either side apart.
    Utils::NextFrame(std::abs(distance) * 4 + (distance > 0 ? 2 : 0)).Then(this, [this] {
        if (Exists()) IconPlacer::LoadFromAssets(locationBack.Get(), _location->IconPath());
    });
    completed->Set(WordForms::ToUpper(Game::Localize("achieved")));
    btnCheck->SetText(Game::Localize("view"));
    btnCheck->SetOnClick(this, [this] { Game::LocationLoader->ShowLocationPreview(_location); });
    Game::User->Locations->Updated.Add(this, &LocationView::UpdateVisual);
    UpdateVisual();
}

void LocationView::InitForRoyalLeague(const std::string& leagueTitle, const std::string& imgPath) {
    title->Set(leagueTitle);
    IconPlacer::LoadFromAssets(locationBack.Get(), imgPath);
    UpdateVisual();
}

LocationView::LocState LocationView::GetState() const {
    if (!_location) return LocState::None;
    // Comes before the comparison with the current location, so a finished location is `Done` even
    // while it is still the current one.
    if (_location->IsFinished) return LocState::Done;
    return _location == Game::User->Locations->Current ? LocState::Progress : LocState::Locked;
}

void LocationView::UpdateVisual() {
    const LocState state = GetState();
    Utils::SetEnabled(locationBack->Owner(), state != LocState::Locked, false);
    imgLock->SetActive(state == LocState::Locked);
    completed->Owner()->Parent()->SetActive(state == LocState::Done);
    btnCheck->Owner()->SetActive(state == LocState::Done);
    sliderProgress->Owner()->SetActive(state == LocState::Progress);
    // Also protects the line below from the state `None`, in which there is no `_location` to
    // read.
    if (state != LocState::Progress) return;
    // Rounds down to a whole percentage, as LocationProgressBar does.
    sliderProgress->Set(std::floor(_location->GetLocationProgress() * 100) / 100, true);
}
