#pragma once

#include "config/items/Items.h"
#include "engine/data/Digest.h"
#include "net/records/BaseApiResponse.h"
#include "standin/SavedPieces.h"

#include <deque>

/// Thrown to refuse a player's request. The text becomes the error in the server's answer. Check everything
/// before you change anything, because the exception undoes nothing.
struct StandInRefusal : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Removes the blanks around a player's text, and cuts the text to at most `letters` UTF-16 units.
std::string Trimmed(std::string_view text, std::size_t letters);

/// A player's account on the stand-in server.
struct StandInAccount {
    std::string Uid, AuthKey;
    int SessionKey = 0;
    std::int64_t RegisterTime = 0, LastSeen = 0;

    // The player's progress, look and settings, as the uploaded journals and saved games tell them. The
    // device may be further.
    int Level = 1;
    std::string Name;
    std::optional<int> AvatarId, FrameId;
    Json::Map Switches; ///< the player's on/off settings, such as music, by their keys in UserSettings
    /// The statistics that PlayerStatistics counts. The record's other members are unused.
    ServerUserInfo Figures;
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> Global;
    /// By an install's muid: the server already has the install's journal records up to this number, and
    /// skips them. The keys also tell which installs have played this account.
    OrderedMap<std::string, std::int64_t> LastSequences;
    /// True if the player has signed in with a social account, or plays on a social network's page. Such a
    /// player can reach this account from other devices, too.
    bool HasSignIn = false;

    SavedPieces Saved; ///< more records about this player, such as those of tasks and offers

    /// The secret first part of the names of this player's push channels.
    std::string ChannelKey = NewSecret();
    bool IsTouched = false; ///< the account may have changed, so the next `Save` writes it

    /// The player's statistics, with the time of registration.
    ServerUserInfo Statistics() const;
    /// Describes the player, such as by name and level. To show the player to others, use
    /// StandInServer::CardOf: it also checks whether the picture's frame has expired.
    ServerUser Card() const;
    /// A push channel for this player alone. Whoever knows a channel's name can listen to it, so the name
    /// begins with a secret.
    ServerSocketChannel Channel(const std::string& pool = "user", const std::string& topic = "") const {
        return {.Name = ChannelKey + ":" + pool + topic, .Pool = pool};
    }
    /// True if `saves`, the upload ids of a device's game, lack the newest id of the server's game. Then the
    /// device's game must not replace the server's.
    bool HasNewerProfileThan(const std::vector<std::string>& saves) const;
    /// Gives the server's saved game a new upload id, as if another device had uploaded it.
    void AddSaveId();
    /// The level in the server's saved game, or 0 without one. `Level` may be higher.
    int SavedLevel() const { return Profile && Profile->LevelData ? Profile->LevelData->LevelId : 0; }
    int Money(const Items& items) const;
    /// Sets the player's name, and shortens a long one. Does nothing for a blank name.
    void Rename(std::string_view name);
    /// Reads the level from a record that a device has sent. Name, picture and frame are only read if the
    /// server doesn't know them yet, because a device may send old ones.
    void Learn(const ServerUser& user);
    /// Writes the player's name, picture, frame and on/off settings into the server's saved game.
    void SaveLook();

    RECORD(StandInAccount);
};

/// An install of the game on a device.
struct StandInInstall {
    std::string AuthKey;
    std::string Uid; ///< the account that is played on this install

    RECORD(StandInInstall);
};

/// The accounts of the stand-in server, and the keys that open them. Mostly, a wrong key is refused with a
/// StandInRefusal; see `IsOwnGame` for the exception.
///
/// The key of a new account is made from the uid and a secret, which is stored outside the server's folder.
/// So a player whose account was lost with the server's files is still let in, and gets an empty account with
/// the same uid.
struct StandInAccounts {
    /// Once there are so many accounts, a new player's account replaces a dispensable one, such as one
    /// without progress. If there is none, the new player is refused. There is no such limit while
    /// `IsOwnGame` is true.
    static constexpr std::size_t MostPlayers = 200;

    /// Never gets shorter after loading, so references to accounts stay valid.
    std::deque<StandInAccount> All;
    OrderedMap<std::string, StandInInstall> Installs; ///< by muid, the install's id
    /// Uids of linked accounts, by a digest of social network and token.
    OrderedMap<std::string, std::string> SocialAccounts;
    std::vector<std::string> Deleted; ///< uids of deleted accounts, whose keys aren't valid any more
    /// The last uid that the server has chosen for a new player. Uids up to this one aren't chosen again,
    /// because their players may come back.
    std::int64_t NewestUid = 0;

    std::string Secret = NewSecret();
    /// True while the server answers the game in this process. The server then lets in installs with a wrong
    /// key, too.
    bool IsOwnGame = false;

    /// Finds an account to change it: the next `Save` writes it. Null if no account has this uid.
    StandInAccount* Find(std::string_view uid);
    const StandInAccount* Find(std::string_view uid) const;
    /// Finds the account that a request is for, or creates it if it was lost. Throws a StandInRefusal if the
    /// key isn't accepted. `muid` is empty for a browser page.
    StandInAccount& Require(const std::string& uid, const std::string& authKey, std::string_view muid);
    /// Creates an account with the wanted uid, or with a new one if the wanted uid can't be used.
    StandInAccount& Create(const std::string& wantedUid = "");
    /// Empties an account and makes its uid invalid. A later new player gets its element of `All`.
    void Delete(StandInAccount& account);

    /// Calculates the key of an install. The key isn't saved until `Bind` gives the install an account.
    std::string KeyOfInstall(const std::string& muid) const { return Seal(Secret, "muid " + muid); }
    void RequireInstall(const std::string& muid, const std::string& authKey) const;
    void Bind(const std::string& muid, const std::string& authKey, const std::string& uid);
    /// The account that a social account is linked to. Null if there is none, or if it doesn't exist any
    /// more.
    StandInAccount* Linked(const std::string& network, const std::string& token);
    void Link(const std::string& network, const std::string& token, const std::string& uid);

    RECORD(StandInAccounts);

private:
    std::string KeyOf(const std::string& uid) const { return Seal(Secret, "uid " + uid); }
    bool MayBeNew(std::string_view uid) const;
    bool Knows(std::string_view uid) const { return Find(uid); }
    StandInAccount& FreePlace();
};
