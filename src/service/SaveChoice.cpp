#include "service/SaveChoice.h"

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

// --- Which saved game goes on: the cases of docs/saved-game.md ---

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
    // The server's saved game contains nothing that was played after the upload `PlayedSave`.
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

// --- Carrying out the decision, and asking the player ---

namespace {
Promise<SaveChoice::Outcome> open;
const bool IS_RESET = RegisterReset([] { open = nullptr; });

/// Resolved when the player can be asked which game to keep.
Promise<> WhenPlayerIsFree() {
    const Keep<IServiceProvider> gateway = Game::ServiceProvider.Get();
    while (!SaveChoice::MayAskPlayer()) {
        co_await Streams::NextFrame();
        // Ends the wait after a reload, because the server then tells of its saved game again.
        if (Game::ServiceProvider.Get() != gateway.Get()) throw Rejection();
    }
}

bool IsUnsettled() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    return gateway && gateway->Local->Data.OtherSave;
}

/// Saves the open question which of two saved games goes on, so that the next start can still settle it.
void NoteQuestion(const ServerRemoteUser& other) {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!gateway) return;
    gateway->Local->Data.OtherSave = ServerRemoteUser{
        .level = other.level, .money = other.money, .saves = other.saves, .played_save = other.played_save};
    gateway->Local->Commit();
}

/// Marks the device's game as uploaded if the server's game turns out to have grown from it: the answer to
/// this device's last upload may have been lost.
void NoteLateArrival(const ServerRemoteUser& servers) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!gateway || !gateway->Local->HasMoreThanServer()) return;
    LocalServiceProvider& device = *gateway->Local;
    // What is left of a damaged saved game gets no upload id here. With an id, it might replace the server's
    // game later.
    if (device.Data.HasLosses && device.History().Saves.empty()) return;
    device.AddSaveId(); // may restore an upload id that a full disk has refused
    if (!SaveHistory::Of(servers).Has(device.History().PlayedSave)) return;
    device.Data.IsAtServer = true;
    device.Commit();
}

/// Keeps the device's game without a question. If the server may have refused this game before, the device
/// uploads it again.
void GoOnWithDevices(const ServerRemoteUser& servers) {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const bool isRefused = !gateway->Local->History().HasGrownFrom(SaveHistory::Of(servers));
    gateway->Local->Supersede(SaveHistory::Of(servers));
    if (isRefused) gateway->Profile->SendAgain();
}

Promise<SaveChoice::Outcome> Decide(ServerRemoteUser servers) {
    using enum SaveChoice::Outcome;
    // While the game loads on a web page, DataLoaderSocial chooses which saved game goes on.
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
            co_return OfServer; // on a web page, the next load chooses the saved game
        NoteQuestion(servers);
        switch (WhichGoesOn(servers)) { // something may have been won meanwhile
        case Which::Servers:
            if (co_await ServersGame::Take(ServersGame::Asker::Nobody)) co_return OfServer;
            if (!IsUnsettled()) co_return OfThisGame; // the server has no usable game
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

/// True if this answer brings the server's saved game, and the running load takes that game without asking
/// the player.
bool IsReadByLoad(const Operation& operation, const ServerServer* own) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const bool choosesByItself = gateway && !gateway->IsServersGameKnown;
    return own && own->Profile && operation.Is<GetServerOperation>() && !choosesByItself &&
           SaveChoice::IsTakenAtOnce() && !SaveChoice::LacksSentProgress(*own->Profile);
}

/// Called by the request queue when an answer tells of another saved game on the server. Resolves to true if
/// the game reloads because of that.
Promise<bool> SettleFor(Keep<QueryManager> queue, Operation operation, std::shared_ptr<BaseResponse> answer) {
    using enum SaveChoice::Outcome;
    auto* news = dynamic_cast<BaseApiResponse*>(answer.get());
    ServerServer* own = news ? news->GetServerForUserOrDefault() : nullptr;
    if (IsReadByLoad(operation, own)) co_return false;
    // If the device's game may lack something, AskForLostGame() fetches the server's game and settles which
    // one goes on.
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const bool isFetched = gateway && gateway->Local->Data.HasLosses;
    SaveChoice::Outcome outcome = GoesOn;
    try {
        if (!isFetched) outcome = co_await SaveChoice::Settle(*answer->RemoteProfile);
    } catch (...) {
        const Failure why = Failure::Current();
        if (!why) throw;
        // The caller doesn't get this failure, because the server has answered the caller's operation.
        LogWarning("The server doesn't hand out the game that it has told of: " + why.Text());
        if (MobileServiceProvider* present = MobileServiceProvider::Current()) present->AskAgainWhichGoesOn();
    }
    if (own) own->Profile = nullptr; // so that the caller doesn't apply the server's game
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
    constexpr int coins = 1; // the item's id: the table of items may not be loaded yet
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
