#include "devtools/wander/watches/SaveWatch.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "service/local/LocalHandler.h"
#include "service/local/LocalServiceProvider.h"
#include "service/local/ProfileStore.h"
#include "service/local/handlers/SparePicks.h"

namespace {
/// Describes the first value that `now` lacks or has changed, with its path; "" if nothing is lost.
std::string WhatIsLost(const Json& before, const Json& now, const std::string& path = "") {
    if (before == now) return "";
    if (!before.IsMap()) return Format("{} was {} and is {}", path, before.Print(), now.Print());
    for (const auto& [key, value] : before.Members())
        if (std::string lost = WhatIsLost(value, now[key], path + "/" + key); !lost.empty()) return lost;
    return "";
}
} // namespace

SaveWatch::SaveWatch(Walk& walk)
    : Watch(walk) {
    OperationWatch::Asked.Add(this, &SaveWatch::OnAsked);
    OperationWatch::Answered.Add(this, &SaveWatch::OnAnswered);
    walk.Ending.Add(this, [this] {
        RememberProfile();
        // Changes that a full disk has refused may be lost when the game ends.
        if (IsDiskFull()) _left = nullptr;
    });
    walk.Wiped.Add(this, [this] { _left = nullptr; });
}

void SaveWatch::RememberProfile() {
    const Keep<IServiceProvider> gateway = std::exchange(_gateway, nullptr);
    if (!gateway) return;
    const bool isWorthKeeping = !std::exchange(_isAboutToCredit, false) && !SavedTogether::IsAny() &&
                                gateway->IsValid() && ProfileStore::IsUsable(gateway->Data()->User.Get());
    _left = isWorthKeeping ? Json::Parse(WriteJson(*gateway->Data())) : nullptr;
    if (!_left) return;
    // The next load can change these values by saving the profile before it is compared.
    _left.MakeMap()["user"].MakeMap().Remove("last_action_tm");
    for (const char* count : {"save", "seq"}) _left.MakeMap().Remove(count);
    if (!std::exchange(_hasUnsavedNews, false)) return;
    _left.MakeMap().Remove("global");
    for (const char* part : {"adverts", "cmmnt"}) _left.MakeMap()["user"].MakeMap().Remove(part);
    // Spare pickaxes may have moved from the settings to the island party. If this change isn't saved, the
    // next load undoes it.
    _left.MakeMap()["user"].MakeMap()["sett"].MakeMap().Remove(SparePicks::SETTING);
}

/// Notes changes of the profile that aren't saved at once.
void SaveWatch::OnAnswered(const Operation& operation, const BaseResponse& answer) {
    const auto* news = answer.IsLocal ? dynamic_cast<const BaseApiResponse*>(&answer) : nullptr;
    const ServerServer* own = news && Game::IsLoaded ? news->GetServerForUserOrDefault() : nullptr;
    _isAboutToCredit = own && !own->Drop.empty();
    if (operation.Is<LocalSaveServerGlobalDataOperation>() || operation.Is<LocalSaveServerAdOperation>())
        _hasUnsavedNews = true;
    else if (const auto* handler = LocalHandler::Of(operation.GetKind()); handler && handler->commits)
        _hasUnsavedNews = _hasUnsavedNews && !answer.Error.empty();
}

/// Compares the profile with the former one at the first operation after a restart or a reload.
void SaveWatch::OnAsked(const Operation& operation) {
    if (!_walk.Counts()) return;
    if (_gateway.Get() != Game::ServiceProvider.Get()) {
        RememberProfile();
        _gateway = Game::ServiceProvider.Get();
        // After an account was deleted, the web page opens the game for a new player, who doesn't get the
        // former player's profile.
        const bool isAnother = std::exchange(_player, Game::User->Uid()) != Game::User->Uid();
        if (isAnother && _walk.device.IsInPage) _left = nullptr;
        const std::string lost = WhatIsLost(_left, Json::Parse(WriteJson(*_gateway->Data())));
        if (_left && !lost.empty()) _walk.Fail("A new start has lost what was saved: " + lost);
    }
    // The player goes on with the server's saved game.
    if (operation.Is<LocalSaveServerProfileOperation>()) _left = nullptr;
    AfterStep(); // compares the items before the player can spend any
}

void SaveWatch::AfterStep() {
    if (_left && _gateway.Get() == Game::ServiceProvider.Get() && Game::IsLoaded) CompareWithLoaded();
}

void SaveWatch::CompareWithLoaded() {
    auto left = ReadJson<BaseApiResponse>(std::exchange(_left, nullptr).Print());
    if (const int level = left.GetLevelData().LevelId; Game::User->Level() < level)
        _walk.Fail(Format("Level {} was saved, and level {} is back", level, Game::User->Level()));
    for (const auto& [id, count] : left.GetItems()) {
        const Item* item = Game::Static->Items->Get(id);
        const bool mayBeSpent = !item || item->IsLive();
        if (const std::int64_t now = Game::User->Items->GetCount(id, true); now < count && !mayBeSpent)
            _walk.Fail(Format("{} of item {} were saved, and {} are back", count, id, now));
    }
}
