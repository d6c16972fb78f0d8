/*
 * Answers the soup operation locally, on the profile of the call.
 */
#include "config/items/Items.h"
#include "example/ServerSoup.h"
#include "example/SoupOperations.h"
#include "service/local/LocalHandler.h"

namespace {
void Give(LocalCall& call, const SoupGiveOperation::Request& request) {
    // Payment comes before the count is touched, so a refused one leaves the setting as it was.
    if (!call.Spend(Game::Static->Items->Money1()->Id, request.Bowls * ServerSoup::PRICE)) return;
    ServerSoup soup = ServerSoup::FromSetting(call.profile.Setting(ServerSoup::SETTINGS_KEY).Text());
    soup.Bowls += request.Bowls;
    call.SetSetting(ServerSoup::SETTINGS_KEY, WriteJson(soup));
}

const bool KNOWN = LocalHandler::Know({Handle<SoupGiveOperation, Give>()});
} // namespace
