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

/// One player: the one who plays here (Game::User), or anybody whom a team, a rating or a race shows. It is
/// filled from the records that ServerDataUpdater hands out, and from nothing else. Other players live as
/// long as whoever lists them keeps them.
class UserData : public Counted {
public:
    static constexpr const char* DEFAULT_UID = "-1";
    static constexpr const char* REMOVE_PROFILE_LOCK = "RemoveProfile";

    /// The player of this device, with the account that is stored on it.
    UserData();
    explicit UserData(std::string uid);
    ~UserData() override;
    /// Null for a record without "info". The current player's own uid gives the current player, untouched.
    static Keep<UserData> FromServerUser(const ServerUser* record);
    /// As others see this player.
    ServerUser ToServerUser() const;

    /// Makes the parts, and listens to answers from now on.
    void Init();
    void Update(const ServerUser* record, bool byServer);
    /// Loading is complete.
    void OnLoad();
    /// Leaves the current player alone unless forced, and whomever GlobalUsers still holds.
    void Free(bool forceCurrent);
    void Dispose() { Free(true); }

    const Promise<> Inited = Promise<>::Pending(); ///< resolved by OnLoad
    Event<> Updated;
    void InvokeUpdateUser() const { Updated.Raise(); }

    // --- Parts of every player ---

    Service<UserRegisterData> RegisterData;
    Service<UserLevelData> LevelData;
    Service<UserCommunity> Community;
    Service<UserGoldenName> GoldenName;
    Service<UserInfoStats> InfoStats;

    // --- Parts of the current player only; they test false for others ---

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

    // --- Who it is ---

    const std::string& Uid() const;
    bool IsDefaultUid() const { return Uid() == DEFAULT_UID; }
    bool IsCurrent() const { return _isOwn; }
    /// The next level to play.
    int Level() const;
    int LeagueScores() const;
    std::int64_t LastWasOnline() const;
    /// The player group of the present configuration.
    static int Group();

    /// Never empty: who has none is "Player_" and the uid.
    std::string FirstName() const { return IsDefaultName() ? DefaultFreeName() : _firstName; }
    void SetFirstName(std::string name) { _firstName = std::move(name); }
    std::string DefaultFreeName() const;
    bool IsDefaultName() const { return _firstName.empty(); }
    std::string Name() const { return FirstName(); }
    std::string FullName() const { return LastName.empty() ? FirstName() : FirstName() + " " + LastName; }

    std::string LastName;
    Service<StaticProfileItem> Avatar;
    Service<StaticProfileItem> AvatarFrame;
    /// Takes off what the player may no longer wear.
    void CheckAvatar();

    bool WasRegisterFromServer = false;
    std::int64_t RegisterTime = 0;
    int RoyalScores = 0;
    bool IsTester = false;
    void SetTester(bool isTester);
    /// Whether this player's crashes are reported.
    bool CrashLog = true;

    // --- What the current player tells the server ---

    void SaveUserNameAndAvatar() const;
    Promise<> SaveUserNameAndAvatarRequest(bool needUpdateFromResponse) const;
    Promise<> SaveUserAvatarRequest() const;
    void SaveLocale() const;
    /// Adds the language and the time zone.
    static UserNameOperation WithLocale(UserNameOperation operation);
    /// Null is none.
    void SetAvatar(const StaticProfileItem* avatar, const StaticProfileItem* frame) const;

    /// Deletes the account here and on the server, if the player typed the right word, and starts anew.
    Promise<> RemoveProfile(std::string confirmString) const;
    static bool ValidateConfirmString(const std::string& confirm);

    /// Gifts of the server go into the saved profile; those that aren't hidden fly to the HUD. They wait
    /// until the game has loaded.
    void OnServerDrop(const std::vector<ServerDrop>& drops);

    /// The server wants the player asked for a review after the next win, or no longer.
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
