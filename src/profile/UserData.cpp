/*
 * Keeps the data of one player, either the player of this device or somebody else. Init makes the
 * parts and must run before Update, which relies on them. It also listens to UpdatedUser, so each
 * record with this player's uid reaches Update, which hands its pieces to the parts in a fixed
 * order. The parts made by MakeOwnParts exist only for the device's own player. Free ends the
 * listening and disposes of the parts. The answers at the top let other modules ask about the
 * current player without holding a UserData.
 */
#include "profile/UserData.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "core/CurrentPlayer.h"
#include "core/Game.h"
#include "core/GameEvents.h"
#include "core/GameLogger.h"
#include "core/SoundPlayer.h"
#include "engine/data/Unicode.h"
#include "events/GlobalData.h"
#include "events/GlobalUsers.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/teams/UserEvents.h"
#include "foundation/GameTime.h"
#include "gameplay/board/Hints.h"
#include "gameplay/chips/ChipBombAbstractView.h"
#include "gameplay/level/UserLevelData.h"
#include "gameplay/level/lessons/LevelTutorsController.h"
#include "net/ServerLogs.h"
#include "net/operations/ItemOperations.h"
#include "net/records/ServerUser.h"
#include "offers/UserNewEvents.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/bank/UserBankPacks.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/Guarded.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserGoldenName.h"
#include "profile/UserInfoStats.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "profile/UserShop.h"
#include "profile/UserState.h"
#include "profile/UserWinBonusData.h"
#include "profile/UserWindows.h"
#include "profile/adverts/UserAds.h"
#include "profile/adverts/UserAdvertSavedData.h"
#include "profile/collections/UserCardCollections.h"
#include "profile/collections/UserCollections.h"
#include "profile/locations/UserLocations.h"
#include "profile/rewards/UserBonusChestData.h"
#include "profile/rewards/UserGameTasks.h"
#include "profile/rewards/UserMarathonChests.h"
#include "profile/rewards/UserReturnRewardTool.h"
#include "profile/rewards/UserTimeRewards.h"
#include "profile/rewards/UserWheel.h"
#include "social/UserFriends.h"
#include "social/push/UserSocketChannels.h"
#include "social/push/UserSockets.h"
#include "social/teams/UserCommunity.h"

// Null while there is no user or its settings haven't been made yet, so callers have to check the
// result.
static const UserSettings* CurrentSettings() {
    return Game::User ? Game::User->Settings.Get() : nullptr;
}

// Registers the answers while the program starts; the array is there only to run these calls. Each
// answer reads Game::User when it is asked, so it follows a reload. Without a user it falls back
// to a neutral value, such as the default uid or level 1.
static const bool KNOWN[] = {
    CurrentUid.Answer([] { return Game::User ? Game::User->Uid() : std::string(UserData::DEFAULT_UID); }),
    CurrentLevel.Answer([] { return Game::User ? Game::User->Level() : 1; }),
    ServerLogs::WasRegisteredInThisRun.Answer([] { return Game::User && Game::User->WasRegisterFromServer; }),
    GameLogger::SendsCrashes.Answer([] { return Game::User && Game::User->CrashLog; }),
    SoundPlayer::ReadSwitches.Answer([] {
        const UserSettings* settings = CurrentSettings();
        if (!settings) return SoundPlayer::Switches();
        // An advert that is showing is reported apart from the player's own switches, so these
        // don't change while it runs.
        const bool isAdvertOn = Game::AdvertisingController && Game::AdvertisingController->IsAdShowing();
        return SoundPlayer::Switches{settings->IsMusic, settings->IsSound, isAdvertOn};
    }),
    CombinationHelperController::AreHintsOff.Answer(
        [] { return CurrentSettings() && !CurrentSettings()->IsHintsOn; }),
    LevelTutorsController::WasWatched.Answer(
        [](int levelId) { return CurrentSettings() && CurrentSettings()->WasTutorOnLevel(levelId); }),
    ChipBombAbstractView::LevelOf.Answer([](ChipType type) {
        return Game::User && Game::User->Collections ? Game::User->Collections->GetChipLevel(type) : 1;
    }),
};

// --- Life ---

