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

/// The player's place in a team.
struct ServerUserCommunity {
    std::optional<int> Id; ///< absent or 0 without a team
    std::optional<std::int64_t> Time;
    MaybeMap<int, std::int64_t> NextRequestTimeItems; ///< when each item may be asked for again
    MaybeList<ServerChatMessageInvite> Invites;
    Maybe<ServerSocketChannel> Channel;
    std::optional<int> EventChestId;
    std::optional<std::string> EventLockChest; ///< the team chest that the player came too late for
    std::optional<int> EventTeamBattleId;

    RECORD(ServerUserCommunity);
};

/// One player. The profile holds all of the record; an answer holds the parts that have changed.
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
    MaybeMap<int, ServerAd> Ads; ///< by advert point
    Maybe<ServerUserAdvertSavedData> AdvertsData;
    MaybeMap<std::string, OrderedMap<std::string, std::string>> AdvertisingPartners;
    RawJson BankPos, RealBankPos, Shop, BankPacks; ///< kept for the server; the game reads its own tables

    Maybe<ServerUserCommunity> Community;
    MaybeList<ServerChatMessageNotice> Notices;
    MaybeMap<std::string, ServerSocketChannel> SocketChannels;
    MaybeList<std::string> FriendsUids;
    SeldomChanged<MaybeMap<std::string, Maybe<ServerUser>>>
        FriendsData; ///< a thousand weigh more than the rest
    std::optional<int> RoyalScore;
    Maybe<ServerLeaguesInfo> Leagues;
    MaybeMap<int, ServerNewEvent> NewEvents;

    /// The level that others see: league points count on after the last level.
    int GetLevelShow() const { return (LevelData ? LevelData->LevelId : 0) + RoyalScore.value_or(0); }

    RECORD(ServerUser);
    static constexpr bool DropsNulls = true;
};

/// A drop: a reward that was granted, as an answer tells of it.
struct ServerDrop {
    std::string Action;
    MaybeList<ItemCount> Items;
    bool IsHidden = false;           ///< not to be presented by itself
    bool NeedAddToUserItems = false; ///< the device has yet to credit it
    std::string Id;                  ///< of one that may be sent again: it is credited once

    RECORD(ServerDrop);
    static constexpr bool DropsNulls = true;
};

/// What the server has for one player beside the answer itself: offers, gifts, messages, a whole profile.
struct ServerServer {
    MaybeMap<int, Json> Offers; ///< each kind of offer reads its own ServerOffer from it
    MaybeList<ServerDrop> Drop;
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> ServerGlobal; ///< belongs to Profile
    MaybeMap<std::string, Json> Look;     ///< as last chosen on any device; see PlayerLook
    MaybeList<OrderedMap<std::string, std::string>> ServerMessages;
    /// Paid on a hosting page and not credited yet, as the page's network tells of them.
    MaybeMap<std::string, Json> Transactions;

    OrderedMap<int, Json>& GetOffers() { return Offers.Make(); }
    /// The first offer of this type with its id; null if there is none.
    std::pair<int, Json>* GetOfferByType(std::string_view type);

    RECORD(ServerServer);
    static constexpr bool DropsNulls = true;
};
