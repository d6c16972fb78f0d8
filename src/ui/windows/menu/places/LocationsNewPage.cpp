/*
 * Builds the row of cards once, when the page is created: first the locations, then a card for the
 * league season if one is listed.
 */
#include "ui/windows/menu/places/LocationsNewPage.h"

#include "core/Game.h"
#include "engine/ui/ScrollSnap.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/windows/menu/places/LocationView.h"

COMPONENT_FIELDS(LocationsNewPage, FIELD(scroll), FIELD(_panelTemplate));
COMPONENT_FIELDS(LocationsScreen, FIELD(_title));

void LocationsNewPage::OnCreated() {
    const auto addCard = [this] {
        Object* card = scroll->AddToBack(_panelTemplate);
        card->SetActive(true);
        return card->Get<LocationView>();
    };
    for (UserLocation* location : Game::User->Locations->AllByLeague()) {
        // Must run before `addCard`. The number of panels so far is the index that the new card
        // will get, for example 3 for the fourth card.
        if (location == Game::User->Locations->Current) scroll->startingPanel = scroll->PanelCount();
        addCard()->Init(location);
    }
    if (const auto season = LeagueState::Now().Listed)
        addCard()->InitForRoyalLeague(season->Title(), "img/locations/location_league_" + season->Type);
}

void LocationsScreen::OnStart() {
    _title->Set(Game::Localize("locations"));
}
