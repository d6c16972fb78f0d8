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
    bool MayComeBack = false; ///< the server had refused it without a reason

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

/// What the player has joined belongs to the account, and the server tells it anew. What only this device
/// plays stays: passes are paid for.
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

/// Lets this game go on under another account. If the server has a game of that account, the player is asked
/// before that game replaces this one.
void KeepGame() {
    LocalServiceProvider& local = *MobileServiceProvider::Current()->Local;
    if (!ProfileStore::IsUsable(local.Data.User.Get())) return;
    LeaveRooms(local.Data);
    local.NoteGain();
    local.Data.OtherSave = nullptr;
    local.Data.HasLosses = true; // that account may have more, and this install may be bound to another one
    local.Commit();
}

/// The next load goes on with these, and nobody is signed in.
void ChangeKeys(const RegisterDataFile& keys) {
    if (AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter()) adapter->Logout();
    CreditedPurchases::ChangeOwner(CurrentUid(),
                                   keys.Uid); // without a uid, of whoever this install belongs to next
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
        if (!GameNetwork::NetworkReachable()) break; // it would never be answered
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
    if (keys.Uid != CurrentUid()) { // or the server has named it by itself
        // Another question would do more than ask: "get_profile.php" may make an account.
        const auto isLetIn = AskAs(keys, GetServerOperation(false));
        co_await isLetIn.EitherWay();
        if (!isLetIn.IsResolved()) co_return;
        wantsIt = co_await AskForFormer();
    }
    for (FormerAccount& account : former) account.MayComeBack = false;
    if (wantsIt) former.push_back({Game::User->RegisterData->DataFile});
    if (!Save(former) || !wantsIt) co_return;
    KeepGame();
    Game::ServiceProvider->ClearLogs(); // or what the new account did would be uploaded as this one's
    ChangeKeys(keys);
    Game::Reload(true, true);
}
