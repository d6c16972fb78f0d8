#include "service/ServersGame.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/data/Preferences.h"
#include "engine/time/DelayedCall.h"
#include "net/QueryErrors.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "service/JournalUploader.h"
#include "service/MobileServiceProvider.h"
#include "service/SaveChoice.h"
#include "service/SentPurchases.h"
#include "service/local/LocalServiceProvider.h"

static constexpr const char* ChoiceKey = "takes_save_of_uid";
/// For the other game, and their pauses in seconds.
static constexpr int MostQuestions = 3;
static constexpr float PauseBetween = 1;

static void NoteDevicesGoesOn() {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (!gateway) return;
    gateway->Local->Data.NoteGoesOn();
    gateway->Local->Commit();
}

Promise<bool> ServersGame::Take(bool isForLoad) {
    Preferences::SetText(ChoiceKey, CurrentUid());
    Preferences::Flush();
    const auto request = Game::ServiceProvider->RequestPromise(UpdateLinkOperation(true), !isForLoad);
    request.WithoutValue().Catch([](const Failure& why) {
        if (IsRefusal(why)) ForgetChoice(); // or no start would ever get past it
    });
    const auto answer = co_await request;
    if (SaveChoice::IsGameRead()) {
        if (isForLoad) co_return false;
        co_await Game::GameLoadingPromise; // the load that runs has the other one
    }
    if (!WasChosen()) co_return false; // something was won here since
    const bool wasMoreHere = SaveChoice::HasDeviceMore();
    const auto saved = co_await Game::ServiceProvider->RequestPromise(
        LocalSaveServerProfileOperation(answer->Profile, answer->Global, false));
    ForgetChoice();
    if (!saved->Error.empty()) {
        LogWarning("The server's progress can't be taken: " + saved->Error);
        NoteDevicesGoesOn(); // it has none
        co_return false;
    }
    if (auto* gateway = MobileServiceProvider::Current(); gateway && wasMoreHere)
        gateway->Journal->LeaveOutChanges();
    co_return true;
}

/// The device that has what was paid for in that game may never come back: one lost answer must not cost it.
static Promise<> LearnFromRefused(Keep<IServiceProvider> gateway) {
    for (int question = 1;; ++question) {
        Failure why;
        try {
            const auto other = co_await gateway->RequestPromise(UpdateLinkOperation(true));
            if (other->Profile) SentPurchases::LearnFromOther(*other->Profile);
            co_return;
        } catch (...) {
            why = Failure::Current();
        }
        LogWarning("The server doesn't hand out the game that was refused: " + why.Text());
        if (question == MostQuestions || IsRefusal(why)) co_return;
        co_await DelayedCall::UnscaledWait(PauseBetween, gateway);
    }
}

Promise<> ServersGame::Refuse() {
    const LockHold untilChosen = Locker::Hold("refuse_save");
    ForgetChoice();
    const Keep<IServiceProvider> gateway = Game::ServiceProvider.Get();
    co_await LearnFromRefused(gateway);
    // What was paid for in that game is known only here then: the next start asks again.
    if (!Preferences::Flush() || !MobileServiceProvider::WaitForDisk())
        co_return LogWarning("The disk doesn't take what the game that was refused has told");
    try {
        co_await gateway->RequestPromise(UpdateLinkOperation(false));
    } catch (...) {
        co_return LogWarning("The server can't be told which game goes on: " + Failure::Current().Text());
    }
    NoteDevicesGoesOn();
}

bool ServersGame::WasChosen() {
    return Preferences::Has(ChoiceKey) && Preferences::GetText(ChoiceKey) == CurrentUid();
}

void ServersGame::ForgetChoice() {
    Preferences::Delete(ChoiceKey);
    Preferences::Flush();
}
