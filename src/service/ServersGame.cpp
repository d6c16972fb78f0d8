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
#include "service/SaveChoice.h"
#include "service/SentPurchases.h"
#include "service/ServerData.h"
#include "service/local/LocalServiceProvider.h"

static constexpr const char* ChoiceKey = "takes_save_of_uid";
/// For the other game, and their pauses in seconds.
static constexpr int MostQuestions = 3;
static constexpr float PauseBetween = 1;
/// Until it is told again which game goes on; longer after each failure.
static constexpr float PauseOfTelling = 10;

static void NoteDevicesGoesOn() {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!gateway) return;
    gateway->Local->Data.NoteGoesOn();
    gateway->Local->Commit();
}

Promise<bool> ServersGame::Take(Asker asker) {
    Preferences::SetText(ChoiceKey, CurrentUid());
    Preferences::Flush();
    const auto request =
        Game::ServiceProvider->RequestPromise(UpdateLinkOperation(true), asker == Asker::Player);
    request.WithoutValue().Catch([](const Failure& why) {
        if (IsRefusal(why)) ForgetChoice(); // or no start would ever get past it
    });
    const auto answer = co_await request;
    if (SaveChoice::IsGameRead()) {
        if (asker == Asker::Load) co_return false;
        co_await Game::GameLoadingPromise; // the load that runs has the other one
    }
    if (asker == Asker::Nobody && !SaveChoice::MayAskPlayer()) co_return false;
    if (!WasChosen()) co_return false; // something was won here since
    if (answer->Profile && SaveChoice::IsPoorer(*answer->Profile)) {
        ForgetChoice();
        co_return false;
    }
    const std::string fault = co_await Save(answer->Profile, answer->Global);
    ForgetChoice();
    if (fault.empty()) co_return true;
    LogWarning("The server's progress can't be taken: " + fault);
    NoteDevicesGoesOn(); // it has none
    co_return false;
}

/// Whoever gives up what they have won here gives up the name and switches, too.
Promise<std::string> ServersGame::Save(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global) {
    const bool wasMoreHere = SaveChoice::HasDeviceMore();
    if (profile && !wasMoreHere) PlayerLook::Save(ServerData::UnheardLook(), *profile);
    const auto saved = co_await Game::ServiceProvider->RequestPromise(
        LocalSaveServerProfileOperation(std::move(profile), std::move(global), false));
    auto* const gateway = MobileServiceProvider::Current();
    if (gateway && wasMoreHere && saved->Error.empty()) gateway->Journal->LeaveOutChanges();
    co_return saved->Error;
}

/// The next load asks the player again.
static void RequireCurrent(const Keep<MobileServiceProvider>& gateway) {
    if (gateway.Get() != MobileServiceProvider::Current()) throw Rejection();
}

/// The device that has what was paid for in that game may never come back: one lost answer must not cost it.
static Promise<> LearnFromRefused(Keep<MobileServiceProvider> gateway) {
    for (int question = 1;; ++question) {
        std::shared_ptr<UpdateLinkOperation::Response> other;
        Failure why;
        try {
            other = co_await gateway->RequestPromise(UpdateLinkOperation(true), false);
        } catch (...) {
            why = Failure::Current();
        }
        RequireCurrent(gateway);
        if (other && other->Profile) SentPurchases::LearnFromOther(*other->Profile);
        if (other) co_return;
        LogWarning("The server doesn't hand out the game that was refused: " + why.Text());
        if (question == MostQuestions || IsRefusal(why)) co_return;
        co_await DelayedCall::UnscaledWait(PauseBetween, gateway);
    }
}

static Promise<> TellOfRefusal(Keep<MobileServiceProvider> gateway) {
    for (int pauses = 1;; ++pauses) {
        co_await LearnFromRefused(gateway);
        bool isTold = false;
        try {
            // What was paid for in that game is known only here then.
            if (!Preferences::Flush() || !MobileServiceProvider::WaitForDisk())
                throw ExpectedError("the disk doesn't take what that one has told");
            co_await gateway->RequestPromise(UpdateLinkOperation(false), false);
            isTold = true;
        } catch (...) {
            LogWarning("The server can't be told which game goes on: " + Failure::Current().Text());
        }
        RequireCurrent(gateway);
        if (isTold) co_return NoteDevicesGoesOn();
        co_await DelayedCall::UnscaledWait(PauseOfTelling * static_cast<float>(std::min(pauses, 6)), gateway);
        RequireCurrent(gateway);
    }
}

Promise<bool> ServersGame::Refuse() {
    ForgetChoice();
    const Keep<MobileServiceProvider> gateway = MobileServiceProvider::Current();
    if (!gateway->Refusal.IsUnderWay()) gateway->Refusal = TellOfRefusal(gateway);
    co_await ServerWait::For(gateway->Refusal).EitherWay();
    if (!gateway->Refusal.IsUnderWay()) co_return true;
    // And it gets what was played meanwhile.
    gateway->Refusal.Then(gateway, [] { Game::GetServerUserInfo(); });
    co_return false;
}

bool ServersGame::WasChosen() {
    return Preferences::Has(ChoiceKey) && Preferences::GetText(ChoiceKey) == CurrentUid();
}

void ServersGame::ForgetChoice() {
    Preferences::Delete(ChoiceKey);
    Preferences::Flush();
}
