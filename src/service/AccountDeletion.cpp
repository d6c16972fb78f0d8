#include "service/AccountDeletion.h"

#include "core/Game.h"
#include "net/operations/LocalSaveOperations.h"
#include "service/IServiceProvider.h"

void ForgetDeletedAccount() {
    if (Game::ServiceProvider->RequestPromise(DeleteProfileLocalOperation()).IsResolved())
        Game::Reload(true, true);
}
