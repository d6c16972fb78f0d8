/*
 * Collects the records of friends in `ServerFriendsData` from two sources, which `Load` starts:
 * uids that the server has named, and the friends list of the social network. Both send their
 * requests through `Ask`, which adds the records and saves the list. `_signIns` ties the requests
 * to one sign-in: each change of it empties the list, and an answer to a request that began under
 * an older number adds nothing.
 */
#include "social/UserFriends.h"

#include "core/Screens.h"
#include "net/GameNetwork.h"
#include "net/ServerLogs.h"
#include "net/operations/FriendOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "profile/GameChecks.h"
#include "profile/SendAndApply.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"

Promise<> UserFriends::InitFriends() {
    if (AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter())
        adapter->IsLoggedIn.SubscribeChanges(this, [this](bool) { RefreshSNConnection(); });
    return Promise<>::Resolved();
}

void UserFriends::RefreshSNConnection() {
    ++_signIns;
    _knowsSocialFriends = false;
    _friendUids.clear();
    // Lets the next `Load` begin a new request even if the old one is still pending.
    _onLoadAll = nullptr;
    ServerFriendsData.Clear();
    Save();
}

void UserFriends::Update(const MaybeList<std::string>& friends) {
    // Without a list, the former uids stay.
    if (friends) _friendUids = friends;
}

void UserFriends::UpdateByData(const MaybeMap<std::string, ServerUser>& data, bool byServer) {
    if (!data) return;
    for (const auto& [key, record] : data) {
        // The uid inside the record wins over the map's key, which serves only if the record has
        // none.
        const std::string& uid = record.Info && !record.Info->Uid.empty() ? record.Info->Uid : key;
        if (!ServerFriendsData.Has(uid)) ServerFriendsData[uid] = record;
    }
    if (byServer) Save();
}

void UserFriends::UpdateByData(const MaybeMap<std::string, Maybe<ServerUser>>& data, bool byServer) {
    if (!data) return;
    OrderedMap<std::string, ServerUser> present;
    for (const auto& [uid, record] : data)
        if (record) present[uid] = *record;
    UpdateByData(std::move(present), byServer);
}

void UserFriends::Save() const {
    Game::ServiceProvider->RequestPromise(LocalSaveServerUserFriendsOperation(ServerFriendsData));
}

std::vector<ServerUser> UserFriends::GetRealServerData() const {
    std::vector<ServerUser> friends;
    for (const auto& [uid, record] : ServerFriendsData) friends.push_back(record);
    return friends;
}

// --- Loading ---

Promise<> UserFriends::Load(bool needLock, bool needLoader) {
    if (Game::Network && Game::Network->IsOffline()) return Promise<>::Resolved();
    // Each request waits for the former one, so two calls don't ask for the same uids at once. The
    // promise returned below covers only the social network's friends.
    _getFriendsFromUids = GetFriendsFromServer(_getFriendsFromUids);
    if (!_onLoadAll.IsPending() && !_knowsSocialFriends) _onLoadAll = LoadAll(needLock, needLoader);
    return _onLoadAll;
}

Promise<> UserFriends::GetFriendsFromServer(Promise<> earlier) {
    co_await earlier;
    // Done after the wait, because the earlier request may have brought some of these friends.
    std::erase_if(_friendUids, [this](const std::string& uid) { return ServerFriendsData.Has(uid); });
    if (_friendUids.empty()) co_return;
    const std::size_t known = ServerFriendsData.Count();
    Screens::ShowSpinner();
    co_await Ask(GetUidsOperation(_friendUids), true);
    Screens::HideSpinner();
    if (ServerFriendsData.Count() != known) Updated.Raise();
}

Promise<> UserFriends::LoadAll(bool needLock, bool needLoader) {
    if (needLoader) Screens::ShowSpinner();
    const int signIn = _signIns;
    const std::optional<Uids> uids = co_await LoadFriendsFromSN();
    bool hasCome = uids.has_value();
    // An empty list needs no request and counts as loaded. Uids from before a change of sign-in
    // aren't sent, because they belong to the former sign-in.
    if (hasCome && !uids->empty() && signIn == _signIns)
        hasCome = co_await Ask(GetSnUidsOperation(*uids, SocialNetwork::CurrentAdapter()->SN()), needLock);
    // After a failure, the next call of `Load` asks again.
    if (signIn == _signIns) _knowsSocialFriends = hasCome;
    if (needLoader) Screens::HideSpinner();
    Updated.Raise();
}

Promise<std::optional<UserFriends::Uids>> UserFriends::LoadFriendsFromSN() {
    Uids uids;
    AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter();
    // Gives an empty list instead of no value, so `LoadAll` counts the friends as known and `Load`
    // doesn't ask again until the sign-in changes.
    if (!adapter || !adapter->IsLoggedIn || !Game::Checks->NeedFb()) co_return uids;
    try {
        const SocialProfiles profiles = co_await adapter->GetAppFriends();
        for (const SocialProfile& profile : profiles) uids.push_back(profile.Uid);
    } catch (...) {
        LogWarning("Error while loading friends: " + Failure::Current().Text());
        co_return std::nullopt;
    }
    co_return uids;
}

Promise<bool> UserFriends::Ask(Operation operation, bool needLock) {
    const int signIn = _signIns;
    try {
        const auto answer = std::static_pointer_cast<BaseApiResponse>(
            co_await Game::ServiceProvider->Send(operation, needLock));
        ApplyOrThrow(*answer);
        if (signIn == _signIns) UpdateByData(answer->Users, true);
        // True even if the sign-in has changed and the records were dropped, so `LoadAll` compares
        // `_signIns` itself.
        co_return true;
    } catch (...) {
        ServerLogs::OnFriendsLoadError(Failure::Current().Text());
        co_return false;
    }
}