UserData::UserData()
    : RegisterData(Make<UserRegisterData>())
    , _isOwn(true) {
    RegisterData->InitCurrent();
}

// For another player. The uid is given and the own parts stay null, which is why the shared code
// checks parts such as Lives before using them.
UserData::UserData(std::string uid)
    : RegisterData(Make<UserRegisterData>(std::move(uid)))
    , _isOwn(false) {}

// Defined here, after the includes, so that the types of the parts are complete when their
// references are released.
UserData::~UserData() = default;

// A record without Info gives null, because the uid is in it. If the uid is that of the current
// player, the existing object is returned and the record isn't applied. For anybody else a new
// object is made, and since Init subscribes it, later records with the same uid update it too.
Keep<UserData> UserData::FromServerUser(const ServerUser* record) {
    if (!record || !record->Info) return nullptr;
    if (Game::User && Game::User->Uid() == record->Info->Uid) return static_cast<UserData*>(Game::User);
    const auto user = Make<UserData>(record->Info->Uid);
    user->Init();
    user->Update(record, false);
    return user;
}

// Writes the public part of the player into a record. A missing avatar or frame leaves its field
// empty, which UpdateAvatar reads as no change. The community is added only if the player is in
// one.
ServerUser UserData::ToServerUser() const {
    ServerUser record;
    record.LevelData.Make().LevelId = Level();
    ServerUserInfo& info = record.Info.Make();
    info.Uid = Uid();
    info.FirstName = FirstName();
    info.LastName = LastName;
    if (Avatar) info.AvatarId = Avatar->Id;
    if (AvatarFrame) info.AvatarFrameId = AvatarFrame->Id;
    if (Community && Community->HasCommunity()) record.Community.Make().Id = Community->Id();
    return record;
}

// Can run again after Free: it clears the mark of disposal and replaces the parts. They are made
// before the subscription, so the first record already finds them.
void UserData::Init() {
    _isDisposed = false;
    LevelData = Make<UserLevelData>();
    Community = Make<UserCommunity>(this);
    GoldenName = Make<UserGoldenName>(this);
    InfoStats = Make<UserInfoStats>();
    if (_isOwn) MakeOwnParts();

    // Ends an earlier subscription, so that a second Init doesn't apply each record twice. Without
    // an updater the user gets no records by event.
    _answers.End();
    if (!Game::ServerDataUpdater) return;
    _answers = Game::ServerDataUpdater->UpdatedUser.Add(
        this, [this](const std::string& uid, const ServerUser* record, bool byServer) {
            // The event carries the records of all players. The uid is read anew each time, so the
            // filter still fits after the uid has changed.
            if (uid == Uid()) Update(record, byServer);
        });
}

// ServerDataUpdater takes the existence of Items as the sign that responses can be applied to this
// user. Until then it puts them off.
void UserData::MakeOwnParts() {
    Channels = Make<UserSocketChannels>();
    Sockets = Make<UserSockets>();
    Friends = Make<UserFriends>();
    Events = Make<UserEvents>();
    Bank = Make<UserBank>();
    BankPacks = Make<UserBankPacks>();
    NewEvents = Make<UserNewEvents>();
    Items = Make<UserItems>(this);
    Ads = Make<UserAds>();
    Settings = Make<UserSettings>();
    Locations = Make<UserLocations>();
    Shop = Make<UserShop>();
    TimeRewards = Make<UserTimeRewards>();
    Tasks = Make<UserGameTasks>();
    Lives = Make<UserLivesInfo>();
    MouseBonus = Make<UserWinBonusData>(this);
    Offers = Make<UserOffers>();
    Collections = Make<UserCollections>();
    BonusChest = Make<UserBonusChestData>();
    Windows = Make<UserWindows>();
    MarathonChests = Make<UserMarathonChests>();
    StateData = Make<UserState>();
    AdvertData = Make<UserAdvertSavedData>();
    CardCollections = Make<UserCardCollections>();
    Wheel = Make<UserWheel>(this);
    EventController::AddListenerOnce(this, &UserData::RemoveSubscribeOnReload);
}

// A reload replaces the current player as well, so the protection that Free gives to it is
// overridden here.
void UserData::RemoveSubscribeOnReload(const GameEvents::DeleteDataOnGameReload&) {
    Free(true);
}

