#include "service/ServersGame.h"

#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "engine/time/DelayedCall.h"
#include "net/QueryErrors.h"
#include "net/ServerWait.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "profile/PlayerLook.h"
#include "service/JournalUploader.h"
#include "service/MobileServiceProvider.h"
#include "service/PurchasesInSavedGame.h"
#include "service/SaveChoice.h"
#include "service/ServerData.h"
#include "service/local/LocalServiceProvider.h"

/// A saved game that the player has refused may hold purchases, so the device asks the server for it: at most
/// so many times in a row, with so many seconds in between.
static constexpr int MostQuestions = 3;
static constexpr float PauseBetween = 1;
/// Seconds until the device tries again to tell the server which saved game goes on. The pause grows with
/// each failure, up to six times this.
static constexpr float PauseOfTelling = 10;

Promise<bool> ServersGame::Take(Asker asker) {
    const Keep<LocalServiceProvider> device(MobileServiceProvider::Current()->Local.Get());
    if (asker == Asker::Player) device->GiveUp();
    std::shared_ptr<UpdateLinkOperation::Response> answer;
    try {
        answer =
            co_await Game::ServiceProvider->RequestPromise(UpdateLinkOperation(true), asker == Asker::Player);
    } catch (const UnreadableAnswer&) {
        throw;
    } catch (const ServerLogicException&) {
        if (device->History().IsGivenUp()) {
            device->NoteGain(); // lets the player choose again which saved game goes on
            device->Commit();
        }
        throw;
    }
    if (SaveChoice::IsGameRead()) {
        if (asker == Asker::Load) co_return false;
        co_await Game::GameLoadingPromise; // the load must end before the saved game is replaced
    }
    if (asker == Asker::Nobody && !SaveChoice::MayAskPlayer()) co_return false;
    if (SaveChoice::HasDeviceMore()) co_return false; // something was won meanwhile
    if (answer->Profile && SaveChoice::LacksSentProgress(*answer->Profile)) co_return false;
    const std::string fault = co_await Save(answer->Profile, answer->Global);
    if (fault.empty()) co_return true;
    LogWarning("The server's progress can't be taken: " + fault);
    device->Data.NoteGoesOn();
    device->Commit();
    co_return false;
}

/// Stores the server's game, and adds the player's changes of name, picture and settings that the server
/// hasn't received yet. These changes are dropped if something that was won on this device is given up.
Promise<std::string> ServersGame::Save(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global) {
    const MobileServiceProvider* device = MobileServiceProvider::Current();
    const bool wasMoreHere = SaveChoice::HasDeviceMore() || (device && device->Local->History().IsGivenUp());
    if (profile && !wasMoreHere) PlayerLook::Save(ServerData::UnheardLook(), *profile);
    const auto saved = co_await Game::ServiceProvider->RequestPromise(
        LocalSaveServerProfileOperation(std::move(profile), std::move(global), false));
    auto* const gateway = MobileServiceProvider::Current();
    if (gateway && wasMoreHere && saved->Error.empty()) gateway->Journal->LeaveOutChanges();
    co_return saved->Error;
}

/// Throws if a reload has replaced `gateway`.
static void RequireCurrent(const Keep<MobileServiceProvider>& gateway) {
    if (gateway.Get() != MobileServiceProvider::Current()) throw Rejection();
}

/// Asks the server for the saved game that the player has refused, and takes over the purchases of that game.
/// Resolves to the game's history.
static Promise<SaveHistory> LearnFromRefused(Keep<MobileServiceProvider> gateway) {
    const Maybe<ServerRemoteUser> asked = gateway->Local->Data.OtherSave;
    const SaveHistory told = asked ? SaveHistory::Of(*asked) : SaveHistory();
    for (int question = 1;; ++question) {
        std::shared_ptr<UpdateLinkOperation::Response> other;
        Failure why;
        try {
            other = co_await gateway->RequestPromise(UpdateLinkOperation(true), false);
        } catch (...) {
            why = Failure::Current();
        }
        RequireCurrent(gateway);
        if (other && other->Profile) {
            PurchasesInSavedGame::LearnFromOther(*other->Profile);
            co_return SaveHistory::Of(*other->Profile);
        }
        if (other) co_return told;
        LogWarning("The server doesn't hand out the game that was refused: " + why.Text());
        if (question == MostQuestions || IsRefusal(why)) co_return told;
        co_await DelayedCall::UnscaledWait(PauseBetween, gateway);
    }
}

static Promise<> TellOfRefusal(Keep<MobileServiceProvider> gateway) {
    for (int pauses = 1;; ++pauses) {
        const SaveHistory refused = co_await LearnFromRefused(gateway);
        bool isTold = false;
        try {
            // After the next request, uploads of this device may replace the server's game. So the purchases
            // that were taken over from that game have to be on the disk first.
            if (!Preferences::Flush() || !MobileServiceProvider::WaitForDisk())
                throw ExpectedError("the disk doesn't take what that one has told");
            co_await gateway->RequestPromise(UpdateLinkOperation(false), false);
            isTold = true;
        } catch (...) {
            LogWarning("The server can't be told which game goes on: " + Failure::Current().Text());
        }
        RequireCurrent(gateway);
        if (isTold) co_return gateway->Local->Supersede(refused);
        co_await DelayedCall::UnscaledWait(PauseOfTelling * static_cast<float>(std::min(pauses, 6)), gateway);
        RequireCurrent(gateway);
    }
}

Promise<bool> ServersGame::Refuse() {
    const Keep<MobileServiceProvider> gateway = MobileServiceProvider::Current();
    gateway->Local->NoteGain(); // otherwise, the next start could load the server's saved game
    gateway->Local->Commit();
    if (!gateway->Refusal.IsUnderWay()) gateway->Refusal = TellOfRefusal(gateway);
    co_await ServerWait::For(gateway->Refusal).EitherWay();
    if (!gateway->Refusal.IsUnderWay()) co_return true;
    // After the server has learned that its saved game was refused, uploads the player's new progress, and
    // asks for news.
    gateway->Refusal.Then(gateway, [] { Game::GetServerUserInfo(); });
    co_return false;
}
