#pragma once

#include "net/records/BaseResponse.h"
#include "net/records/ServerGlobalData.h"
#include "net/records/ServerUser.h"

/// Says what the unfinished purchases of one product are for.
struct MetaPaymentWrapper {
    Json MetaPayment;
    /// Other unfinished purchases of the same product.
    std::vector<Json> Earlier;

    /// Removes `MetaPayment`. The last purchase in `Earlier` takes its place.
    void ForgetNewest();
    /// Converts records of older versions, which saved `Earlier` inside `MetaPayment`, and also kept
    /// purchases that were over.
    void AfterRead();
    RECORD(MetaPaymentWrapper);
};

struct ServerAdmin {
    std::optional<bool> LevelResult; ///< true wins the running level; false uses up its moves

    RECORD(ServerAdmin);
};

struct ServerLastJackpotWinner {
    static constexpr const char* SETTINGS_KEY = "jackpotWinner";

    std::int64_t WinTime = 0;
    std::string NickName;
    std::string Avatar;

    RECORD(ServerLastJackpotWinner);
};

/// The usual answer to an operation. The whole saved game has the same form.
struct BaseApiResponse : BaseResponse {
    static constexpr int TRY_CHANGE_STATE_MAX_LOOPS = 20;

    Maybe<ServerUser> User;
    MaybeMap<std::string, ServerUser> Users;
    Maybe<ServerGlobalData> Global;
    MaybeMap<std::string, ServerServer> Server; ///< news for each player, by uid
    MaybeList<ServerDrop> Drop;
    MaybeList<ItemCount> Payment;
    /// Unfinished purchases, by the store's product id.
    MaybeMap<std::string, MetaPaymentWrapper> MetaPayments;
    std::vector<BaseApiResponse> Responses; ///< the answers of a batch, in the order of its requests

    std::optional<bool> isSync, Tester, ResetMoves, DebugConsole, GDPR;
    MaybeMap<std::string, Json> Events; ///< events to pass on to the analytics partners
    std::string Message, MessageKey;
    Maybe<UserServerAdvert> ServerAdvert;
    Maybe<ServerAdmin> Admin;
    /// Describes earlier saved games that the server offers to the player. The keys are networks for
    /// LinkToSNOperation.
    MaybeMap<std::string, Json> Profiles;
    std::optional<int> NeedGroup;
    std::string NextUserState;
    Maybe<ServerLastJackpotWinner> LastJackpotWinner;

    bool IsSyncProfile() const { return isSync.value_or(false); }

    // --- Parts of the record; one that is missing is made first ---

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
    /// The server's news for this player, such as offers. Old saved games have them in `Server`, from where
    /// they are copied.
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

    // --- Look-ups, which make no missing part ---

    ServerServer* GetServerForUserOrDefault() { return Server.Find(CurrentUid()); }
    const ServerServer* GetServerForUserOrDefault() const { return Server.Find(CurrentUid()); }
    /// The value of one of the player's settings; a JSON null if there is none.
    const Json& Setting(std::string_view key) const;

    // --- The items in the answer's rewards (`Drop`) ---

    std::vector<ItemCount> GetDrop() const;
    std::vector<ItemCount> GetAddedDrop() const;
    std::vector<ItemCount> GetOnlyShowDrop(bool checkNeedAddToUserItems = false) const;
    std::vector<ItemCount> GetDropByAction(std::string_view action) const;
    /// Opens the boxes of cards among the server's gifts.
    void FixServerDrop();

    /// Changes the player's state by the rules in the table of states, until no rule applies. True if the
    /// state has changed, or if the rules lead in a circle.
    bool TryChangeState();

    RECORD(BaseApiResponse);
};
