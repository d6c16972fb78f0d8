#include "service/SaveChoice.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"
#include "engine/time/Streams.h"
#include "gameplay/level/GameStats.h"
#include "net/operations/AccountOperations.h"
#include "net/query/QueryManager.h"
#include "net/rules/SavedGameComparison.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/ServersGame.h"
#include "service/local/LocalServiceProvider.h"
#include "social/MobileSocialConnector.h"

// --- The cases, as in docs/saved-game.md ---

namespace {
enum class Which { Servers, Devices, PlayerChooses };

SaveHistory OwnHistory() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    return gateway ? gateway->Local->History() : SaveHistory();
}

Which WhichGoesOn(const ServerRemoteUser& servers) {
    const SaveHistory here = OwnHistory(), other = SaveHistory::Of(servers);
    if (here.HasGrownFrom(other)) return Which::Devices;
    if (!SaveChoice::HasDeviceMore()) return Which::Servers;
    // On another device somebody has only looked at the game that goes on here.
    return here.Has(other.PlayedSave) ? Which::Devices : Which::PlayerChooses;
}
} // namespace

bool SaveChoice::HasDeviceMore() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    return !gateway || gateway->Local->HasMoreThanServer() || GameStats::IsWinUnreported();
}

bool SaveChoice::LacksSentProgress(const ServerUser& servers) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (HasDeviceMore() || !ProfileStore::IsUsable(gateway->Data()->User.Get())) return false;
    if (gateway->Local->History().IsGivenUp()) return false;
    if (!SavedGameComparison::HasWonMore(*gateway->Data()->User, servers)) return false;
    gateway->Local->NoteGain();
    gateway->Local->Commit();
    return true;
}

bool SaveChoice::IsForerunner(const ServerUser& servers) {
    return OwnHistory().HasGrownFrom(SaveHistory::Of(servers));
}

bool SaveChoice::IsServersBetter(const ServerUser& servers) {
    if (!HasDeviceMore()) return true;
    const ServerUser& own = *MobileServiceProvider::Current()->Data()->User;
    const int ownLevel = own.LevelData->LevelId + GameStats::IsWinUnreported();
    if (ownLevel != servers.LevelData->LevelId) return servers.LevelData->LevelId > ownLevel;
    const bool hasBuiltMore = SavedGameComparison::HasMorePlaces(servers, own);
    if (hasBuiltMore != SavedGameComparison::HasMorePlaces(own, servers)) return hasBuiltMore;
    return SavedGameComparison::HasMore(servers, own) && servers.LastActionTime > own.LastActionTime;
}

// --- Seeing to it ---

namespace {
Promise<SaveChoice::Outcome> open;
const bool IS_RESET = RegisterReset([] { open = nullptr; });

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

/// If the game ends before there is an answer, the next start goes on with this.
void NoteQuestion(const ServerRemoteUser& other) {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!gateway) return;
    gateway->Local->Data.OtherSave = ServerRemoteUser{
        .level = other.level, .money = other.money, .saves = other.saves, .played_save = other.played_save};
    gateway->Local->Commit();
}

/// The answer to this device's last upload may have been lost: the server's game has grown from it.
void NoteLateArrival(const ServerRemoteUser& servers) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!gateway || !gateway->Local->HasMoreThanServer()) return;
    LocalServiceProvider& device = *gateway->Local;
    // What is left of a damaged game has lost its list of uploads. With a new id it would replace the
    // server's game at the next start, if the player closes the game at the question.
    if (device.Data.HasLosses && device.History().Saves.empty()) return;
    device.AddSaveId(); // a full disk may not have taken the id that was sent, and this is the same again
    if (!SaveHistory::Of(servers).Has(device.History().PlayedSave)) return;
    device.Data.IsAtServer = true;
    device.Commit();
}

/// If somebody plays the server's game yet, the server tells when it gets this one.
void GoOnWithDevices(const ServerRemoteUser& servers) {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const bool isRefused = !gateway->Local->History().HasGrownFrom(SaveHistory::Of(servers));
    gateway->Local->Supersede(SaveHistory::Of(servers));
    if (isRefused) gateway->Profile->SendAgain();
}

