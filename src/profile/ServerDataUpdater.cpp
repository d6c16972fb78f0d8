/*
 * Applies what the server says, and what the device itself answers, to the player's data and the
 * other models. Update takes the answer to a request and UpdatePushed takes a push. Both trim what
 * must not be applied and then call Apply. Apply refuses a response for a newer app or another
 * session, puts it off while the player's items don't exist, and otherwise runs the steps of
 * Answer one after another. Most steps act only if the response has their field, and several rely
 * on what an earlier step has done. The payment lock at the end lets other code wait until a
 * purchase has been shown.
 */
#include "profile/ServerDataUpdater.h"

#include "config/StaticData.h"
#include "core/Screens.h"
#include "engine/data/Digest.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/AppVersion.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/UserOperations.h"
#include "net/query/QueryManager.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "platform/MobileInstallRef.h"
#include "platform/PlatformMobile.h"
#include "profile/Guarded.h"
#include "profile/PushesMeanwhile.h"
#include "profile/SendAndApply.h"
#include "profile/ServerCommand.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserRegisterData.h"
#include "profile/WaitingNews.h"
#include "profile/WhatPushesMayChange.h"
#include "profile/adverts/UserAds.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/ServerData.h"
#include "service/StaticDataUpdater.h"
#include "social/MobileSocialConnector.h"
#include "social/push/UserSockets.h"

namespace {
constexpr const char* ForceChangeUid = "forcechangeuid";

// Without a joined league there is nothing to reset. The warning then tells how far the chain of
// objects reached, and the checks in it stop at the first null.
void ResetLeagueRounds(int group) {
    if (GlobalLeague* league = GlobalLeagues::Joined()) return league->ResetRoundsCount(group);
    const auto said = [](bool isMissing) { return isMissing ? "True" : "False"; };
    LogWarning(
        Format("[ResetRoundsCount] No data for Game.Global.Leagues.CurrentLeague. Game.Global == null is {}, "
               "Game.Global.Leagues == null is {}, Game.Global.Leagues.CurrentLeague == null is True.",
               said(!Game::Global), said(!Game::Global || !Game::Global->Leagues)));
}

/// An answer or a push that is being applied part by part, in the order of `steps`.
struct Answer {
    // Both references belong to the caller of Apply, so an Answer must not outlive that call. The
    // user is held by a Keep, so that it stays alive even if a step makes the game let go of it.
    ServerDataUpdater& updater;
    const BaseApiResponse& response;
    const Keep<UserData> user;
    const bool isPushed;
    const bool byServer = isPushed || !response.IsLocal;

    // The comparison must come before ChangeGroup, because afterwards both numbers would be equal
    // and the rounds would never be reset. If the group is 2 and the response says 2, the rounds
    // stay, but the static data is still updated.
    void SwitchGroup() const {
        if (!response.NeedGroup) return;
        if (*response.NeedGroup != Game::Static->Group) ResetLeagueRounds(*response.NeedGroup);
        Game::Static->ChangeGroup(*response.NeedGroup);
        StaticDataUpdater::Update();
    }

    /// If the device itself has given the answer, copies the changed numbers of items to `Game::User->Items`.
    void CreditChangedItems() const {
        if (byServer) return;
        for (const ServerDrop& drop : response.Drop)
            for (const ItemCount& reward : drop.Items) user->Items->OnGranted(reward.ItemId);
        // Without a Count the entry is passed over. A Count without a Change is reported as a
        // change of 0, so an item with Count 7 and Change 2 calls OnChanged with 2 and 7.
        for (const auto& [itemId, info] : response.ChangeItems)
            if (info.Count) user->Items->OnChanged(itemId, info.Change.value_or(0), *info.Count);
    }

    // The player's own record may also stand among the records of Users. It is raised with true
    // even if the device has given the answer, so UserData doesn't take the avatar from it.
    void UpdateOwnEntry() const {
        const ServerUser* own = response.Users.Find(user->Uid());
        if (!own) return;
        if (own->Info && byServer)
            Game::ServiceProvider->RequestPromise(SaveUserInfoStatsOperation(*own->Info));
        updater.UpdatedUser.Raise(user->Uid(), own, true);
    }

    // Each record has its own guard, so an error in one player's record doesn't keep the others
    // from being updated.
    void UpdateOtherEntries() const {
        for (const auto& [uid, record] : response.Users)
            if (uid != user->Uid()) Guarded(uid, [&] { updater.UpdatedUser.Raise(uid, &record, byServer); });
    }