void UserData::Free(bool forceCurrent) {
    GlobalUsers* users = Game::Global ? Game::Global->Users.Get() : nullptr;
    // The current player is kept unless the call is forced. Another player is kept as long as
    // GlobalUsers still knows the uid, even if the call is forced. So Free(false) on the current
    // player does nothing, and Free(true) disposes of it.
    const bool isKept = IsCurrent() ? !forceCurrent : users && users->GetByUid(Uid());
    if (_isDisposed || isKept) return;
    // Removal from the list may drop the last reference, and this one keeps the object alive until
    // the function ends.
    const Keep<UserData> self = this;
    if (users) users->Remove(this);
    // Set before the parts are disposed of, so that a nested call of Free returns at once.
    _isDisposed = true;
    if (Sockets) Sockets->Dispose();
    if (Community) Community->Free(forceCurrent);
    if (Events) Events->Free();
    Events = nullptr;
    if (BonusChest) BonusChest->Free();
    BonusChest = nullptr;
    if (Offers) Offers->Free();
    if (MouseBonus) MouseBonus->Dispose();
    if (Settings) Settings->Clear();
    // From here on, no record reaches the disposed parts.
    _answers.End();
}

// --- Records ---

void UserData::Update(const ServerUser* record, bool byServer) {
    if (!record) return;
    // Parts and listeners run foreign code during the update, and this reference keeps the user
    // alive through it.
    const Keep<UserData> self = this;
    if (record->Info) UpdateInfo(*record->Info);
    // A time of 0 means that the record has none, so the known time stays.
    if (record->RegisterTime != 0) RegisterTime = record->RegisterTime;
    if (record->Leagues) RoyalScores = record->Leagues->LeagueScores;

    // The guards below keep an error in one part from stopping the parts after it.
    if (_isOwn) UpdateBelongings(*record, byServer);
    Guarded("level_data", [&] { LevelData->Update(record->LevelData.Get()); });
    if (Lives) Guarded("lives", [&] { Lives->Update(record->LiveInfo.Get()); });
    if (MouseBonus) Guarded("bonus", [&] { MouseBonus->Update(record->WinBonus.Get()); });
    Guarded("cmmnt", [&] {
        Community->Update(record->Community.Get(), byServer);
        Community->UpdateNotice(record->Notices);
    });
    if (_isOwn) UpdateProgress(*record, byServer);

    // The server's record may be older than the avatar that the player has last chosen on this device.
    if (record->Info && !(_isOwn && byServer)) UpdateAvatar(*record->Info);
    // Runs even if the record has no avatar, because the update of the items may have changed what
    // is available.
    if (_isOwn) CheckAvatar();
    // Comes last, so that listeners see the whole record applied and the avatar checked.
    Updated.Raise();
}

// A record may be partial, and a missing field keeps the old value. A first name of only spaces is
// ignored, while for the last name only an empty text is. With "Ann" stored, the name "  " leaves
// "Ann".
void UserData::UpdateInfo(const ServerUserInfo& info) {
    WasRegisterFromServer = info.Register.value_or(WasRegisterFromServer);
    if (info.FirstName && !IsBlank(*info.FirstName)) _firstName = *info.FirstName;
    if (info.LastName && !info.LastName->empty()) LastName = *info.LastName;
    _lastWasOnline = info.LastWasOnline.value_or(_lastWasOnline);
    if (info.GoldenNameTime) GoldenName->Update(*info.GoldenNameTime);
    InfoStats->Update(info);
}

/// Updates items, settings and other parts. Must run before the level's number changes, because the wheel
/// then reads the settings.
void UserData::UpdateBelongings(const ServerUser& record, bool byServer) {
    if (record.ShowRateUsOnNextWin)
        Guarded("rate_us", [&] { ShowRateUsOnNextWin(*record.ShowRateUsOnNextWin); });
    Guarded("bank", [&] { Bank->Update(record.Bank.Get(), byServer); });
    if (record.Items) Guarded("items", [&] { Items->Update(*record.Items); });
    Guarded("locations", [&] { Locations->Update(record.Locations.Get()); });
    Guarded("adverts", [&] { Ads->Update(record, byServer); });
    Guarded("advert_data", [&] { AdvertData->Update(record.AdvertsData.Get(), byServer); });
    Settings->Update(record.Settings);
}