Promise<SaveChoice::Outcome> Decide(ServerRemoteUser servers) {
    using enum SaveChoice::Outcome;
    // A page's load waits for this very answer, and chooses by itself.
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (gateway && !gateway->IsServersGameKnown) co_return GoesOn;
    NoteLateArrival(servers);
    if (SaveChoice::IsTakenAtOnce() && WhichGoesOn(servers) == Which::Servers) {
        NoteQuestion(servers);
        co_await ServersGame::Take(ServersGame::Asker::Load);
        co_return GoesOn;
    }
    while (WhichGoesOn(servers) != Which::Devices) {
        if (!SaveChoice::AskPlayer.IsAnswered()) co_return GoesOn;
        co_await WhenPlayerIsFree();
        if (gateway && AccountKeys::Current().MobileUid.empty())
            co_return OfServer; // a page's next load chooses
        NoteQuestion(servers);
        switch (WhichGoesOn(servers)) { // something may have been won meanwhile, in a level or by a gift
        case Which::Servers:
            if (co_await ServersGame::Take(ServersGame::Asker::Nobody)) co_return OfServer;
            if (!IsUnsettled()) co_return OfThisGame; // the server has none
            break;
        case Which::PlayerChooses:
            if (co_await SaveChoice::AskPlayer(servers)) co_return OfServer;
            co_return IsUnsettled() ? GoesOn : OfThisGame;
        case Which::Devices:
            break;
        }
    }
    GoOnWithDevices(servers);
    co_return GoesOn;
}

/// A load's first answer brings the server's game along, and the load reads it. What comes with another
/// answer would wait until the game has loaded, and should that never happen, the next load would put it over
/// a newer one.
bool IsReadByLoad(const Operation& operation, const ServerServer* own) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const bool choosesByItself = gateway && !gateway->IsServersGameKnown;
    return own && own->Profile && operation.Is<GetServerOperation>() && !choosesByItself &&
           SaveChoice::IsTakenAtOnce() && !SaveChoice::LacksSentProgress(*own->Profile);
}

/// For the queue, whose answer has told of another game. True when the game loads anew.
Promise<bool> SettleFor(Keep<QueryManager> queue, Operation operation, std::shared_ptr<BaseResponse> answer) {
    using enum SaveChoice::Outcome;
    auto* news = dynamic_cast<BaseApiResponse*>(answer.get());
    ServerServer* own = news ? news->GetServerForUserOrDefault() : nullptr;
    if (IsReadByLoad(operation, own)) co_return false;
    // A device with losses fetches that game by itself, and asks the player only if this one lacks something.
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const bool isFetched = gateway && gateway->Local->Data.HasLosses;
    SaveChoice::Outcome outcome = GoesOn;
    try {
        if (!isFetched) outcome = co_await SaveChoice::Settle(*answer->RemoteProfile);
    } catch (...) {
        const Failure why = Failure::Current();
        if (!why) throw;
        // That is no answer to the operation, which has its own.
        LogWarning("The server doesn't hand out the game that it has told of: " + why.Text());
        if (MobileServiceProvider* present = MobileServiceProvider::Current()) present->AskAgainWhichGoesOn();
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

ServerRemoteUser SaveChoice::Summary(const ServerUser& game) {
    const Item* coins = Game::Static && Game::Static->Items ? Game::Static->Items->Money1() : nullptr;
    const SaveHistory history = SaveHistory::Of(game);
    return {.level = game.LevelData ? game.LevelData->LevelId : 0,
            .money = game.Items ? static_cast<int>(game.Items->GetCount(coins)) : 0,
            .saves = history.Saves,
            .played_save = history.PlayedSave};
}

bool SaveChoice::IsGameRead() {
    return Game::User && Game::User->Items;
}

Promise<SaveChoice::Outcome> SaveChoice::Settle(const ServerRemoteUser& other) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!IsOpen() && gateway && gateway->Refusal.IsUnderWay())
        return Promise<Outcome>::Resolved(Outcome::GoesOn);
    if (!IsOpen()) open = Decide(other);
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
