#include "service/SaveChoice.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/data/Digest.h"
#include "engine/data/Preferences.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"
#include "engine/time/Streams.h"
#include "gameplay/level/GameStats.h"
#include "net/operations/AccountOperations.h"
#include "net/query/QueryManager.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "service/ServersGame.h"
#include "service/local/LocalServiceProvider.h"
#include "social/MobileSocialConnector.h"

#include <map>

namespace {
Promise<SaveChoice::Outcome> open;
const bool KNOWN = RegisterReset([] { open = nullptr; });

template <class Record>
const Record& OrEmpty(const Maybe<Record>& record) {
    static const Record empty;
    return record ? *record : empty;
}

bool HasMoreItems(const ServerItems& one, const ServerItems& other) {
    return std::ranges::any_of(one,
                               [&](const auto& item) { return item.second > other.GetCount(item.first); });
}

bool HasMorePlaces(const ServerLocations& one, const ServerLocations& other) {
    return std::ranges::any_of(one.Locations, [&](const auto& entry) {
        const ServerLocation& place = entry.second;
        const ServerLocation built = other.Locations.Get(entry.first);
        return (place.IsFinished == true && built.IsFinished != true) ||
               std::ranges::any_of(place.FinishedQuests, [&](int quest) {
                   return std::ranges::count(built.FinishedQuests, quest) == 0;
               });
    });
}

bool HasWonMore(const ServerUser& one, const ServerUser& other) {
    return OrEmpty(one.LevelData).LevelId > OrEmpty(other.LevelData).LevelId ||
           HasMorePlaces(OrEmpty(one.Locations), OrEmpty(other.Locations));
}

/// In a game: how many of each item came as presents.
constexpr const char* PresentsKey = "presents";

std::map<int, std::int64_t> ItemsWithoutPresents(const ServerUser& user) {
    std::map<int, std::int64_t> items;
    const Json* const presents = user.Settings.Find(PresentsKey);
    for (const auto& [id, count] : OrEmpty(user.Items))
        if (const auto rest = count - (presents ? (*presents)[std::to_string(id)].Integer() : 0); rest != 0)
            items[id] = rest;
    return items;
}

/// Of this device, among the preferences; in a game, of the device on which it was played last.
constexpr const char* MarkKey = "played_on";

std::string OwnMark() {
    std::string mark = Preferences::GetText(MarkKey);
    if (!mark.empty()) return mark;
    Preferences::SetText(MarkKey, mark = NewSecret());
    Preferences::Flush();
    return mark;
}

/// Over a running level it would be the end of that, and a tutorial leads to something that may be gone.
Promise<> WhenPlayerIsFree() {
    const Keep<IServiceProvider> gateway = Game::ServiceProvider.Get();
    while (!SaveChoice::MayAskPlayer()) {
        co_await Streams::NextFrame();
        if (Game::ServiceProvider.Get() != gateway.Get()) throw Rejection(); // the next load is told again
    }
}

bool IsUnsettled() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    return gateway && gateway->Local->Data.OtherSave;
}

/// On the way to an answer the server may take this device for the owner of its game, and not tell again.
void NoteQuestion(const ServerRemoteUser& other) {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!gateway) return;
    gateway->Local->Data.OtherSave = ServerRemoteUser{
        .level = other.level, .money = other.money, .WasOnlyLookedAt = other.WasOnlyLookedAt};
    gateway->Local->Commit();
}

/// The other game lacks what was won here, and has nothing for it: this one goes on. If somebody plays that
/// one yet, the server tells when it gets this one.
bool NeedsNoQuestion(const ServerRemoteUser& other) {
    if (!other.WasOnlyLookedAt || !SaveChoice::HasDeviceMore()) return false;
    if (IsUnsettled()) {
        MobileServiceProvider::Current()->Local->Data.OtherSave = nullptr;
        MobileServiceProvider::Current()->Local->Commit();
    }
    return true;
}