    // Subscribing is held back from here until SubscribeChannels, the last step. In between, the
    // player's record may bring a new list of channels. Because each step is guarded, the last one
    // is reached even if another has thrown.
    void CollectChannels() const { user->Sockets->StartDelaySubscribing(); }
    void SubscribeChannels() const { user->Sockets->StopDelaySubscribing(); }

    void QueueAdvert() const { user->Ads->OnServerAd(response.ServerAdvert.Get()); }

    void UpdateUser() const {
        if (response.User) updater.UpdatedUser.Raise(user->Uid(), response.User.Get(), byServer);
    }

    // The time stamp is passed on only if the gateway confirms that all levels were known to the
    // response. Without a gateway, or with levels missing, Update gets 0 instead.
    void UpdateGlobal() const {
        if (!Game::Global) return;
        const auto* gateway = MobileServiceProvider::Current();
        const bool isLastWord = gateway && gateway->Profile->Levels.WereAllKnownTo(response.TimeStamp);
        Game::Global->Update(response.Global.Get(), byServer, isLastWord ? response.TimeStamp : 0);
    }

    // A missing switch leaves the present state as it is. Only a value that was sent, true or
    // false, changes it.
    void SwitchTools() const {
        if (response.DebugConsole) Game::IsDebugConsole = *response.DebugConsole;
        if (response.Tester) user->SetTester(*response.Tester);
    }

    void UpdateServerData() const {
        if (response.Server && Game::Server)
            Game::Server->Update(response.Server, byServer, response.IsSyncProfile());
    }

    // Offers in the player's own record go first and are used as they are. Only without them are
    // the offers of the server's entry used, after AsSaved has put the saved state into them.
    void UpdateOffers() const {
        if (response.User && response.User->RemoteData)
            user->Offers->Update(response.User->RemoteData->Offers);
        else if (const ServerServer* own = response.GetServerForUserOrDefault())
            user->Offers->Update(AsSaved(own->Offers));
    }

    /// Replaces the server's offers by the saved ones, which have the player's progress. `UpdateServerData`
    /// must run before.
    static OrderedMap<int, Json> AsSaved(OrderedMap<int, Json> offers) {
        // The server's list decides which offers exist. If it has 3 and 5 and the profile has 5
        // and 8, the result is the server's 3 and the saved 5, while 8 isn't added.
        const BaseApiResponse* profile = Game::ServiceProvider->Data();
        if (!profile || !profile->User || !profile->User->RemoteData) return offers;
        for (auto& [id, offer] : offers)
            if (const Json* saved = profile->User->RemoteData->Offers.Find(id)) offer = *saved;
        return offers;
    }

    // Ends the running level as won or lost. It needs an open playfield, so outside a level
    // nothing happens.
    void CheckAdmin() const {
        if (!response.Admin || !response.Admin->LevelResult) return;
        if (!Game::IsInGame() || !Game::PlayField) return;
        GameStats& stats = *Game::PlayField->Stats();
        const bool isWon = *response.Admin->LevelResult;
        if (isWon) stats.ForceWin = true;
        // A normal level is won by filling all its goals before the move is reported. A bonus
        // level takes the other branch even for a win: ForceWin is already set, and the level is
        // left with one move before OnMove is called.
        if (isWon && !stats.IsBonusLevel()) {
            for (const auto& goal : stats.Goals()) goal->CurrentCount = goal->NeedCount();
            Game::PlayField->OnMove(false);
        } else {
            stats.Moves = 1;
            Game::PlayField->OnMove(true);
        }
    }

    void ResetMoves() const {
        if (response.ResetMoves.value_or(false)) SendAndApply(LocalResetMovesOperation());
    }

    void UpdateAdvertProfile() const { MobileSocialConnector::UpdateAdvertProfile(response); }

    // A command goes first and is never shown as text, even if its name is unknown to Obey. It is
    // also obeyed while the game loads, whereas a text needs the loaded game. If both Message and
    // MessageKey are set, Message is shown.
    void CheckServerMessages() const {
        if (const auto command = ServerCommand::Parse(response.Message)) return Obey(*command);
        if ((response.Message.empty() && response.MessageKey.empty()) || !Game::IsLoaded) return;
        Screens::ShowInfo(Game::Localize("attention"),
                          response.Message.empty() ? Game::Localize(response.MessageKey) : response.Message,
                          Game::Localize("ok"));
    }

    // A command with too few arguments is ignored. A push can't change the account here:
    // UpdatePushed reacts to such a command by calling GetServerUserInfo instead.
    void Obey(const ServerCommand& command) const {
        const std::vector<std::string>& arguments = command.Arguments;
        if (command.Name == ForceChangeUid && arguments.size() >= 2 && !isPushed)
            ServerDataUpdater::OnForceChangeUid(arguments[0], arguments[1]);
        if (command.Name == "installref" && !arguments.empty()) ServerDataUpdater::OnInstallRef(arguments[0]);
    }

