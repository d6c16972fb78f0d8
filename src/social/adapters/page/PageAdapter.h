#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

#include <map>

/// The base class of adapters for a social network's web page in which the game runs. The page has already
/// signed the player in.
class PageAdapter : public AbstractSocialAdapter {
public:
    explicit PageAdapter(SocialAdapterParams params, std::string sn);

    bool AppUser() const override { return Var("is_app_user") == "1"; }
    Json WallParams() const override;

protected:
    using Uids = std::vector<std::string>;

    Promise<> Init() override;

    /// Calls a function of the page, with the number of this request as the last argument. Rejected if the
    /// page's answer has no data.
    Promise<Json> Ask(const std::string& function, Json::List arguments);
    /// Calls a function of the page. Resolved when the page next calls `callback`. An earlier promise that
    /// still waits for `callback` is rejected.
    Promise<Json> CallAndWait(const std::string& callback, const std::string& function, Json::List arguments);
    Promise<Json> WaitFor(const std::string& callback);
    void Settle(const std::string& callback, const Json& answer);

    /// The ids on one page of the list, joined by commas. Pages are counted from 0.
    std::string Page(const Uids& uids, int page) const;
    static Uids ReadUids(const Json& list);

    std::optional<Uids> _friendList, _appFriendList;

private:
    void OnApiCallback(const Json& answer);

    std::vector<Promise<Json>> _actions; ///< the answers to requests, by the requests' numbers
    std::map<std::string, Promise<Json>> _dialogs;
};
