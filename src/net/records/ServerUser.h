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
    std::optional<int> Id; ///< absent or 0 without a team
    std::optional<std::int64_t> Time;
    MaybeMap<int, std::int64_t> NextRequestTimeItems; ///< when each item may be asked for again
    MaybeList<ServerChatMessageInvite> Invites;
    Maybe<ServerSocketChannel> Channel;
    std::optional<int> EventChestId;
    /// Set to "event:team" when the player opens a chest. After that, the player can't open other teams'
    /// chests in this event.
    std::optional<std::string> EventLockChest;
    std::optional<int> EventTeamBattleId;

    RECORD(ServerUserCommunity);
};

/// The data of one player. A saved game has all of the record, an answer mostly only the parts that have
/// changed.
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

    /// The level that other players see. The player's points from the league are added to it.
    int GetLevelShow() const { return (LevelData ? LevelData->LevelId : 0) + RoyalScore.value_or(0); }

    RECORD(ServerUser);
    static constexpr bool DropsNulls = true;
};

/// A reward ("drop") that an answer tells of.
struct ServerDrop {
    std::string Action;
    MaybeList<ItemCount> Items;
    bool IsHidden = false;           ///< the items don't fly to the HUD when the device adds them
    bool NeedAddToUserItems = false; ///< the device has yet to add the items
    std::string Id;                  ///< set if the server may send the reward again: it is given only once

    RECORD(ServerDrop);
    static constexpr bool DropsNulls = true;
};

/// What the server sends to one player beside the answer itself, such as offers, gifts or a whole saved game.
struct ServerServer {
    MaybeMap<int, Json> Offers; ///< each kind of offer reads its own record from this JSON
    MaybeList<ServerDrop> Drop;
    Maybe<ServerUser> Profile;
    Maybe<ServerGlobalData> ServerGlobal; ///< the second part of the saved game in `Profile`
    /// Name, picture and switches as the player has last chosen them, on any device: see PlayerLook.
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
