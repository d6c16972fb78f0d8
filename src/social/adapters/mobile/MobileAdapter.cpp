/*
 * Chooses one network's adapter, keeps it in _childAdapter and passes calls on to it. Start picks
 * the network from the saved preference, ChangeAdapter swaps it, and both keep the child's start
 * promise in _start. The child's events come back to OnLogin and OnLogout, which save or delete
 * the preference that the next Start reads. Start must run before the calls that are passed on,
 * since they use _childAdapter without a check.
 */
#include "social/adapters/mobile/MobileAdapter.h"

#include "engine/data/Preferences.h"
#include "engine/time/Clock.h"
#include "social/SocialNetwork.h"
#include "social/adapters/mobile/AppleMobileAdapter.h"
#include "social/adapters/mobile/CodeMobileAdapter.h"
#include "social/adapters/mobile/FBMobileAdapter.h"
#include "social/adapters/mobile/GSIMobileAdapter.h"
#include "social/adapters/mobile/VKMobileAdapter.h"

Keep<MobileChildAdapter> MobileAdapter::CreateAdapter(const std::string& sn) const {
    if (sn == SocialNetwork::VKONTAKTE) return Make<VKMobileAdapter>(_params);
    if (sn == SocialNetwork::GOOGLE_SIGN_IN) return Make<GSIMobileAdapter>(_params);
    if (sn == SocialNetwork::APPLE) return Make<AppleMobileAdapter>(_params);
    if (sn == SocialNetwork::FACEBOOK || sn == SocialNetwork::FACEBOOK_2)
        return Make<FBMobileAdapter>(_params);
    if (CodeMobileAdapter::Serves(sn)) return Make<CodeMobileAdapter>(_params, sn);
    return nullptr;
}

Promise<> MobileAdapter::Start() {
    std::string sn = Preferences::GetText(AdapterKey, SocialNetwork::VKONTAKTE);
    if (sn == SocialNetwork::OKMM) sn = CodeMobileAdapter::SavedNetwork();
    const Keep<MobileChildAdapter> saved = CreateAdapter(sn);
    // A saved name without an adapter falls back to Facebook.
    Adopt(saved ? saved : CreateAdapter(SocialNetwork::FACEBOOK));
    // Restore can raise LoggedIn at once, so the listeners from Adopt must already be in place.
    _childAdapter->Restore();
    return _start = _childAdapter->Start();
}

Promise<> MobileAdapter::ChangeAdapter(std::string sn) {
    Log("change adapter to " + sn);
    const Keep<MobileChildAdapter> wanted = CreateAdapter(sn);
    if (!wanted) return Promise<>::Rejected(std::runtime_error("No adapter for sn " + sn));
    // Two Facebook names create the same class, so the adapters' own names are compared, not sn.
    if (wanted->SN() == SN() && !IsUnanswered()) return _start;
    Free();
    Adopt(wanted);
    return _start = _childAdapter->Start();
}

void MobileAdapter::Adopt(Keep<MobileChildAdapter> child) {
    _childAdapter = std::move(child);
    _childAdapter->LoggedIn.Add(this, &MobileAdapter::OnLogin);
    _childAdapter->LoggedOut.Add(this, &MobileAdapter::OnLogout);
}

Promise<> MobileAdapter::Login() {
    _askedAt = Clock::UnscaledTime();
    // Each sign-in needs a fresh promise, since Free may have rejected the last one.
    _turnedAway = Promise<>::Pending();
    return _login = Race({_childAdapter->Login(), _turnedAway});
}

bool MobileAdapter::IsUnanswered() const {
    // If asked at 100, a pending sign-in counts as unanswered at 106, but not yet at 105.
    return _login.IsPending() && Clock::UnscaledTime() > _askedAt + LongestWayToScreen;
}

void MobileAdapter::Free() {
    if (!_childAdapter) return;
    _turnedAway.RejectOnce();
    _childAdapter->LoggedIn.Remove(this); // a late answer must not sign the player in
    _childAdapter->LoggedOut.Remove(this);
    _childAdapter->Free();
}

void MobileAdapter::OnLogin() {
    Preferences::SetText(AdapterKey, SN());
    IsLoggedIn = true;
}

void MobileAdapter::OnLogout() {
    Preferences::Delete(AdapterKey);
    IsLoggedIn = false;
}