// Runs after the level, the lives and the community have been updated, so these parts can already
// rely on the new values.
void UserData::UpdateProgress(const ServerUser& record, bool byServer) {
    Guarded("friends", [&] {
        Friends->Update(record.FriendsUids);
        Friends->UpdateByData(record.FriendsData.Get(), byServer);
    });
    if (record.OppenedWindows) Windows->Update(record.OppenedWindows);
    MarathonChests->Update(record.Marathon.Get());
    Guarded("user_state", [&] { StateData->Update(record.StateData.Get(), byServer); });
    CardCollections->Update(record.CardCollections.Get());
    if (record.ReturnReward)
        Guarded("return_reward", [&] { UserReturnRewardTool::UserRewardUpdated(record.ReturnReward); });
    // Only a changed list leads to a new subscription, and then the full list is passed. While
    // ServerDataUpdater applies a response, the sockets hold this back until its last step.
    if (Channels->Update(record.SocketChannels))
        Guarded("channels", [&] { Sockets->Subscribe(Channels->All); });
    if (record.Tester) SetTester(*record.Tester);
    Guarded("adv_partners", [&] { Ads->UpdateSettings(record); });
    Guarded("new_events", [&] { NewEvents->Update(record.NewEvents); });
}

void UserData::UpdateAvatar(const ServerUserInfo& info) {
    const auto find = [](int id) {
        // The cast is valid only after IsProfileItem has confirmed the kind. An unknown id, or the
        // id of another kind of item, gives null and so clears the avatar. A missing id leaves it.
        Item* item = StaticData::Find(&StaticData::Items, id);
        return item && item->IsProfileItem() ? static_cast<StaticProfileItem*>(item) : nullptr;
    };
    if (info.AvatarId) Avatar = find(*info.AvatarId);
    if (info.AvatarFrameId) AvatarFrame = find(*info.AvatarFrameId);
}

// Takes away an avatar or a frame that the player can't use. Null then stands for having none, and
// ToServerUser leaves the field out.
void UserData::CheckAvatar() {
    if (Avatar && !Avatar->IsAvailable()) Avatar = nullptr;
    if (AvatarFrame && !AvatarFrame->IsAvailable()) AvatarFrame = nullptr;
}

void UserData::SetTester(bool isTester) {
    // The exchange returns the old value, so only a change is logged: from false to true gives one
    // line, and true again gives none.
    if (std::exchange(IsTester, isTester) != isTester)
        LogMessage(isTester ? "TESTER = True" : "TESTER = False");
}

// --- Who it is ---

const std::string& UserData::Uid() const {
    // The function returns a reference, so the default uid needs an object that outlives the call.
    // A temporary string would leave the caller with a dangling reference.
    static const std::string none = DEFAULT_UID;
    return RegisterData->Uid().empty() ? none : RegisterData->Uid();
}

// Never below 1: a stored level of 0 gives 1, and 12 gives 12. Before Init there is no LevelData,
// and the result is 1 as well.
int UserData::Level() const {
    return LevelData ? std::max(LevelData->LevelId, 1) : 1;
}

// For the current player the score comes from the joined league's room. For others, or without a
// league, it is the score of the last record that had one.
int UserData::LeagueScores() const {
    const GlobalLeague* league = IsCurrent() ? GlobalLeagues::Joined() : nullptr;
    return league ? league->Room.Scores() : RoyalScores;
}

// The current player counts as online now, and the stored time is used only for others.
std::int64_t UserData::LastWasOnline() const {
    return IsCurrent() ? GameTime::Now() : _lastWasOnline;
}

// Belongs to the loaded static data and not to one player. Before that data exists, the group is
// 1.
int UserData::Group() {
    return Game::Static ? Game::Static->Group : 1;
}

// With the uid 1234 the name is "Player_1234". The default uid isn't shown, so the name is then
// just "Player".
std::string UserData::DefaultFreeName() const {
    return IsDefaultUid() ? "Player" : "Player_" + Uid();
}
