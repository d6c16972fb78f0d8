/*
 * Writes what the server has sent about the player into `call.profile`, one part of the profile
 * per handler. A request without its record changes nothing, and partial records are merged field
 * by field, so that the remaining saved values stay. Handlers whose result the game needs at once
 * also fill `call.response` from the updated profile. The table at the end connects each operation
 * with its function and marks those that run without a commit.
 */
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/LogOperations.h"
#include "profile/PlayerLook.h"
#include "profile/UserData.h"
#include "profile/UserState.h"
#include "service/LostAccount.h"
#include "service/PurchasesInSavedGame.h"
#include "service/local/LocalHandler.h"
#include "service/local/LocalServiceProvider.h"
#include "social/teams/UserCommunity.h"

// Handlers for storing the server's data about the player, for deleting the profile, and for statistics.

namespace {
// The usability check comes before any write, so a refused request leaves the profile as it was.
// The answer takes the user from the profile and not from the request, after `TakeFromUser` has
// worked on that profile, so changes made there are reported too.
void SaveProfile(LocalCall& call, const LocalSaveServerProfileOperation::Request& request) {
    if (!ProfileStore::IsUsable(request.User.Get())) return call.Error("No profile to save");
    // With `Sync` set, the profile keeps its own `Global`, and the user is replaced in both cases.
    if (!request.Sync) call.profile.Global = request.Global;
    call.profile.User = request.User;
    PurchasesInSavedGame::TakeFromUser(call.profile);
    call.profile.GetItems().TakeChanges(); // so that the answer lists no changed items
    call.server.Data.IsAtServer = true;
    call.server.Data.NoteGoesOn();
    LostAccount::NoteOtherGame();
    call.response.isSync = request.Sync;
    call.response.User = call.profile.User;
}

void SaveLook(LocalCall& call, const LocalSaveServerLookOperation::Request& request) {
    // The look is written to the saved user and to the answer's user, so that both show the same
    // one.
    PlayerLook::Save(request.Look, call.profile.GetUser());
    PlayerLook::Save(request.Look, call.response.GetUser());
}

void SaveAdverts(LocalCall& call, const LocalSaveServerAdOperation::Request& request) {
    call.profile.GetUser().Ads = request.Data;
}

void SaveAdvertData(LocalCall& call, const LocalSaveServerUserAdvertDataOperation::Request& request) {
    if (!request.AdvertsData) return;
    TakePresent(call.profile.GetUserAdvertsData(), *request.AdvertsData,
                &ServerUserAdvertSavedData::BuyMovesWatched);
}

void SaveBank(LocalCall& call, const LocalSaveServerUserBankOperation::Request& request) {
    if (!request.Bank) return;
    using Bank = ServerUserBank;
    // Just these four values are merged; the rest of the saved bank is not touched.
    TakePresent(call.profile.GetUserBank(), *request.Bank, &Bank::BuyWeight, &Bank::BuyWeightSum,
                &Bank::PayCount, &Bank::LevelLastPay);
}

void SaveHelpers(LocalCall& call, const LocalSaveLifeHelpNamesOperation::Request& request) {
    call.profile.GetLivesInfo().AddHelpUsers(request.Names);
    call.response.GetLivesInfo() = call.profile.GetLivesInfo();
}

void SaveMembership(LocalCall& call, const LocalSaveServerUserCommunityOperation::Request& request) {
    if (!request.UserCommunity || !request.UserCommunity->Id) return;
    const int id = *request.UserCommunity->Id;
    // A membership in another community than the player's current one is ignored. If the player is
    // in community 7, a request with 5 is dropped, while 7 and 0 are stored. Without a current
    // community, any id is accepted.
    if (id != 0 && Game::User && Game::User->Community && id != Game::User->Community->Id()) return;
    call.profile.GetUser().Community = request.UserCommunity;
}

void SaveFriends(LocalCall& call, const LocalSaveServerUserFriendsOperation::Request& request) {
    // The list is built anew and replaces the saved one, so a friend who is missing from the
    // request disappears.
    MaybeMap<std::string, Maybe<ServerUser>> friends;
    friends.Make();
    for (const auto& [uid, user] : request.Friends) friends[uid] = user;
    call.profile.GetUser().FriendsData = std::move(friends);
}

void SaveState(LocalCall& call, const LocalSaveServerUserStateOperation::Request& request) {
    if (!request.State) return;
    using State = ServerUserState;
    State& state = call.profile.GetUserStateData();
    // The order matters: `LevelDifficulty` is merged first, and then `LevelDifficultyServer`, if
    // present, overwrites it after conversion to the local scale.
    TakePresent(state, *request.State, &State::State, &State::LevelDifficulty, &State::IqWinRateKoef);
    if (const std::optional<int> chosen = request.State->LevelDifficultyServer)
        state.LevelDifficulty = static_cast<int>(UserState::ServerDifficultyToLocal(*chosen));
}

void DeleteProfile(LocalCall& call) {
    call.server.ClearUserData();
}

/// Does nothing: the journal takes the statistics to the server.
void Nothing(LocalCall&) {}

// The value itself is not used. Initialising it registers the handlers, so a new handler has to be
// added to this list.
const bool KNOWN = LocalHandler::Know({
    Handle<LocalSaveServerProfileOperation, SaveProfile>(),
    Handle<LocalSaveServerLookOperation, SaveLook>(),
    Handle<LocalSaveServerAdOperation, SaveAdverts>().WithoutCommit(),
    Handle<LocalSaveServerUserAdvertDataOperation, SaveAdvertData>(),
    Handle<LocalSaveServerUserBankOperation, SaveBank>(),
    Handle<LocalSaveLifeHelpNamesOperation, SaveHelpers>(),
    Handle<LocalSaveServerUserCommunityOperation, SaveMembership>(),
    Handle<LocalSaveServerUserFriendsOperation, SaveFriends>(),
    Handle<LocalSaveServerUserStateOperation, SaveState>(),
    Handle<DeleteProfileLocalOperation, DeleteProfile>().WithoutCommit(),
    Handle<LogOperation, Nothing>().WithoutCommit(),
});
} // namespace
