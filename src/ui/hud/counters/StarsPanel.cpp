#include "ui/hud/counters/StarsPanel.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "ui/windows/level/NeedStarsLevelScreen.h"

COMPONENT_FIELDS(StarsPanel, FIELD(_fromWindow));

Observable<std::int64_t>* StarsPanel::Property() const {
    return Game::User ? Game::User->Items->ReactiveStars() : nullptr;
}

void StarsPanel::OnAddClick() {
    if (!Game::User->Locations->HasWork()) // nor does any level bring more of them
        return Utils::ShowFloatingText(Vector3(), Game::Localize("chef_league_desc"));
    NeedStarsLevelScreen::Of(!_fromWindow);
}
