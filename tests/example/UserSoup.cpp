/*
 * Mirrors the saved number of bowls in an observable. Give never changes that number itself: the
 * operation changes the profile, and Update then reads the setting again.
 */
#include "example/UserSoup.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "example/ServerSoup.h"
#include "example/SoupOperations.h"
#include "profile/GameChecks.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"

ItemCount UserSoup::PriceOf(int bowls) {
    return {Game::Static->Items->Money1(), bowls * ServerSoup::PRICE};
}

UserSoup::UserSoup() {
    Game::User->Updated.Add(this, &UserSoup::Update);
    // Fills the count at once, without waiting for the next update.
    Update();
}

void UserSoup::Update() {
    Bowls = ServerSoup::FromSetting(Game::User->Settings->GetString(ServerSoup::SETTINGS_KEY)).Bowls;
}

Promise<> UserSoup::Give(int bowls) {
    if (Game::Checks->EnoughItems(PriceOf(bowls), true)) co_await SendAndApply(SoupGiveOperation(bowls));
}