    void CheckPayment() const {
        if (!response.Payment) return;
        // If the device itself has given the answer, `CreditChangedItems` has already added the items.
        if (byServer) user->OnServerDrop({WaitingNews::OfPayment(response.Payment)});
        // The lock is read now. If there is none, the promise only waits for the windows to close.
        // This comes after OnServerDrop, so that windows opened by the drop can count as well.
        updater.PaymentPromise = updater.WaitToUnlockPayment().Then([] { return Screens::WhenAllClosed(); });
    }
};

// The order of the rows is the order of execution, and the names identify the steps to Guarded.
// Move a row only after checking what it reads from the steps above it.
constexpr struct {
    const char* name;
    void (Answer::*run)() const;
} steps[] = {
    {"need_grp", &Answer::SwitchGroup},
    {"channels to come", &Answer::CollectChannels},
    {"c_items", &Answer::CreditChangedItems},
    {"own entry of users", &Answer::UpdateOwnEntry},
    {"users", &Answer::UpdateOtherEntries},
    {"show_adv", &Answer::QueueAdvert},
    {"user", &Answer::UpdateUser},
    {"global", &Answer::UpdateGlobal},
    {"debug_console and tester", &Answer::SwitchTools},
    {"serv", &Answer::UpdateServerData},
    {"offers", &Answer::UpdateOffers},
    {"admin", &Answer::CheckAdmin},
    {"reset_moves", &Answer::ResetMoves},
    {"profiles", &Answer::UpdateAdvertProfile},
    {"message", &Answer::CheckServerMessages},
    {"payment", &Answer::CheckPayment},
    {"channels", &Answer::SubscribeChannels},
};

// True if this app is older than the version named in the response. Both versions are logged,
// because the caller then drops the response and reports the version error.
bool IsTooOldFor(const BaseApiResponse& response) {
    if (!AppVersion::IsBefore(response.Version)) return false;
    LogMessage("[Game] app version = " + Device::About().version);
    LogMessage("[Game] server version = " + response.Version);
    return true;
}

// True if the message carries account profiles or the command to change the uid. A push may not
// apply either of them, so UpdatePushed uses this to decide whether to call GetServerUserInfo.
bool OffersAnotherAccount(const BaseApiResponse& response) {
    const auto command = ServerCommand::Parse(response.Message);
    return !response.Profiles.Empty() || (command && command->Name == ForceChangeUid);
}

/// Remembers the last 50 pushes with goods, such as items. When a channel is opened again, the server may
/// repeat these pushes, and the player must not get the goods twice.
class HeardGoods {
public:
    // A push without a time stamp is never noted and so never counts as heard.
    static bool Has(const BaseApiResponse& push) {
        return push.TimeStamp != 0 && std::ranges::count(Marks().Elements(), Json(MarkOf(push)));
    }
    static void Note(const BaseApiResponse& push) {
        if (push.TimeStamp == 0) return;
        Json::List marks = Marks().Elements();
        // New marks are added at the end, so the first one is the oldest. With 50 marks stored,
        // the 51st push drops the first and the list stays at 50.
        if (marks.size() >= Remembered) marks.erase(marks.begin());
        marks.emplace_back(MarkOf(push));
        Preferences::SetText(Key, Json(std::move(marks)).Print());
        Preferences::Flush();
    }

private:
    static constexpr const char* Key = "heard_goods";
    static constexpr std::size_t Remembered = 50;

    static Json Marks() {
        std::string fault; // ignored: a damaged list counts as empty
        return Json::Parse(Preferences::GetText(Key, "[]"), fault);
    }
    // The mark is a digest of the whole push as JSON. Two pushes count as the same only if their
    // JSON is equal, and the stored list stays short whatever the size of a push.
    static std::string MarkOf(const BaseApiResponse& push) { return Md5Text(WriteJson(push)); }
};

// A differing session key counts only when the game is loaded, has a key of its own, and the
// response isn't marked with Fstssk. A response without a key passes.
bool IsOfAnotherSession(const BaseApiResponse& response) {
    return response.Ssk && !response.Fstssk && Game::IsLoaded && Game::SessionKey &&
           Game::SessionKey != response.Ssk;
}

// Registers the handler for answers while the program starts. The constant exists only so that
// this initializer runs. The updater is looked up at each answer, and an answer is dropped if
// there is none.
const bool KNOWN = QueryManager::Apply.Answer([](const BaseApiResponse& response) {
    if (Game::ServerDataUpdater) Game::ServerDataUpdater->Update(response);
});
} // namespace

