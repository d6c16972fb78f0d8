#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "social/adapters/SocialActions.h"
#include "social/adapters/SocialProfile.h"

#include <optional>

struct SocialAdapterParams {
    std::string Locale = "en";
    Json IframeVars; ///< the values that the surrounding web page has passed at the start
};

/// Talks to a social network or another platform with a sign-in. This base class stands for a platform that
/// offers nothing: its lists and profiles are empty. Tokens must never be logged.
class AbstractSocialAdapter : public Counted {
public:
    /// Seconds after which `Start` no longer waits for the platform's answer.
    static constexpr float LongestStart = 10;

    explicit AbstractSocialAdapter(SocialAdapterParams params, std::string sn = "Abstract");

    /// Starts the platform. Resolved when the platform has answered or failed, or hasn't answered in time.
    virtual Promise<> Start();
    virtual void Free() {}

    virtual std::string SN() const { return _sn; }
    virtual bool IsMobile() const { return IsDirectGames(); }

    // --- The player ---

    Observable<bool> IsLoggedIn;
    virtual Promise<> Login() { return Promise<>::Resolved(); }
    virtual void Logout() {}
    /// The token that proves to the game's server whose social account this is, or "".
    virtual std::string AccessToken() const { return ""; }
    virtual Promise<SocialProfile> GetProfile() { return Promise<SocialProfile>::Resolved(); }
    const std::optional<SocialProfile>& GetProfileCached() const { return _userProfile; }
    /// Switches to another network, and starts it. Does nothing in adapters that have only one network.
    virtual Promise<> ChangeAdapter(std::string sn) { return Promise<>::Resolved(); }

    // --- Friends ---

    virtual int MaxCountFriendsFromNetwork() const { return 50; }
    /// Load friends in the social network. `GetFriends` is for invitations; `GetAppFriends` gives only those
    /// who already play.
    virtual Promise<SocialProfiles> GetFriends(int curPage) { return Promise<SocialProfiles>::Resolved(); }
    virtual Promise<SocialProfiles> GetAppFriends() { return Promise<SocialProfiles>::Resolved(); }
    virtual Promise<Json> Invite(std::string message, Json parameters = {});
    virtual bool IsShareAvailable() const { return false; }
    virtual Promise<> Share(std::string link);

    // --- The social network's web page in which the game may run ---

    Promise<Json> Request(const ISocialAction& action);
    /// True if the network reports each payment to the game's server.
    virtual bool TellsOfPayments() const { return false; }
    /// Reads the network's report of a payment. Throws if the network sends no such reports.
    virtual TransactionQueueData ParseTransactionQueue(const Json& data) const;
    static Promise<Json> ReloadPage();

    const Json& IframeVars() const { return _params.IframeVars; }
    std::string Locale() const { return IframeVars()["locale"].Text(_params.Locale); }
    virtual std::string Uid() const { return Var("uid"); }
    std::string AuthKey() const { return Var("auth_key"); }
    std::string Wv3Uid() const { return IframeVars()["multi_uid"].Text(Uid()); }
    std::string Wv3AuthKey() const { return IframeVars()["multi_auth_key"].Text(AuthKey()); }
    virtual bool AppUser() const { return IframeVars()["app_user"].Flag(true); }
    virtual std::string CommunityURL() const { return Var("commun"); }
    bool IsDirectGames() const { return IframeVars()["is_direct_games"].Flag(); }
    virtual std::string FlashVarsReferrer() const { return ""; }
    /// The parameters of the link by which the player has opened the game.
    virtual Json WallParams() const { return Json::Map{}; }

protected:
    /// Does the part of `Start` that differs between platforms, such as starting the platform's own library.
    virtual Promise<> Init() { return Promise<>::Resolved(); }

    /// Registers the function that answers actions of the class `Action`.
    template <class Action, class Handler>
    void AddActionHandler(Handler handler) {
        _snActionsHandlers.push_back([handler](const ISocialAction& action) -> Promise<Json> {
            const auto* own = dynamic_cast<const Action*>(&action);
            return own ? handler(*own) : nullptr;
        });
    }

    void Log(const std::string& text) const;
    std::string Var(std::string_view name) const { return IframeVars()[name].Text(); }
    /// The address of the game's group on the network's site, or "" if the surrounding page names no group.
    std::string GroupPage(const std::string& network, const std::string& path = "") const;
    /// Converts a text such as "a=1_b=2" to a map. The map is empty if a pair has no "=".
    static Json SplitPairs(std::string_view text, char between);

    SocialAdapterParams _params;
    std::optional<SocialProfile> _userProfile;

private:
    void ListenToPage();

    std::string _sn;
    std::vector<std::function<Promise<Json>(const ISocialAction&)>> _snActionsHandlers;
};
