/*
 * Settles who plays before the game loads. The player is found or created first, their uid and key
 * then replace whatever the variables held, and only afterwards do the variables reach the page
 * and `GameEntry`.
 */
#include "devtools/HostingPage.h"

#include "core/Game.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "flow/start/GameEntry.h"
#include "offers/bank/UserBank.h"
#include "profile/UserData.h"
#include "standin/StandInAccounts.h"

// The page gets this as a function, so the bank is searched at each call and not when the page
// opens. `Game::User` must exist by then. An unknown position gives an empty text.
static std::string PriceOf(const std::string& position) {
    for (const auto& [id, item] : Game::User->Bank->All)
        if (item->Position() == position) return item->Label();
    return "";
}

std::string HostingPage::Open(StandInAccounts& accounts, Json variables) {
    const StandInAccount* known = accounts.Find(variables["viewer_id"].Text());
    const StandInAccount& player = known ? *known : accounts.Create(variables["viewer_id"].Text());
    variables.Set("viewer_id", player.Uid);
    variables.Set("auth_key", player.AuthKey);
    variables.Set("isLocal", false); // with `true`, the game wouldn't use the page

    const auto page = Make<SimulatedHostPage>();
    page->variables = GameEntry::HostVariables = variables;
    page->priceOf = PriceOf;
    // The player has no friends.
    page->answers = {{"friends.get", Json::Map{}}, {"friends.getAppUsers", Json::List{}}};
    OutsideServices::All().page = page;
    return player.Uid;
}
