#include "devtools/HostingPage.h"

#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "flow/start/GameEntry.h"
#include "offers/bank/UserBank.h"
#include "profile/UserData.h"

static std::string PriceOf(const std::string& position) {
    for (const auto& [id, item] : Game::User->Bank->All)
        if (item->Position() == position) return item->Label();
    return "";
}

void HostingPage::Open(const Json& variables) {
    const auto page = Make<SimulatedHostPage>();
    page->variables = GameEntry::HostVariables = variables;
    page->priceOf = PriceOf;
    page->answers = {{"friends.get", Json::Map{}}, {"friends.getAppUsers", Json::List{}}}; // nobody
    OutsideServices::All().page = page;
}
