#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// The adapter for phones. It passes calls such as `GetFriends` on to the adapter of the chosen network, and
/// saves with which network the player is signed in.
class MobileAdapter : public AbstractSocialAdapter {
public:
    static constexpr const char* AdapterKey = "adapter";
    /// If the player chooses the same network again after more than so many seconds, an unanswered sign-in
    /// begins anew. Before that, the network's sign-in screen may still be about to open.
    static constexpr double LongestWayToScreen = 5;

    using AbstractSocialAdapter::AbstractSocialAdapter;

    AbstractSocialAdapter* ChildAdapter() const { return _childAdapter; }

    /// Starts the adapter of the network with which the player is signed in, or else a default one.
    Promise<> Start() override;
    /// Switches to another social network. Rejected if there is no adapter for it.
    Promise<> ChangeAdapter(std::string sn) override;
    void Free() override;

    std::string SN() const override { return _childAdapter->SN(); }
    bool IsMobile() const override { return true; }
    /// Signs the player in. Also rejected if `ChangeAdapter` replaces the network's adapter meanwhile, or if
    /// the game is reloaded.
    Promise<> Login() override;
    void Logout() override { _childAdapter->Logout(); }
    std::string AccessToken() const override { return _childAdapter->AccessToken(); }
    Promise<SocialProfile> GetProfile() override { return _childAdapter->GetProfile(); }
    Promise<SocialProfiles> GetFriends(int curPage) override { return _childAdapter->GetFriends(curPage); }
    Promise<SocialProfiles> GetAppFriends() override { return _childAdapter->GetAppFriends(); }
    Promise<> Share(std::string link) override { return _childAdapter->Share(std::move(link)); }

private:
    Keep<MobileChildAdapter> CreateAdapter(const std::string& sn) const;
    void Adopt(Keep<MobileChildAdapter> child);
    void OnLogin();
    void OnLogout();
    bool IsUnanswered() const;

    Keep<MobileChildAdapter> _childAdapter;
    Promise<> _start;              ///< the start of the chosen network's adapter
    Promise<> _login, _turnedAway; ///< the last sign-in, and a promise that ends it by being rejected
    double _askedAt = 0;
};
