/*
 * Holds a team's data and merges server records into it. A record may be partial: `Update`
 * overwrites what it contains and keeps the rest. Users are stored first, because the participants
 * are then built from them, and a complete list of participants in turn decides which applicants
 * the chat gets. Teams that are merely looked at have `IsInfo` set, which keeps their applicants
 * out of the chat. The other methods answer questions from this state, such as the score, the
 * current player's entry or the names to show.
 */
#include "social/teams/GlobalCommunity.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "engine/core/Random.h"
#include "events/GlobalData.h"
#include "events/GlobalUsers.h"
#include "net/records/ServerCommunity.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"

using Roles = CommunityParticipant::Roles;

Keep<GlobalCommunity> GlobalCommunity::OfInfo(const ServerCommunity& community) {
    const auto team = Make<GlobalCommunity>();
    // Must be set before `Update`, or the applicants of a team that is only looked at would
    // replace those in the player's chat.
    team->IsInfo = true;
    team->Update(community, true);
    return team;
}

Keep<GlobalCommunity> GlobalCommunity::GetRandom(bool needEmptyName) {
    const auto team = Make<GlobalCommunity>();
    team->Id = -1;
    if (!needEmptyName) {
        team->Name = "Random Name";
        team->Description = "Random Description";
    }
    team->Emblem = CommunityEmblem::GetRandomNoCountries();
    team->Lang = Game::User->Settings->LangPref();
    team->Type = COMMUNITY_TYPE_EVERYONE;
    team->MinLevel = Game::Settings->LEVEL_NEED_COMMUNITY;
    return team;
}

// Copies the settings but not the members, users, order, channel or `Count`. The score of a copy
// is therefore 0.
Keep<GlobalCommunity> GlobalCommunity::Clone() const {
    const auto copy = Make<GlobalCommunity>();
    copy->Id = Id;
    copy->Name = Name;
    copy->Description = Description;
    copy->Type = Type;
    copy->MinLevel = MinLevel;
    copy->Lang = Lang;
    copy->Activity = Activity;
    copy->Emblem = Emblem;
    return copy;
}

ServerCommunityBySearch GlobalCommunity::Summary() const {
    ServerCommunityBySearch summary{.Id = Id, .Count = Count, .Name = Name, .Type = Type};
    if (Emblem) summary.Img = Emblem->Id;
    return summary;
}

// --- Records ---

void GlobalCommunity::Update(const ServerCommunity& community, bool byServer) {
    Id = community.Id.value_or(Id);
    if (community.Order) Order = community.Order;
    // Has to run before `UpdateParticipants`, which leaves out applicants that aren't in `Users`.
    UpdateUsers(community.ServerUsers, byServer);
    if (community.Data) UpdateSettings(*community.Data);
    if (community.Data && community.Data->Participants) UpdateParticipants(community.Data->Participants);
    if (community.Channel) Channel = community.Channel;
}

void GlobalCommunity::UpdateUsers(const OrderedMap<std::string, ServerUser>& users, bool byServer) {
    // Passes in the object already listed under the uid, if there is one. Users that the record
    // doesn't mention stay in the list.
    for (const auto& [uid, record] : users)
        Users[uid] = Game::Global->Users->UpdateListed(Users.Get(uid), uid, record, byServer);
}

void GlobalCommunity::UpdateSettings(const ServerCommunityData& data) {
    // An empty name or language counts as not sent. The description is different: if it is present
    // but empty, it clears the old one.
    if (!data.Name.empty()) Name = data.Name;
    if (!data.Lang.empty()) Lang = data.Lang;
    Description = data.Description.value_or(Description);
    Type = data.Type.value_or(Type);
    MinLevel = data.MinLevel.value_or(MinLevel);
    Count = data.Count.value_or(Count);
    if (data.Img) Emblem = CommunityEmblem{*data.Img};
    if (data.Activity) Activity = static_cast<CommunityActivity>(*data.Activity);
}

void GlobalCommunity::UpdateParticipants(
    const OrderedMap<std::string, CommunityParticipantServerData>& entries) {
    // The list is built anew, so pointers from `GetParticipantByUid` and `GetMe` must not be kept
    // across an update.
    Participants.clear();
    for (const auto& [uid, entry] : entries) AddParticipant(uid, entry);
    if (IsInfo) return;

    // The chat gets the applicants only when `Participants` is complete, because it looks up the current
    // player's role there. An applicant with the role 0 isn't in `Participants`.
    OrderedMap<std::string, int> applicants;
    for (const auto& [uid, entry] : entries)
        if (entry.Request > 0 && entry.Role.value_or(0) == 0 && Users.Has(uid))
            applicants[uid] = *entry.Request;
    Game::User->Community->Chat->SetRequests(applicants);
}

