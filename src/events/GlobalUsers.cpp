/*
 * Turns records into models of players, and updates a known player's model in place rather than
 * making a second one. The shorter CreateUser functions lead to the one that takes a uid, which
 * looks for an existing model first. UpdateListed serves callers that hold models of their own,
 * and falls back on CreateUser when the held one doesn't fit.
 */
#include "events/GlobalUsers.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "net/records/ServerUser.h"
#include "profile/WhatPushesMayChange.h"

static constexpr std::array FAKE_FN{"Nora", "Milo", "Greta", "Otto", "Lena", "Bruno"};
static constexpr std::array FAKE_LN{"Crumble", "Pepper", "Baker", "Plum", "Honey", "Ladle"};

static ServerUserInfo Named(std::string uid, std::string firstName, std::string lastName) {
    ServerUserInfo info;
    info.Uid = std::move(uid);
    info.FirstName = std::move(firstName);
    info.LastName = std::move(lastName);
    return info;
}

void GlobalUsers::Init(UserData* currentUser) {
    All[currentUser->Uid()] = currentUser;
}

UserData* GlobalUsers::GetByUid(const std::string& uid) const {
    // The keys can't be used, because the current player's key stays "-1" if they get an account after Init.
    const auto found =
        std::ranges::find_if(All, [&](const auto& entry) { return entry.second->Uid() == uid; });
    return found == All.end() ? nullptr : found->second.Get();
}

Keep<UserData> GlobalUsers::CreateUser(const ServerUser* record, bool needCache, bool byServer) {
    return record && record->Info ? CreateUser(record->Info->Uid, record, needCache, byServer) : nullptr;
}

// Wraps the info in a record that has no other part set, so that both kinds of input take the same
// path.
Keep<UserData> GlobalUsers::CreateUser(const ServerUserInfo& info, bool needCache, bool byServer) {
    ServerUser record;
    record.Info = info;
    return CreateUser(&record, needCache, byServer);
}

Keep<UserData> GlobalUsers::CreateUser(const std::string& uid, const ServerUser* record, bool needCache,
                                       bool byServer) {
    // The current player is compared first, so they are found even if All doesn't hold them.
    Keep<UserData> user =
        Game::User && Game::User->Uid() == uid ? static_cast<UserData*>(Game::User) : GetByUid(uid);
    if (!user) {
        user = Make<UserData>(uid);
        user->Init();
        // `needCache` matters only for a new model. A model that was found above isn't added to
        // All.
        if (needCache) All[uid] = user;
    }
    // The server's record of the current player goes through WhatPushesMayChange::Of first, and
    // only what that returns reaches the model. Other records, and a null one, are passed on as
    // they are.
    if (record && byServer && user->IsCurrent()) {
        const ServerUser news = WhatPushesMayChange::Of(*record);
        user->Update(&news, byServer);
    } else {
        user->Update(record, byServer);
    }
    return user;
}

Keep<UserData> GlobalUsers::UpdateListed(Keep<UserData> held, const std::string& uid,
                                         const ServerUser& record, bool byServer) {
    if (uid == CurrentUid()) return static_cast<UserData*>(Game::User);
    // A held model counts only if it belongs to this uid: a model of "7" isn't reused for "9". The
    // replacement isn't added to All, so the caller has to store the result.
    if (!held || held->Uid() != uid) return CreateUser(uid, &record, false, byServer);
    held->Update(&record, byServer);
    return held;
}

Keep<UserData> GlobalUsers::CreateFakeUser() {
    // Two made-up players can get the same uid. They don't clash in All, because they aren't put
    // there.
    const std::string uid = "-" + std::to_string(Random::Whole(0, 10));
    const std::string firstName = Utils::RandomElement(FAKE_FN);
    ServerUser record;
    record.Info = Named(uid, firstName, Utils::RandomElement(FAKE_LN));
    // The level is 20 plus the random part, so a draw of 7 gives level 27.
    record.LevelData.Make().LevelId = 20 + Random::Whole(0, 20);
    // Without an account, the current player's uid is "-1". For that uid, CreateUser would return the current
    // player.
    const auto user = Make<UserData>(uid);
    user->Init();
    user->Update(&record, false);
    return user;
}

// The made-up players are cached under fixed uids, so a second call finds and updates the same
// models.
std::vector<Keep<UserData>> GlobalUsers::GetTestUsers() {
    return {static_cast<UserData*>(Game::User), CreateUser(Named("900001", "Tess", "Taster"), true, false),
            CreateUser(Named("900002", "Sam", "Sampler"), true, false)};
}

void GlobalUsers::Remove(const UserData* user) {
    const auto found =
        std::ranges::find_if(All, [&](const auto& entry) { return entry.second.Get() == user; });
    // The key is copied because `found->first` belongs to the entry that Remove destroys.
    if (found != All.end()) All.Remove(std::string(found->first));
}

void GlobalUsers::Dispose() {
    // All is emptied before the models are freed, so code that runs during Free finds an empty
    // list, and can't disturb this loop.
    for (const auto& [uid, user] : std::exchange(All, {})) user->Free(true);
}
