#pragma once

#include "core/CurrentPlayer.h"
#include "engine/data/SeldomChanged.h"
#include "net/records/ServerAdverts.h"
#include "net/records/ServerChat.h"
#include "net/records/ServerItems.h"
#include "net/records/ServerLevelData.h"
#include "net/records/ServerLiveInfo.h"
#include "net/records/ServerSocketChannel.h"
#include "net/records/ServerUserParts.h"

struct ServerGlobalData;
struct ServerServer;

/// The player's membership in a team.
struct ServerUserCommunity {
    std::optional<int> Id; ///< 0 means that the player has no team
    std::optional<std::int64_t> Time;
    MaybeMap<int, std::int64_t> NextRequestTimeItems; ///< when each item may be asked for again
    MaybeList<ServerChatMessageInvite> Invites;
    Maybe<ServerSocketChannel> Channel;
    std::optional<int> EventChestId;
    /// Set to "run:team" when the player opens a chest. The player then can't open other teams' chests in
    /// this run of the event.
    std::optional<std::string> EventLockChest;
    std::optional<int> EventTeamBattleId;

    RECORD(ServerUserCommunity);
};

/// The data of one player, such as in the saved game. An answer usually has only the parts that have changed.
struct ServerUser {
    Maybe<ServerUserInfo> Info;
    std::int64_t RegisterTime = 0;
    std::int64_t LastActionTime = 0;
    std::optional<bool> CrashLog, Tester, ShowRateUsOnNextWin;
    MaybeMap<std::string, Json> Settings;
    MaybeMap<std::string, std::pair<int, bool>> OppenedWindows;
    Maybe<ServerServer> RemoteData;

    Maybe<ServerItems> Items;
    Maybe<ServerLiveInfo> LiveInfo;
    Maybe<ServerLevelData> LevelData;
    Maybe<ServerWinBonus> WinBonus;
    Maybe<ServerUserState> StateData;
    Maybe<ServerLocations> Locations;
    Maybe<ServerUserCardCollections> CardCollections;
    Maybe<ServerMarathon> Marathon;
    Maybe<ServerTimeRewards> TimeRewards;
    MaybeList<ServerReturnReward> ReturnReward;

    Maybe<ServerUserBank> Bank;
    MaybeMap<int, ServerAd> Ads; ///< by the number of the advert point
    Maybe<ServerUserAdvertSavedData> AdvertsData;
    MaybeMap<std::string, OrderedMap<std::string, std::string>> AdvertisingPartners;
    RawJson BankPos, RealBankPos, Shop, BankPacks; ///< kept for the server; the game reads its own tables

    Maybe<ServerUserCommunity> Community;
    MaybeList<ServerChatMessageNotice> Notices;
    MaybeMap<std::string, ServerSocketChannel> SocketChannels;
    MaybeList<std::string> FriendsUids;
    SeldomChanged<MaybeMap<std::string, Maybe<ServerUser>>>
        FriendsData; ///< may be larger than the rest of the record
    std::optional<int> RoyalScore;
    Maybe<ServerLeaguesInfo> Leagues;
    MaybeMap<int, ServerNewEvent> NewEvents;

    /// The player's level plus the points won in leagues.
    int GetLevelShow() const { return (LevelData ? LevelData->LevelId : 0) + RoyalScore.value_or(0); }

    RECORD(ServerUser);
    static constexpr bool DropsNulls = true;
};

/// A reward ("drop") that an answer tells of.
struct ServerDrop {
    std::string Action;
    MaybeList<ItemCount> Items;
    bool IsHidden = false; ///< the items don't fly to the HUD when the device adds them
    bool NeedAddToUserItems = false;
    std::string Id; ///< if set, the reward is given only once, even if the server sends it again

    RECORD(ServerDrop);
    static constexpr bool DropsNulls = true;
};

/// News for one player, such as offers, gifts or a whole saved game.
struct ServerServer {
    MaybeMap<int, Json> Offers; ///< each kind of offer reads its own record from this JSON
    MaybeList<ServerDrop> Drop;
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> ServerGlobal; ///< the second part of a saved game; `Profile` is the first
    /// The player's name, picture and on/off settings as the server knows them: see PlayerLook.
    MaybeMap<std::string, Json> Look;
    MaybeList<OrderedMap<std::string, std::string>> ServerMessages;
    /// Payments on the web page in which the game runs. The server may report a payment again after the
    /// player has got the goods.
    MaybeMap<std::string, Json> Transactions;

    OrderedMap<int, Json>& GetOffers() { return Offers.Make(); }
    /// The first offer of this type with its id; null if there is none.
    std::pair<int, Json>* GetOfferByType(std::string_view type);

    RECORD(ServerServer);
    static constexpr bool DropsNulls = true;
};
