#pragma once

#include "net/records/BaseResponse.h"
#include "net/records/ServerGlobalData.h"
#include "net/records/ServerUser.h"

/// What a purchase in progress is for. The offers know its kinds; here it is passed on unread.
struct MetaPaymentWrapper {
    Json MetaPayment;
    /// Of the same product: a hosting page may yet report them as paid. The newest is the last.
    std::vector<Json> Earlier;

    /// It is over, and the one before it counts again.
    void ForgetNewest();
    /// Former builds have saved the earlier ones inside the newest, and kept what was over.
    void AfterRead();
    RECORD(MetaPaymentWrapper);
};

struct ServerAdmin {
    std::optional<bool> LevelResult; ///< ends the running level as won or lost

    RECORD(ServerAdmin);
};

struct ServerLastJackpotWinner {
    static constexpr const char* SETTINGS_KEY = "jackpotWinner";

    std::int64_t WinTime = 0;
    std::string NickName;
    std::string Avatar;

    RECORD(ServerLastJackpotWinner);
};

/// The answer to every action, and the root of the saved profile: both have the same form, so an answer made
/// on the device is a copy of those parts of the profile that have changed.
struct BaseApiResponse : BaseResponse {
    static constexpr int TRY_CHANGE_STATE_MAX_LOOPS = 20;

    Maybe<ServerUser> User;
    MaybeMap<std::string, ServerUser> Users;
    Maybe<ServerGlobalData> Global;
    MaybeMap<std::string, ServerServer> Server; ///< by uid
    MaybeList<ServerDrop> Drop;
    MaybeList<ItemCount> Payment;
    MaybeMap<std::string, MetaPaymentWrapper> MetaPayments; ///< by the store's product id
    std::vector<BaseApiResponse> Responses;                 ///< of a batch, in the order of its requests

    std::optional<bool> isSync, Tester, ResetMoves, DebugConsole, GDPR;
    MaybeMap<std::string, Json> Events; ///< for the analytics partners
    std::string Message, MessageKey;
    Maybe<UserServerAdvert> ServerAdvert;
    Maybe<ServerAdmin> Admin;
    MaybeMap<std::string, Json> Profiles; ///< social profiles, each as the answer about a social user
    std::optional<int> NeedGroup;
    std::string NextUserState;
    Maybe<ServerLastJackpotWinner> LastJackpotWinner;

    bool IsSyncProfile() const { return isSync.value_or(false); }

    // --- Parts, made when they are missing ---

    ServerUser& GetUser() { return User.Make(); }
    ServerItems& GetItems() { return GetUser().Items.Make(); }
    ServerUserInfo& GetInfo() { return GetUser().Info.Make(); }
    ServerUserBank& GetUserBank() { return GetUser().Bank.Make(); }
    ServerUserAdvertSavedData& GetUserAdvertsData() { return GetUser().AdvertsData.Make(); }
    OrderedMap<std::string, Json>& GetSettings() { return GetUser().Settings.Make(); }
    ServerTimeRewards& GetTimeRewards() { return GetUser().TimeRewards.Make(); }
    ServerLevelData& GetLevelData() { return GetUser().LevelData.Make(); }
    ServerLiveInfo& GetLivesInfo() { return GetUser().LiveInfo.Make(); }
    ServerWinBonus& GetWinBonus() { return GetUser().WinBonus.Make(); }
    ServerLocations& GetLocations() { return GetUser().Locations.Make(); }
    ServerUserCommunity& GetUserCommunity() { return GetUser().Community.Make(); }
    ServerMarathon& GetMarathon() { return GetUser().Marathon.Make(); }
    ServerUserState& GetUserStateData() { return GetUser().StateData.Make(); }
    ServerUserCardCollections& GetUserCardCollections() { return GetUser().CardCollections.Make(); }
    OrderedMap<std::string, std::pair<int, bool>>& GetUserWindows() {
        return GetUser().OppenedWindows.Make();
    }
    /// Old profiles kept it beside the player's record.
    ServerServer& GetRemote();

    ServerGlobalData& GetGlobal() { return Global.Make(); }
    ServerCommunity& GetCommunity() { return GetGlobal().Community.Make(); }
    ServerCommunityEvents& GetCommunityEvents() { return GetCommunity().Events.Make(); }
    ServerRating& GetRating() { return GetGlobal().Rating.Make(); }
    ServerLeagues& GetLeagues() { return GetGlobal().Leagues.Make(); }
    ServerCups& GetCups() { return GetGlobal().Cups.Make(); }
    ServerRaces& GetRaces() { return GetGlobal().Races.Make(); }
    ServerPasses& GetPasses() { return GetGlobal().BattlePasses.Make(); }
    ServerContests& GetContests() { return GetGlobal().Contests.Make(); }
    ServerHunger& GetHunger() { return GetGlobal().Hunger.Make(); }
    ServerTemples& GetTemples() { return GetGlobal().Temples.Make(); }

    ServerServer& GetServerForUser() { return Server[CurrentUid()]; }
    std::vector<ServerDrop>& GetServerDrop() { return GetServerForUser().Drop.Make(); }

    // --- Look-ups that make nothing ---

    ServerServer* GetServerForUserOrDefault() { return Server.Find(CurrentUid()); }
    const ServerServer* GetServerForUserOrDefault() const { return Server.Find(CurrentUid()); }
    /// Null for one that the player's settings don't have.
    const Json& Setting(std::string_view key) const;

    // --- The items of the answer's drops ---

    std::vector<ItemCount> GetDrop() const;
    std::vector<ItemCount> GetAddedDrop() const;
    std::vector<ItemCount> GetOnlyShowDrop(bool checkNeedAddToUserItems = false) const;
    std::vector<ItemCount> GetDropByAction(std::string_view action) const;
    /// Opens the boxes of cards among the server's gifts.
    void FixServerDrop();

    /// Moves the player through the table of states as far as its rules lead.
    bool TryChangeState();

    RECORD(BaseApiResponse);
};
