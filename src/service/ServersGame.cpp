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

/// How often in a row the device requests the refused game of the server, and the seconds between two
/// requests.
static constexpr int MostQuestions = 3;
static constexpr float PauseBetween = 1;
/// Seconds until the device tells the server again which game goes on. The pause grows with each failure, up
/// to six times this.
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
            device->NoteGain(); // marks the device's saved game as ahead, so that the player chooses again
            device->Commit();
        }
        throw;
    }
    if (SaveChoice::IsGameRead()) {
        if (asker == Asker::Load) co_return false;
        co_await Game::GameLoadingPromise; // a running load has read the device's game, and has to end first
    }
    if (asker == Asker::Nobody && !SaveChoice::MayAskPlayer()) co_return false;
    if (SaveChoice::HasDeviceMore()) co_return false; // won while the request was under way
    if (answer->Profile && SaveChoice::LacksSentProgress(*answer->Profile)) co_return false;
    const std::string fault = co_await Save(answer->Profile, answer->Global);
    if (fault.empty()) co_return true;
    LogWarning("The server's progress can't be taken: " + fault);
    // The device's game goes on.
    device->Data.NoteGoesOn();
    device->Commit();
    co_return false;
}

/// Stores the server's game together with a new name, picture or setting that the server hasn't received yet.
/// Those are dropped if the player also gives up something that was won on this device.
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

/// Throws if the program has reloaded since.
static void RequireCurrent(const Keep<MobileServiceProvider>& gateway) {
    if (gateway.Get() != MobileServiceProvider::Current()) throw Rejection();
}

/// Takes over the purchases of the server's saved game, which the player has refused. Resolves to the history
/// of that game. The device where the purchases were made may never connect again, so a lost answer is
/// requested again.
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
    gateway->Local->NoteGain(); // takes back an earlier attempt to take the server's game
    gateway->Local->Commit();
    if (!gateway->Refusal.IsUnderWay()) gateway->Refusal = TellOfRefusal(gateway);
    co_await ServerWait::For(gateway->Refusal).EitherWay();
    if (!gateway->Refusal.IsUnderWay()) co_return true;
    // Once the server has heard of the refusal after all, uploads what the player has won until then, and
    // asks for news.
    gateway->Refusal.Then(gateway, [] { Game::GetServerUserInfo(); });
    co_return false;
}
