/*
 * Keeps the id of the account whose deletion was asked for in the preferences, asks the server
 * whether it still lets the account in, and deletes the local profile.
 */
#include "service/AccountDeletion.h"

#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "net/IServiceProvider.h"
#include "net/QueryErrors.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/records/ServerUser.h"

static constexpr const char* DeletionKey = "deleting_uid";

void AccountDeletion::NoteAsked() {
    Preferences::SetText(DeletionKey, CurrentUid());
    Preferences::Flush();
}

bool AccountDeletion::WasAsked() {
    // A note of another account doesn't count.
    return Preferences::Has(DeletionKey) && Preferences::GetText(DeletionKey) == CurrentUid();
}

Promise<bool> AccountDeletion::HasFailed() {
    try {
        co_await Game::ServiceProvider->RequestPromise(GetServerOperation(false));
        co_return true;
    } catch (...) {
        if (IsRefusal(Failure::Current())) Game::Reload(false, true);
        co_return false;
    }
}

void AccountDeletion::Forget() {
    Preferences::Delete(DeletionKey);
    Preferences::Flush();
}

void AccountDeletion::Complete() {
    // If the local deletion isn't resolved at once, the note stays and nothing is reloaded, so a
    // later call can try again.
    if (!Game::ServiceProvider->RequestPromise(DeleteProfileLocalOperation()).IsResolved()) return;
    Forget();
    Game::Reload(true, true);
}
