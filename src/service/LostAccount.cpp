#include "service/LostAccount.h"

#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "engine/time/Engine.h"
#include "net/GameNetwork.h"
#include "net/operations/AccountOperations.h"
#include "net/query/QueryManagerAsync.h"
#include "offers/store/CreditedPurchases.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"

namespace {
LostAccount::Finding found{};
const bool KNOWN = RegisterReset([] { found = {}; });

struct FormerAccount : RegisterDataFile {
    bool MayComeBack = false; ///< true if the player may still be asked whether to return to this account

    RECORD(FormerAccount);
};
RECORD_FIELDS_FROM(FormerAccount, RegisterDataFile, KEY("may_come_back", MayComeBack).OmitDefault());

std::vector<FormerAccount> FormerAccounts() {
    return FileResourcesLoader::NoGroup()
        .TryLoadJsonFromFile<std::vector<FormerAccount>>(LostAccount::FormerKeysFile)
        .value_or(std::vector<FormerAccount>());
}

bool Save(const std::vector<FormerAccount>& former) {
    return FileResourcesLoader::NoGroup().SaveJson(LostAccount::FormerKeysFile, former);
}

/// Removes the player's team, league, cup, contest and races from the profile, because they belong to the old
/// account.
void LeaveRooms(SavedProfile& profile) {
    ServerGlobalData& global = profile.GetGlobal();
    if (global.Leagues) global.Leagues->LeagueData = nullptr;
    if (global.Cups) global.Cups->RoyalCup = nullptr;
    if (global.Contests) global.Contests->Weekly = nullptr;
    if (global.Races) {
        MaybeList<ServerScheduleItem> schedule = std::move(global.Races->Schedule);
        global.Races = ServerRaces();
        global.Races->Schedule = std::move(schedule);
    }
    global.Community = nullptr;
    profile.GetUser().Community = nullptr;
}

/// Lets the device's saved game go on under another account.
void KeepGame() {
    LocalServiceProvider& local = *MobileServiceProvider::Current()->Local;
    if (!ProfileStore::IsUsable(local.Data.User.Get())) return;
    LeaveRooms(local.Data);
    local.NoteGain();
    local.Data.OtherSave = nullptr;
    // Makes the device ask the server for the other account's game before it uploads this one.
    local.Data.HasLosses = true;
    local.Commit();
}

/// Replaces the device's account keys with `keys`, and signs the player out of the social network.
void ChangeKeys(const RegisterDataFile& keys) {
    if (AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter()) adapter->Logout();
    CreditedPurchases::ChangeOwner(CurrentUid(),
                                   keys.Uid); // empty if the next start asks the server for an account
    using Data = UserRegisterData;
    Preferences::SetText(Data::UID_KEY, keys.Uid);
    Preferences::SetText(Data::AUTH_KEY_KEY, keys.AuthKey);
    Preferences::SetText(Data::MOBILE_UID_KEY, keys.MobileUid);
    Preferences::SetText(Data::MOBILE_AUTH_KEY_KEY, keys.MobileAuthKey);
    Preferences::Flush();
    Game::User->RegisterData->DataFile = keys;
    FileResourcesLoader::NoGroup().SaveJson(Data::REGISTER_DATA_FILE, keys);
}

IServiceProvider::Answer AskAs(const RegisterDataFile& keys, const Operation& question) {
    BaseApiRequest& envelope = *question.Envelope();
    envelope.Uid = keys.Uid;
    envelope.Muid = keys.MobileUid;
    envelope.AuthKey = keys.AuthKey;
    envelope.Ssk.reset();
    return MobileServiceProvider::Current()->AsyncQueryManager->Send(question, false);
}
} // namespace

void LostAccount::NoteFound(Finding finding) {
    found = finding;
}

LostAccount::Finding LostAccount::Found() {
    return found;
}

bool LostAccount::LeaveBehind() {
    RegisterDataFile keys = Game::User->RegisterData->DataFile;
    std::vector<FormerAccount> former = FormerAccounts();
    former.push_back({keys, found == Finding::Refused});
    if (!Save(former)) return false;

    KeepGame();
    keys.Uid.clear();
    keys.AuthKey.clear();
    ChangeKeys(keys);
    found = Finding::None;
    return true;
}

void LostAccount::NoteOtherGame() {
    std::vector<FormerAccount> former = FormerAccounts();
    if (!std::ranges::count(former, true, &FormerAccount::MayComeBack)) return;
    for (FormerAccount& account : former) account.MayComeBack = false;
    Save(former);
}

bool LostAccount::WasLeftBehindOn(const std::string& muid) {
    return std::ranges::count(FormerAccounts(), muid, &FormerAccount::MobileUid);
}

bool LostAccount::WasLeft(const std::string& uid) {
    return std::ranges::count(FormerAccounts(), uid, &FormerAccount::Uid) > 0;
}

IServiceProvider::Answer LostAccount::AskAsFormer(Operation question) {
    for (const RegisterDataFile& keys : FormerAccounts()) {
        if (!GameNetwork::NetworkReachable()) break; // without a network the request is never answered
        const IServiceProvider::Answer answer = AskAs(keys, question);
        co_await answer.EitherWay();
        if (answer.IsResolved()) co_return answer.Get();
    }
    throw Rejection();
}

Promise<> LostAccount::OfferFormer() {
    std::vector<FormerAccount> former = FormerAccounts();
    const auto first = std::ranges::find(former, true, &FormerAccount::MayComeBack);
    if (first == former.end()) co_return;
    const RegisterDataFile keys = *first;
    bool wantsIt = false;
    if (keys.Uid != CurrentUid()) { // else the server has already given the account back
        // GetProfileOperation isn't used here, because it could create a new account.
        const auto isLetIn = AskAs(keys, GetServerOperation(false));
        co_await isLetIn.EitherWay();
        if (!isLetIn.IsResolved()) co_return;
        wantsIt = co_await AskForFormer();
    }
    for (FormerAccount& account : former) account.MayComeBack = false;
    if (wantsIt) former.push_back({Game::User->RegisterData->DataFile});
    if (!Save(former) || !wantsIt) co_return;
    KeepGame();
    Game::ServiceProvider->ClearLogs(); // or the new account's journal would be uploaded for the former one
    ChangeKeys(keys);
    Game::Reload(true, true);
}
