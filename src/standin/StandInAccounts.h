#pragma once

#include "config/items/Items.h"
#include "engine/data/Digest.h"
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
    Json::Map Switches;     ///< those of UserSettings that the player has used
    ServerUserInfo Figures; ///< its counters only; see PlayerStatistics
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> Global;
    /// How far the journal of each install was heard, by muid: what comes twice counts once. All that have
    /// played it are here.
    OrderedMap<std::string, std::int64_t> LastSequences;
    /// Its player can come back to it from any device: by signing in, or in the page that knows them. To a
    /// guest's only the devices lead that have it.
    bool HasSignIn = false;

    SavedPieces Saved; ///< what features keep of this player

    std::string ChannelKey = NewSecret(); ///< told to this player alone
    bool IsTouched = false;               ///< and has to be saved

    /// The counters, and since when.
    ServerUserInfo Statistics() const;
    /// What other players see.
    ServerUser Card() const;
    /// For pushes to this player alone. A subscription bears no keys, so nobody else may know or guess its
    /// name.
    ServerSocketChannel Channel(const std::string& pool = "user", const std::string& topic = "") const {
        return {.Name = ChannelKey + ":" + pool + topic, .Pool = pool};
    }
    /// A game that has grown from these uploads lacks what the saved one has: it can't take its place.
    bool HasNewerProfileThan(const std::vector<std::string>& saves) const;
    /// The saved profile was changed without an upload. The player's devices take it for another game.
    void AddSaveId();
    /// The game of the saved profile, which is a little behind Level.
    int SavedLevel() const { return Profile && Profile->LevelData ? Profile->LevelData->LevelId : 0; }
    int Money(const Items& items) const;
    /// Spaces around it stay.
    void Rename(std::string_view name);
    /// Takes what a player's record tells. A device may have a former name or picture: once one is known,
    /// only the journal changes it.
    void Learn(const ServerUser& user);
    /// Writes name, picture and switches into the saved profile.
    void SaveLook();

    RECORD(StandInAccount);
};

/// One install of the game.
struct StandInInstall {
    std::string AuthKey;
    std::string Uid; ///< of the account that it is bound to

    RECORD(StandInInstall);
};

/// Who the stand-in server knows, and by which keys. Wrong keys are a StandInRefusal. The keys are sealed
/// with a secret that is kept apart: whoever brings one is let in even if what was saved is lost, with
/// nothing but the uid.
struct StandInAccounts {
    /// Strangers can't make more. When all places are taken, those go whose game nobody plays.
    static constexpr std::size_t MostPlayers = 200;

    std::deque<StandInAccount> All;                      ///< grows only, so references stay good
    OrderedMap<std::string, StandInInstall> Installs;    ///< by muid
    OrderedMap<std::string, std::string> SocialAccounts; ///< the uid, by a digest of network and token
    std::vector<std::string> Deleted;                    ///< uids; their keys open nothing any more
    /// The last newcomer's. It isn't given again, as whoever had to go may come back.
    std::int64_t NewestUid = 0;

    std::string Secret = NewSecret();
    /// The request that is being answered comes from the game in this process. Its player is let in with
    /// whatever keys.
    bool IsOwnGame = false;

    /// Null if there is none. What is found this way is saved after the request.
    StandInAccount* Find(std::string_view uid);
    const StandInAccount* Find(std::string_view uid) const;
    /// A page's player has no muid.
    StandInAccount& Require(const std::string& uid, const std::string& authKey, std::string_view muid);
    /// With the wanted uid, or a new one if anybody has or had that here.
    StandInAccount& Create(const std::string& wantedUid = "");
    /// Leaves nothing of it but its place.
    void Delete(StandInAccount& account);

    /// Nothing is kept of an install until it is bound to an account.
    std::string KeyOfInstall(const std::string& muid) const { return Seal(Secret, "muid " + muid); }
    void RequireInstall(const std::string& muid, const std::string& authKey) const;
    void Bind(const std::string& muid, const std::string& authKey, const std::string& uid);
    /// Null when nobody is linked, or no longer.
    StandInAccount* Linked(const std::string& network, const std::string& token);
    void Link(const std::string& network, const std::string& token, const std::string& uid);

    RECORD(StandInAccounts);

private:
    std::string KeyOf(const std::string& uid) const { return Seal(Secret, "uid " + uid); }
    bool MayBeNew(std::string_view uid) const;
    bool Knows(std::string_view uid) const { return Find(uid); }
    StandInAccount& FreePlace();
};
