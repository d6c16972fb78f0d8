/*
 * Feeds the base counter from the player's stars and chooses what a tap does: it opens the screen
 * about missing stars while the locations have work, and otherwise shows a floating text.
 */
#include "ui/hud/counters/StarsPanel.h"

#include "core/Game.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/windows/level/NeedStarsLevelScreen.h"

COMPONENT_FIELDS(StarsPanel, FIELD(_fromWindow));

// Null without a player, which leaves the counter unsubscribed.
Observable<std::int64_t>* StarsPanel::Property() const {
    return Game::User ? Game::User->Items->ReactiveStars() : nullptr;
}

void StarsPanel::OnAddClick() {
    if (Game::User->Locations->HasWork())
        return void(NeedStarsLevelScreen::Of(_fromWindow ? OtherWindows::Stay : OtherWindows::Close));
    // Nothing is left to rebuild now, so the player needs no more stars.
    FloatingText::SpawnFloatingText({}, Game::Localize("chef_league_desc"));
}
