#pragma once

#include "config/items/Items.h"
#include "net/records/BaseApiResponse.h"
#include "standin/SavedPieces.h"

#include <deque>

/// Thrown by whatever the stand-in server does for a request: the text becomes the answer's error. Nothing is
/// taken back, so check first and change afterwards.
struct StandInRefusal : std::runtime_error {
    using runtime_error::runtime_error;
};

/// What a player has written, as it is kept: no more than so many letters, and no blanks around them.
std::string Trimmed(std::string_view text, std::size_t letters);

/// A player of the stand-in server.
struct StandInAccount {
    std::string Uid, AuthKey;
    int SessionKey = 0;
    std::int64_t RegisterTime = 0, LastSeen = 0;

    // As of the last upload of the journal or of the profile: a few seconds behind the device.
    int Level = 1;
    std::string Name;
    std::optional<int> AvatarId, FrameId;
    ServerUserInfo Figures; ///< its counters only; see PlayerFigures
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> Global;
    /// Muids of the installs that have this very progress, or have yet to take it; "" is a page.
    std::vector<std::string> ProfileHolders;

    SavedPieces Saved; ///< what features keep of this player

    /// The counters, and since when.
    ServerUserInfo Statistics() const;
    /// What other players see.
    ServerUser Card() const;
    /// For pushes to this player alone.
    ServerSocketChannel Channel() const { return {.Name = "ch:" + Uid, .Pool = "user"}; }
    /// Another device has played on. The player has to choose between the two, and until then the saved one
    /// stays. A page takes the newer one by itself.
    bool HasProfileOfAnotherThan(std::string_view muid) const;
    void AddProfileHolder(const std::string& muid);
    int Money(const Items& items) const;
    void Rename(std::string_view name) { Name = Trimmed(name, 20); }
    /// Takes what a player's record tells.
    void Learn(const ServerUser& user);

    RECORD(StandInAccount);
};

/// One install of the game.
struct StandInInstall {
    std::string AuthKey;
    std::string Uid;               ///< of the account that it is bound to
    std::int64_t LastSequence = 0; ///< of its journal: what comes twice counts once

    RECORD(StandInInstall);
};

/// Who the stand-in server knows, and by which keys. Wrong keys are a StandInRefusal.
struct StandInAccounts {
    std::deque<StandInAccount> All;                      ///< grows only, so references stay good
    OrderedMap<std::string, StandInInstall> Installs;    ///< by muid
    OrderedMap<std::string, std::string> SocialAccounts; ///< the uid, by a digest of network and token

    StandInAccount* Find(std::string_view uid);
    StandInAccount& Require(std::string_view uid, std::string_view authKey);
    StandInInstall& RequireInstall(std::string_view muid, std::string_view authKey);
    StandInAccount& Create();
    /// Gives its muid.
    std::string CreateInstall();
    /// Leaves nothing of it but its place.
    void Delete(StandInAccount& account);

    RECORD(StandInAccounts);
};