Promise<SaveChoice::Outcome> Ask(ServerRemoteUser other) {
    using enum SaveChoice::Outcome;
    // A page's load waits for this very answer, and takes the newer game by itself.
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (gateway && !gateway->IsServersGameKnown) co_return GoesOn;
    if (SaveChoice::IsTakenAtOnce()) {
        NoteQuestion(other);
        co_await ServersGame::Take(ServersGame::Asker::Load);
        co_return GoesOn;
    }
    if (NeedsNoQuestion(other) || !SaveChoice::AskPlayer.IsAnswered()) co_return GoesOn;
    co_await WhenPlayerIsFree();
    NoteQuestion(other);
    // If this device wins something meanwhile, in a level or by a gift, the player is asked after all.
    while (!SaveChoice::HasDeviceMore()) {
        if (co_await ServersGame::Take(ServersGame::Asker::Nobody)) co_return OfServer;
        if (!IsUnsettled()) co_return OfThisGame; // the server has none
        co_await WhenPlayerIsFree();
    }
    if (NeedsNoQuestion(other)) co_return GoesOn;
    if (co_await SaveChoice::AskPlayer(other)) co_return OfServer;
    co_return IsUnsettled() ? GoesOn : OfThisGame;
}

/// For the queue, whose answer has told of another game. True when the game loads anew.
Promise<bool> SettleFor(Keep<QueryManager> queue, Operation operation, std::shared_ptr<BaseResponse> answer) {
    using enum SaveChoice::Outcome;
    auto* news = dynamic_cast<BaseApiResponse*>(answer.get());
    ServerServer* own = news ? news->GetServerForUserOrDefault() : nullptr;
    // A load's first answer brings it along. What comes with another waits until the game has loaded, and
    // should that never happen, the next load would put it over a newer one.
    if (own && own->Profile && operation.Is<GetServerOperation>() && SaveChoice::IsTakenAtOnce() &&
        !SaveChoice::WasRefusedFor(*own->Profile))
        co_return false;
    // A device with losses fetches that game by itself, and asks the player only if this one lacks something.
    if (const MobileServiceProvider* gateway = MobileServiceProvider::Current();
        gateway && gateway->Local->Data.HasLosses) {
        if (own) own->Profile = nullptr;
        co_return false;
    }
    SaveChoice::Outcome outcome = GoesOn;
    try {
        outcome = co_await SaveChoice::Settle(*answer->RemoteProfile);
    } catch (...) {
        const Failure why = Failure::Current();
        if (!why) throw;
        // That is no answer to the operation, which has its own.
        LogWarning("The server doesn't hand out the game that it has told of: " + why.Text());
        if (MobileServiceProvider* gateway = MobileServiceProvider::Current()) gateway->AskAgainWhichGoesOn();
    }
    if (own) own->Profile = nullptr; // which game goes on is settled, or asked again
    if (outcome == GoesOn) co_return false;
    const Promise<> settled =
        outcome == OfServer ? Promise<>::Resolved() : queue->Send(operation, true).EitherWay();
    settled.Then([] { Game::Reload(true, true); });
    co_return true;
}

const bool KNOWN = QueryManager::SettleSaves.Answer(
    [](QueryManager& queue, const Operation& operation, std::shared_ptr<BaseResponse> answer) {
        return SettleFor(&queue, operation, std::move(answer));
    });
} // namespace

bool SaveChoice::HasMore(const ServerUser& one, const ServerUser& other) {
    return IsFurther(one, other) || HasMoreItems(OrEmpty(one.Items), OrEmpty(other.Items));
}

bool SaveChoice::IsFurther(const ServerUser& one, const ServerUser& other) {
    return HasWonMore(one, other) || OrEmpty(one.Bank).FixedPayCount() > OrEmpty(other.Bank).FixedPayCount();
}

void SaveChoice::NotePresent(ServerUser& user, const ServerItems& before) {
    for (const auto& [id, count] : OrEmpty(user.Items)) {
        const std::int64_t added = count - before.GetCount(id);
        if (added == 0) continue;
        Json& presents = user.Settings[PresentsKey];
        const std::string key = std::to_string(id);
        presents.Set(key, presents[key].Integer() + added);
    }
}

