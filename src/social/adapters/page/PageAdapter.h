#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

#include <map>

/// What the adapters of hosting pages share: of a social network's web pages, in which the game may run. The
/// page has signed the player in; the game calls its functions,
/// and it answers later through named callbacks: by a request's number, or to the one dialog of each kind.
class PageAdapter : public AbstractSocialAdapter {
public:
    explicit PageAdapter(SocialAdapterParams params, std::string sn);

    bool AppUser() const override { return Var("is_app_user") == "1"; }
    Json WallParams() const override;

protected:
    using Uids = std::vector<std::string>;

    Promise<> Init() override;

    /// Calls the page with a new request's number as the last argument. Rejected when it answers no data.
    Promise<Json> Ask(const std::string& function, Json::List arguments);
    /// Calls the page, and waits for what it tells this callback next. An earlier wait for it is rejected.
    Promise<Json> CallAndWait(const std::string& callback, const std::string& function, Json::List arguments);
    Promise<Json> WaitFor(const std::string& callback);
    void Settle(const std::string& callback, const Json& answer);

    /// The ids of this page, which counts from 0, joined by commas.
    std::string Page(const Uids& uids, int page) const;
    static Uids ReadUids(const Json& list);

    std::optional<Uids> _friendList, _appFriendList;

private:
    void OnApiCallback(const Json& answer);

    std::vector<Promise<Json>> _actions; ///< by the request's number
    std::map<std::string, Promise<Json>> _dialogs;
};
