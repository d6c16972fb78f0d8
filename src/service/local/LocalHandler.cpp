/*
 * Maps kinds of operations to the functions that answer them on the device, and implements the
 * helpers that those functions call. Spending, settings and state changes go into both the profile
 * and the answer, while the ids noted by NoteOnce() stay in the profile.
 */
#include "service/local/LocalHandler.h"

#include "foundation/UtilsRecords.h"
#include "service/local/LocalServiceProvider.h"

namespace {
// Built at the first call, so Know() can fill it while globals of other files are still being
// initialised. The key is the address of the kind, not its contents.
std::unordered_map<const OperationKind*, LocalHandler>& Handlers() {
    static std::unordered_map<const OperationKind*, LocalHandler> handlers;
    return handlers;
}
} // namespace

bool LocalHandler::Know(std::initializer_list<LocalHandler> handlers) {
    // If a kind is listed twice, `emplace` keeps the first handler.
    for (const LocalHandler& handler : handlers) Handlers().emplace(handler.kind, handler);
    return true;
}

const LocalHandler* LocalHandler::Of(const OperationKind& kind) {
    const auto found = Handlers().find(&kind);
    return found == Handlers().end() ? nullptr : &found->second;
}

LocalCall::LocalCall(LocalServiceProvider& server, BaseApiResponse& response, const BaseApiRequest& request)
    : DropEngine(server.Data, response, request.Action)
    , server(server) {}

bool LocalCall::Spend(int itemId, int count) {
    if (profile.GetItems().GetCount(itemId) < count) {
        Error(ErrorCodes::NO_ITEM(itemId));
        return false;
    }
    profile.GetItems().RemoveItem(itemId, count);
    InfoItem(itemId);
    return true;
}

int LocalCall::Setting(std::string_view key) const {
    return UtilsRecords::Parse<int>(profile.Setting(key));
}

void LocalCall::SetSetting(const std::string& key, const Json& value) {
    profile.GetSettings()[key] = value;
    response.GetSettings()[key] = value;
}

bool LocalCall::NoteOnce(const std::string& key, const std::string& id) {
    constexpr std::size_t remembered = 200;
    if (id.empty()) return true;
    Json::List& noted = profile.GetSettings()[key].MakeList();
    if (std::ranges::count(noted, Json(id))) return false;
    // At 200 ids the oldest is dropped before the new one goes in, so the list stays bounded. A
    // dropped id would count as new again.
    if (noted.size() >= remembered) noted.erase(noted.begin());
    noted.emplace_back(id);
    return true;
}

void LocalCall::TryChangeState() {
    if (!profile.TryChangeState()) return;
    response.GetUser().StateData = profile.GetUserStateData();
    response.NextUserState = profile.GetUserStateData().State;
}