bool SaveChoice::IsPlayedOn(const ServerUser& one, const ServerUser& other) {
    // Whoever has begun to buy something has played: only their game knows what the payment is for.
    const auto gist = [](const ServerUser& user) {
        const Json* const purchases = user.Settings.Find("purchases");
        return WriteJson(user.LevelData) + WriteJson(user.Bank) + (purchases ? purchases->Print() : "");
    };
    return gist(one) != gist(other) || ItemsWithoutPresents(one) != ItemsWithoutPresents(other);
}

void SaveChoice::MarkAsPlayedHere(ServerUser& sent) {
    sent.Settings[MarkKey] = OwnMark();
}

bool SaveChoice::IsForerunner(const ServerUser& servers) {
    const SavedProfile& here = MobileServiceProvider::Current()->Local->Data;
    const Json* mark = servers.Settings.Find(MarkKey);
    const bool wasPlayedHere = mark && *mark == Json(OwnMark());
    const bool wasTakenHere = servers.LastActionTime == here.TakenAt;
    return (wasPlayedHere || wasTakenHere) && servers.LastActionTime <= here.SetUpAt &&
           !IsFurther(servers, *here.User);
}

bool SaveChoice::WasPlayedElsewhere(const ServerUser& servers) {
    const SavedProfile& here = MobileServiceProvider::Current()->Local->Data;
    if (here.HasLosses || !ProfileStore::IsUsable(here.User.Get())) return true;
    if (IsFurther(servers, *here.User)) return true;
    const Json* mark = servers.Settings.Find(MarkKey);
    // The player's last tap here says little: it may have been in a page that was left open.
    return mark ? *mark != Json(OwnMark()) && servers.LastActionTime > here.TakenAt
                : servers.LastActionTime > here.User->LastActionTime;
}

bool SaveChoice::IsServersBetter(const ServerUser& servers) {
    if (!HasDeviceMore()) return true;
    const ServerUser& own = *MobileServiceProvider::Current()->Data()->User;
    const int ownLevel = own.LevelData->LevelId + GameStats::IsWinUnreported();
    if (ownLevel != servers.LevelData->LevelId) return servers.LevelData->LevelId > ownLevel;
    const ServerLocations &ownPlaces = OrEmpty(own.Locations), &places = OrEmpty(servers.Locations);
    const bool hasBuiltMore = HasMorePlaces(places, ownPlaces);
    if (hasBuiltMore != HasMorePlaces(ownPlaces, places)) return hasBuiltMore;
    return HasMore(servers, own) && servers.LastActionTime > own.LastActionTime;
}

bool SaveChoice::WasRefusedFor(const ServerUser& servers) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (HasDeviceMore() || !ProfileStore::IsUsable(gateway->Data()->User.Get())) return false;
    // What was paid here comes to whichever game goes on.
    if (!HasWonMore(*gateway->Data()->User, servers)) return false;
    gateway->Local->Data.IsAtServer = false;
    gateway->Local->Commit();
    return true;
}

ServerRemoteUser SaveChoice::Summary(const ServerUser& game) {
    const Item* coins = Game::Static && Game::Static->Items ? Game::Static->Items->Money1() : nullptr;
    return {.level = OrEmpty(game.LevelData).LevelId,
            .money = static_cast<int>(OrEmpty(game.Items).GetCount(coins))};
}

bool SaveChoice::HasDeviceMore() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    return !gateway || gateway->Local->HasMoreThanServer() || GameStats::IsWinUnreported();
}

bool SaveChoice::IsGameRead() {
    return Game::User && Game::User->Items;
}

Promise<SaveChoice::Outcome> SaveChoice::Settle(const ServerRemoteUser& other) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!IsOpen() && gateway && gateway->Refusal.IsUnderWay())
        return Promise<Outcome>::Resolved(Outcome::GoesOn);
    if (!IsOpen()) open = Ask(other);
    return open;
}

bool SaveChoice::IsOpen() {
    return open.IsUnderWay();
}

bool SaveChoice::IsSettled() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    return !gateway || (gateway->OnConnect().IsResolved() && MobileServiceProvider::MayUpload() &&
                        gateway->IsDeviceKnown() && !MobileSocialConnector::MayChangeGame());
}

Promise<> SaveChoice::WhenSettled() {
    while (!IsSettled()) co_await DelayedCall::UnscaledWait(1, Game::ServiceProvider.Get());
}
