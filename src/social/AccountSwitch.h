#pragma once

#include "engine/core/Maybe.h"
#include "net/records/ServerGlobalData.h"
#include "net/records/ServerUser.h"

#include <string>

/// Replaces the account of this device by another one. Several files change, so the whole new account is
/// first written into one file. If the program ends in between, the next start finds that file and completes
/// the switch.
struct AccountSwitch {
    static constexpr const char* FileName = "account_switch";

    std::string Uid;
    std::string AuthKey;
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> Global;
    /// The uid of the replaced account, if it has no sign-in. Its purchases then move to the new account.
    /// `Apply` sets this member.
    std::string GuestUid = "";
    RECORD(AccountSwitch);

    /// Replaces the account. If the new one is incomplete, or the disk can't store it, throws, and the device
    /// keeps its account. Otherwise the caller must reload the game at once, because it still shows the old
    /// account.
    void Apply();
    /// Completes a switch that the end of the program has interrupted. Must be called before the loading game
    /// creates its service provider. Throws if the profile can't be stored.
    static void CompleteInterrupted();

private:
    void Complete() const;
};