void GlobalCommunity::AddParticipant(const std::string& uid, const CommunityParticipantServerData& entry) {
    if (entry.RequestTTL) UserTTLs[uid] = *entry.RequestTTL;
    const bool applies = entry.Request > 0;
    // Applicants need a record in `Users`, others need a role. An entry with neither a request nor
    // a role is dropped.
    if (applies ? !Users.Has(uid) : !entry.Role) return;
    UserData* user = GetUserData(uid);
    // An absent role differs from the role 0 here: a known applicant without a role is added as
    // NONE, one with the role 0 isn't.
    if (entry.Role == 0 || !user) return;
    // Whoever has a role is no longer waiting, so a time stored above is overwritten.
    if (entry.Role) UserTTLs[uid] = 0;
    Participants.push_back(
        {this, user, static_cast<Roles>(entry.Role.value_or(0)), entry.HelpCnt.value_or(0)});
}

void GlobalCommunity::Free(bool forceCurrent) {
    for (const auto& [uid, user] : std::exchange(Users, {})) user->Free(forceCurrent);
    for (const CommunityParticipant& each : std::exchange(Participants, {})) each.User->Free(forceCurrent);
}

// --- Questions ---

bool GlobalCommunity::IsCurrentUserCommunity() const {
    return Game::User->Community->Id() == Id;
}

bool GlobalCommunity::HaveSlotsToEnter() const {
    // Counts the loaded `Participants` and not the `Count` from the settings.
    return std::ssize(Participants) < Game::Settings->COMMUNITY_MAX_USERS;
}

// Members with level 40 and 15 league points, and level 30 and 5 points, give 90. Players who
// still wait to be accepted add nothing.
int GlobalCommunity::Score() const {
    int score = 0;
    for (const CommunityParticipant& each : Participants)
        if (!each.IsAwaitConfirm()) score += each.Score() + each.User->LeagueScores();
    return score;
}

const CommunityParticipant* GlobalCommunity::GetParticipantByUid(const std::string& uid) const {
    const auto found =
        std::ranges::find_if(Participants, [&](const auto& each) { return each.User->Uid() == uid; });
    return found == Participants.end() ? nullptr : &*found;
}

const CommunityParticipant* GlobalCommunity::GetMe() const {
    return GetParticipantByUid(CurrentUid());
}

UserData* GlobalCommunity::GetUserData(const std::string& uid) const {
    // The current player is represented by `Game::User`, not by a separate object for their uid.
    return uid == CurrentUid() ? static_cast<UserData*>(Game::User) : GetUserByUid(uid);
}

void GlobalCommunity::SortParticipantsByOrder(std::vector<CommunityParticipant>& activePlayers) const {
    // Sorts by the position in `Order`, whose numbers are compared as text with the uids. With the
    // order 12, 7, the players 7, 9, 12 become 12, 7, 9: a uid that isn't listed gets the end
    // position and comes last. The stable sort keeps the previous order among such players.
    std::ranges::stable_sort(activePlayers, {}, [this](const CommunityParticipant& each) {
        return std::ranges::find(Order, each.User->Uid(), [](int uid) { return std::to_string(uid); });
    });
}

std::string GlobalCommunity::TypeName() const {
    for (const NamedType& type : COMMUNITY_TYPES)
        if (type.Value == Type) return Game::Localize(type.Key);
    // Reached if the server has sent a type that `COMMUNITY_TYPES` doesn't list.
    return "";
}

std::string GlobalCommunity::LanguageName() const {
    return Game::Localize("language_" + Lang);
}

std::string GlobalCommunity::ActivityName() const {
    switch (Activity) {
    case CommunityActivity::Low:
        return Game::Localize("cmnt_activity_low");
    case CommunityActivity::Middle:
        return Game::Localize("cmnt_activity_mid");
    case CommunityActivity::High:
        return Game::Localize("cmnt_activity_high");
    }
    // `UpdateSettings` casts the server's number unchecked, so `Activity` can hold a value without
    // a case above.
    return "";
}
