/*
 * Binds the answer's members to their JSON keys and works on the record once it is read. The
 * reward look-ups share one filter over `Drop` and leave the record unchanged, whereas
 * FixServerDrop rewrites the gifts in the player's own `Server` entry. TryChangeState feeds the
 * record itself to the rules in the table of states and stores the state that they lead to.
 */
#include "net/records/BaseApiResponse.h"

#include "config/StaticData.h"
#include "config/groups/StaticUserStates.h"
#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/records/Rows.h"
#include "net/rules/CardBoxes.h"

RECORD_FIELDS(MetaPaymentWrapper, KEY("meta", MetaPayment), IF_SET("earlier", Earlier));
RECORD_FIELDS(ServerAdmin, IF_SET("level_result", LevelResult));
RECORD_FIELDS(ServerLastJackpotWinner, IF_SET("tm", WinTime), IF_SET("nick", NickName),
              IF_SET("avatar", Avatar));
// Saved games use these keys too, so a changed key would make existing saves lose that member when
// read.
RECORD_FIELDS_FROM(BaseApiResponse, BaseResponse, IF_SET("sync", isSync), IF_SET("events", Events),
                   IF_SET("tester", Tester).As(NumberFlag), IF_SET("reset_moves", ResetMoves).As(NumberFlag),
                   IF_SET("debug_console", DebugConsole).As(NumberFlag), IF_SET("user", User),
                   IF_SET("users", Users), IF_SET("drop", Drop), IF_SET("responses", Responses),
                   IF_SET("message", Message), IF_SET("message_key", MessageKey),
                   IF_SET("global", Global).HiddenInLogs(), IF_SET("gdpr", GDPR).As(NumberFlag),
                   IF_SET("show_adv", ServerAdvert), IF_SET("payment", Payment),
                   IF_SET("meta_payments", MetaPayments), IF_SET("serv", Server), IF_SET("admin", Admin),
                   IF_SET("profiles", Profiles), IF_SET("need_grp", NeedGroup),
                   IF_SET("user_state", NextUserState), IF_SET("lastGashaponJackpot", LastJackpotWinner));

// With C in `MetaPayment` and A, B in `Earlier`, B moves up and A stays. With nothing in
// `Earlier`, `MetaPayment` becomes a JSON null.
void MetaPaymentWrapper::ForgetNewest() {
    MetaPayment = Earlier.empty() ? Json() : std::move(Earlier.back());
    if (!Earlier.empty()) Earlier.pop_back();
}

void MetaPaymentWrapper::AfterRead() {
    if (MetaPayment.Has("earlier")) {
        // The list must be taken out before its key is removed from the same JSON.
        Earlier = MetaPayment["earlier"].Elements();
        MetaPayment.MakeMap().Remove("earlier");
    }
    const auto isOver = [](const Json& context) { return context["over"].Flag(); };
    // Finished purchases leave `Earlier` first, so that ForgetNewest can't move one of them up
    // into `MetaPayment`.
    std::erase_if(Earlier, isOver);
    if (isOver(MetaPayment)) ForgetNewest();
}

namespace {
// Joins the items in the order of the drops. An item that occurs in two drops gives two entries;
// their counts aren't added up.
template <class Test>
std::vector<ItemCount> ItemsOf(const std::vector<ServerDrop>& drops, Test counts) {
    std::vector<ItemCount> items;
    for (const ServerDrop& drop : drops)
        if (counts(drop)) items.insert(items.end(), drop.Items.begin(), drop.Items.end());
    return items;
}
} // namespace

ServerServer& BaseApiResponse::GetRemote() {
    Maybe<ServerServer>& remote = GetUser().RemoteData;
    // The copy is made only while `RemoteData` is missing, so later calls keep changes made to it.
    if (const ServerServer* old = remote ? nullptr : GetServerForUserOrDefault()) remote = *old;
    return remote.Make();
}

const Json& BaseApiResponse::Setting(std::string_view key) const {
    // Static, because the function returns a reference that must outlive the call.
    static const Json none;
    const Json* value = User ? User->Settings.Find(key) : nullptr;
    return value ? *value : none;
}

std::vector<ItemCount> BaseApiResponse::GetDrop() const {
    return ItemsOf(Drop, [](const ServerDrop&) { return true; });
}

std::vector<ItemCount> BaseApiResponse::GetAddedDrop() const {
    std::vector<ItemCount> items = GetDrop();
    // Counts of 3, 0 and -2 leave only the 3.
    std::erase_if(items, [](const ItemCount& entry) { return entry.Count <= 0; });
    return items;
}

std::vector<ItemCount> BaseApiResponse::GetOnlyShowDrop(bool checkNeedAddToUserItems) const {
    return ItemsOf(Drop, [&](const ServerDrop& drop) {
        return !drop.IsHidden && !(checkNeedAddToUserItems && drop.NeedAddToUserItems);
    });
}

std::vector<ItemCount> BaseApiResponse::GetDropByAction(std::string_view action) const {
    return ItemsOf(Drop, [&](const ServerDrop& drop) { return drop.Action == action; });
}

void BaseApiResponse::FixServerDrop() {
    ServerServer* own = GetServerForUserOrDefault();
    if (!own) return;
    // The saved game tells which cards the player lacks. An answer usually doesn't.
    const CardBoxes boxes(Game::ServiceProvider ? Game::ServiceProvider->Data() : this);
    for (ServerDrop& drop : own->Drop) {
        std::vector<ItemCount> opened;
        for (const ItemCount& entry : drop.Items) {
            // Alternatives are settled before the test for a box, so that the box and its count
            // are those of the item really given.
            const ItemCount given = entry.CheckAlternatives();
            if (const Item* box = CardBoxes::BoxOf(given))
                std::ranges::copy(boxes.GenerateCards(*box, given.Count), std::back_inserter(opened));
            else
                opened.push_back(given);
        }
        // The new list is built apart, since one box can become several entries while `drop.Items`
        // is still being read.
        drop.Items.swap(opened);
    }
}

bool BaseApiResponse::TryChangeState() {
    if (!Game::Static || !Game::Static->StaticUserStates) return false;
    const std::string start = GetUserStateData().State;
    std::string current = start;
    // If A leads to B and no rule leaves B, the second pass stores B. Twenty transitions in a row
    // count as a circle: the result is true, but the stored state stays as it was.
    for (int transitions = 0; transitions < TRY_CHANGE_STATE_MAX_LOOPS; ++transitions) {
        const StaticUserStatesState* state = Game::Static->StaticUserStates->GetByType(current);
        std::string next;
        if (!state || !state->TryGetNextState(*this, next)) {
            GetUserStateData().State = current;
            return current != start;
        }
        current = std::move(next);
    }
    LogWarning("User States in potential endless loop! Current state is " + start + ".");
    LogError("User States in potential endless loop!");
    return true;
}
