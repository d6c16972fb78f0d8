#pragma once

#include "engine/core/Maybe.h"
#include "net/records/ServerGlobalData.h"
#include "net/records/ServerUser.h"

#include <string>

/// Makes another account this device's own. That takes several files, so the whole of the new account is
/// first written into one; whatever then ends the game, the next start finds it and completes the switch. The
/// device has the old account or the new one, never parts of both.
struct AccountSwitch {
    static constexpr const char* FileName = "account_switch";

    std::string Uid;
    std::string AuthKey;
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> Global;
    /// Whose game gives way for good: nobody comes back to one without a sign-in, so what was bought in it
    /// comes along. Apply finds out.
    std::string GuestUid = "";
    RECORD(AccountSwitch);

    /// Throws, with nothing changed, for an account that isn't whole or can't be stored. The running game
    /// still shows the old one: it must load anew at once.
    void Apply();
    /// For the start: before its gateway is made. Throws while the profile can't be stored.
    static void CompleteInterrupted();

private:
    void Complete() const;
};
