#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "social/adapters/SocialActions.h"
#include "social/adapters/SocialProfile.h"

#include <optional>

struct SocialAdapterParams {
    std::string Locale = "en";
    Json IframeVars; ///< what a hosting page has told at the start
};

/// How the game talks to a sign-in platform. This class itself is the platform that can do nothing: it
/// answers with empty lists and an empty profile. Refusals and failures are rejections, and no token is ever
/// logged.
class AbstractSocialAdapter : public Counted {
public:
    static constexpr float LongestStart = 10; ///< seconds

    explicit AbstractSocialAdapter(SocialAdapterParams params, std::string sn = "Abstract");

    /// Resolved a frame after the platform has answered. One that fails or stays silent is ready too, with
    /// nobody signed in: the game must start without it.
    virtual Promise<> Start();
    virtual void Free() {}

    virtual std::string SN() const { return _sn; }
    virtual bool IsMobile() const { return IsDirectGames(); }

    // --- The player ---

    Observable<bool> IsLoggedIn;
    virtual Promise<> Login() { return Promise<>::Resolved(); }
    virtual void Logout() {}
    /// Proves the account to the game's server; "" when there is none.
    virtual std::string AccessToken() const { return ""; }
    virtual Promise<SocialProfile> GetProfile() { return Promise<SocialProfile>::Resolved(); }
    const std::optional<SocialProfile>& GetProfileCached() const { return _userProfile; }
    /// Resolved when the adapter of this network is ready. Only that of phones has a choice.
    virtual Promise<> ChangeAdapter(std::string sn) { return Promise<>::Resolved(); }

    // --- Friends ---

    virtual int MaxCountFriendsFromNetwork() const { return 50; }
    /// Those who can be invited, and those who play already.
    virtual Promise<SocialProfiles> GetFriends(int curPage) { return Promise<SocialProfiles>::Resolved(); }
    virtual Promise<SocialProfiles> GetAppFriends() { return Promise<SocialProfiles>::Resolved(); }
    virtual Promise<Json> Invite(std::string message, Json parameters = {});
    virtual bool IsShareAvailable() const { return false; }
    virtual Promise<> Share(std::string link);

    // --- A hosting page ---

    Promise<Json> Request(const ISocialAction& action);
    /// Its network tells our server of each payment, so the page can sell what the store does elsewhere.
    virtual bool TellsOfPayments() const { return false; }
    /// Throws where that isn't so.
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
    /// What the link carried through which the player came.
    virtual Json WallParams() const { return Json::Map{}; }

protected:
    /// Starts the platform's own kit.
    virtual Promise<> Init() { return Promise<>::Resolved(); }

    /// Actions of this kind are answered so; of several that fit, the first.
    template <class Action, class Handler>
    void AddActionHandler(Handler handler) {
        _snActionsHandlers.push_back([handler](const ISocialAction& action) -> Promise<Json> {
            const auto* own = dynamic_cast<const Action*>(&action);
            return own ? handler(*own) : nullptr;
        });
    }

    void Log(const std::string& text) const;
    std::string Var(std::string_view name) const { return IframeVars()[name].Text(); }
    /// The page of the game's group on this network's site; "" when the page names no group.
    std::string GroupPage(const std::string& network, const std::string& path = "") const;
    /// "a=1_b=2" as a map; empty when one pair has no "=".
    static Json SplitPairs(std::string_view text, char between);

    SocialAdapterParams _params;
    std::optional<SocialProfile> _userProfile;

private:
    void ListenToPage();

    std::string _sn;
    std::vector<std::function<Promise<Json>(const ISocialAction&)>> _snActionsHandlers;
};
