#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// A phone offers several sign-ins, but the game sees one adapter. This one hands everything on to the child
/// of the network that the player has picked, and remembers that network for the next start.
class MobileAdapter : public AbstractSocialAdapter {
public:
    static constexpr const char* AdapterKey = "adapter";
    /// The screen of a sign-in hides the game by then. Who presses again later than that has closed it
    /// without an answer, or has seen none.
    static constexpr double LongestWayToScreen = 5;

    using AbstractSocialAdapter::AbstractSocialAdapter;

    AbstractSocialAdapter* ChildAdapter() const { return _childAdapter; }

    /// Brings back the child that was signed in last.
    Promise<> Start() override;
    /// Rejected for a network that phones don't sign in to. Signing in is still up to the caller.
    Promise<> ChangeAdapter(std::string sn) override;
    void Free() override;

    std::string SN() const override { return _childAdapter->SN(); }
    bool IsMobile() const override { return true; }
    /// Rejected, too, when the person turns to another sign-in, or the game is loaded anew.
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
    Promise<> _start;              ///< of the present child
    Promise<> _login, _turnedAway; ///< the second ends the first
    double _askedAt = 0;
};
