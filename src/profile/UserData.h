#pragma once

#include "core/GameEvents.h"
#include "core/Service.h"
#include "core/UpCall.h"

#include <string>
#include <vector>

class StaticProfileItem;
class UserAds;
class UserAdvertSavedData;
class UserBank;
class UserBankPacks;
class UserBonusChestData;
class UserCardCollections;
class UserCollections;
class UserCommunity;
class UserEvents;
class UserFriends;
class UserGameTasks;
class UserGoldenName;
class UserInfoStats;
class UserItems;
class UserLevelData;
class UserLivesInfo;
class UserLocations;
class UserMarathonChests;
class UserNewEvents;
class UserOffers;
class UserRegisterData;
class UserSettings;
class UserShop;
class UserSocketChannels;
class UserSockets;
class UserState;
class UserTimeRewards;
class UserWheel;
class UserWinBonusData;
class UserWindows;
struct ServerDrop;
struct ServerUser;
struct ServerUserInfo;
struct UserNameOperation;

/// A player: the current one (`Game::User`), or another one, such as a team mate. Only the current player has
/// items, settings and other private parts.
class UserData : public Counted {
public:
    static constexpr const char* DEFAULT_UID = "-1";
    static constexpr const char* REMOVE_PROFILE_LOCK = "RemoveProfile";

    /// Creates the current player, with the account that is stored on this device.
    UserData();
    explicit UserData(std::string uid);
    ~UserData() override;
    /// Creates a player from a server's record. Null if the record has no "info". If the record is about the
    /// current player, returns `Game::User` unchanged.
    static Keep<UserData> FromServerUser(const ServerUser* record);
    /// Makes a record of this player's name, avatar, level and team.
    ServerUser ToServerUser() const;

    /// Creates the player's parts, such as `LevelData`. From now on, answers and pushes update this player.
    void Init();
    void Update(const ServerUser* record, bool byServer);
    /// Called at the end of the game's load. Resolves `Inited`, and applies the news that `WaitingNews` has
    /// saved.
    void OnLoad();
    /// Ends this player's parts, such as `Community`. If `forceCurrent` is false, the current player is left
    /// alone. Other players are left alone while `GlobalUsers` lists them.
    void Free(bool forceCurrent);
    void Dispose() { Free(true); }

    const Promise<> Inited = Promise<>::Pending(); ///< resolved by `OnLoad`
    Event<> Updated;
    void InvokeUpdateUser() const { Updated.Raise(); }

    // --- Parts of every player ---

    Service<UserRegisterData> RegisterData;
    Service<UserLevelData> LevelData;
    Service<UserCommunity> Community;
    Service<UserGoldenName> GoldenName;
    Service<UserInfoStats> InfoStats;

    // --- Parts that only the current player has; for others they test false ---

    Service<UserItems> Items;
    Service<UserSettings> Settings;
    Service<UserLivesInfo> Lives;
    Service<UserLocations> Locations;
    Service<UserWinBonusData> MouseBonus;
    Service<UserState> StateData;
    Service<UserWindows> Windows;
    Service<UserShop> Shop;
    Service<UserBank> Bank;
    Service<UserBankPacks> BankPacks;
    Service<UserOffers> Offers;
    Service<UserAds> Ads;
    Service<UserAdvertSavedData> AdvertData;
    Service<UserCollections> Collections;
    Service<UserCardCollections> CardCollections;
    Service<UserWheel> Wheel;
    Service<UserMarathonChests> MarathonChests;
    Service<UserBonusChestData> BonusChest;
    Service<UserTimeRewards> TimeRewards;
    Service<UserGameTasks> Tasks;
    Service<UserEvents> Events;
    Service<UserNewEvents> NewEvents;
    Service<UserFriends> Friends;
    Service<UserSocketChannels> Channels;
    Service<UserSockets> Sockets;

    // --- Who the player is ---

    const std::string& Uid() const;
    bool IsDefaultUid() const { return Uid() == DEFAULT_UID; }
    bool IsCurrent() const { return _isOwn; }
    /// The number of the level that the player plays next. Levels of a league don't count.
    int Level() const;
    int LeagueScores() const;
    std::int64_t LastWasOnline() const;
    /// The number of the current player's group. Each group of players may have its own prices, levels and
    /// other settings.
    static int Group();

    /// The first name, or a default name such as "Player_123" if the player has none.
    std::string FirstName() const { return IsDefaultName() ? DefaultFreeName() : _firstName; }
    void SetFirstName(std::string name) { _firstName = std::move(name); }
    std::string DefaultFreeName() const;
    bool IsDefaultName() const { return _firstName.empty(); }
    std::string Name() const { return FirstName(); }
    std::string FullName() const { return LastName.empty() ? FirstName() : FirstName() + " " + LastName; }

    std::string LastName;
    Service<StaticProfileItem> Avatar;
    Service<StaticProfileItem> AvatarFrame;
    /// Removes the avatar or its frame if it isn't available to the player any more.
    void CheckAvatar();

    bool WasRegisterFromServer = false;
    std::int64_t RegisterTime = 0;
    int RoyalScores = 0;
    bool IsTester = false;
    void SetTester(bool isTester);
    /// True if this player's crash reports may be sent to the server.
    bool CrashLog = true;

    // --- What the current player tells the server ---

    void SaveUserNameAndAvatar() const;
    Promise<> SaveUserNameAndAvatarRequest(bool needUpdateFromResponse) const;
    Promise<> SaveUserAvatarRequest() const;
    void SaveLocale() const;
    /// Adds the player's language and time zone to the request.
    static UserNameOperation WithLocale(UserNameOperation operation);
    /// Saves the avatar and its frame on the device, and sends them to the server. Null means none.
    void SetAvatar(const StaticProfileItem* avatar, const StaticProfileItem* frame) const;

    /// Deletes the account on the server and then on the device, if `confirmString` is the word that the
    /// player must type. Afterwards the game loads with a new player.
    Promise<> RemoveProfile(std::string confirmString) const;
    static bool ValidateConfirmString(const std::string& confirm);

    /// Credits these rewards, and lets them fly to the HUD unless they are hidden. Rewards that come while
    /// the game loads are credited later.
    void OnServerDrop(const std::vector<ServerDrop>& drops);

    /// Sets whether the game asks for a review after the next level, if the player wins it. The server
    /// decides this.
    static inline ScreenCall<void(bool show)> ShowRateUsOnNextWin;

private:
    void MakeOwnParts();
    void RemoveSubscribeOnReload(const GameEvents::DeleteDataOnGameReload&);
    void UpdateInfo(const ServerUserInfo& info);
    void UpdateBelongings(const ServerUser& record, bool byServer);
    void UpdateProgress(const ServerUser& record, bool byServer);
    void UpdateAvatar(const ServerUserInfo& info);

    const bool _isOwn;
    bool _isDisposed = false;
    std::string _firstName;
    std::int64_t _lastWasOnline = 0;
    Subscription _answers;
};