// An answer may arrive after pushes that are newer than it. Then a copy without the team's data is
// applied, so that the older state of the team doesn't replace the newer one.
void ServerDataUpdater::Update(const BaseApiResponse& response) {
    if (!PushesMeanwhile::HaveOvertakenLate(response)) return Apply(response, false);
    BaseApiResponse rest = response;
    PushesMeanwhile::LeaveOutTeam(rest);
    Apply(rest, false);
}

// The push is heard first, so that a late answer can be recognised afterwards. A push is applied
// as a whole only if its sender is proved and its goods are new. For an unproved push with an
// item, only the harmless part is applied, and GetServerUserInfo is called. A proved repeat gets
// the same reduced treatment, but its goods cause no such call.
void ServerDataUpdater::UpdatePushed(const BaseApiResponse& response, bool isSenderProved) {
    PushesMeanwhile::Hear(response);
    const bool hasGoods = WhatPushesMayChange::HasMoreThan(response);
    if (isSenderProved && !(hasGoods && HeardGoods::Has(response))) {
        BaseApiResponse whole = response;
        whole.Profiles = {};
        whole.FixServerDrop();
        Apply(whole, true);
        // The mark is made from the unchanged response and not from the copy, because Has compares
        // marks of pushes as they arrive.
        if (hasGoods) HeardGoods::Note(response);
    } else {
        Apply(WhatPushesMayChange::Of(response), true);
    }
    if (OffersAnotherAccount(response) || (hasGoods && !isSenderProved)) Game::GetServerUserInfo();
}

// The checks run from the most general to the most special. A response for a newer version is
// refused before its session is looked at, and neither kind is put off until after the loading.
void ServerDataUpdater::Apply(const BaseApiResponse& response, bool isPushed) {
    if (!Game::User || !Game::ServiceProvider || !Game::ServiceProvider->IsValid()) return;
    if (IsTooOldFor(response)) return Game::OnVersionError();
    if (IsOfAnotherSession(response)) return Game::OnSskError();
    // The items are made together with the player's other parts, so without them the steps would
    // meet null pointers.
    if (!Game::User->Items) return ApplyAfterLoading(response, isPushed);

    const Answer answer{*this, response, static_cast<UserData*>(Game::User), isPushed};
    for (const auto& step : steps) Guarded(step.name, [&] { (answer.*step.run)(); });
}

/// Applies an answer or a push of the server after the game has loaded. What the server possibly doesn't send
/// again, such as a gift, is saved on the disk first.
void ServerDataUpdater::ApplyAfterLoading(BaseApiResponse response, bool isPushed) {
    // The response is a copy, because the callback runs after the caller's object may be gone. It
    // goes through Apply again, so version and session are checked once more against the loaded
    // game.
    if (response.IsLocal) return;
    WaitingNews::TakeFrom(response);
    Game::User->Inited.Then(this, [this, response, isPushed] { Apply(response, isPushed); });
}

void ServerDataUpdater::OnForceChangeUid(const std::string& uid, const std::string& authKey) {
    // The new uid is set before the reload is requested, so that the reload already finds it.
    Game::User->RegisterData->ChangeUid(uid, authKey);
    LogMessage("forcechangeuid = " + uid);
    // If the game is loading now, the loading must end first.
    Game::GameLoadingPromise.Then([] { Game::Reload(true, true); });
}

void ServerDataUpdater::OnInstallRef(const std::string& installRef) {
    if (Game::Mobile) Game::Mobile->InstallRef->UpdateRef(installRef);
}

// Releases the previous lock first. Otherwise, those who wait for it would never continue once the
// member is overwritten.
void ServerDataUpdater::LockPaymentPromise() {
    UnlockPaymentPromise();
    _lockPaymentPromise = Promise<>::Pending();
}

void ServerDataUpdater::LockPaymentByPromise(const Promise<>& promise) {
    LockPaymentPromise();
    // The callback holds this very lock and doesn't read the member. If a newer lock has replaced
    // it, the end of the old promise can't release the newer one. Finally also covers a promise
    // that fails.
    promise.Finally(this, [lock = _lockPaymentPromise] { lock.ResolveOnce(); });
}

void ServerDataUpdater::UnlockPaymentPromise() {
    // The member is emptied before the promise is resolved, so a callback that asks for the lock
    // finds none.
    std::exchange(_lockPaymentPromise, nullptr).ResolveOnce();
}

// The result belongs to the lock held at this moment. A later LockPaymentPromise resolves it and
// doesn't prolong the wait.
Promise<> ServerDataUpdater::WaitToUnlockPayment() const {
    return _lockPaymentPromise ? _lockPaymentPromise : Promise<>::Resolved();
}
